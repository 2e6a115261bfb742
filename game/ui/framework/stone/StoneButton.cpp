#include "game/ui/framework/stone/StoneButton.hpp"

#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

Ui::ElementPtr StoneButton::Dress(Ui::Element& button, EnhancedArt& art)
{
    button.Style().BackgroundTint(Rgba{1, 1, 1, 0}); // the picture keeps its size
    const auto disc = std::make_shared<Ui::Element>(std::string(DiscName));
    disc->SetClass("enhanced-stone");
    disc->SetPicking(Ui::Picking::Ignore);
    disc->Style().BackgroundImage(art.Find("disc"));
    button.Add(disc);
    return disc;
}

void StoneButton::Undress(Ui::Element& button)
{
    button.Style().BackgroundTint(std::nullopt);
    if (const Ui::ElementPtr disc = button.Find(DiscName))
        disc->Remove();
}

} // namespace Quillmere
