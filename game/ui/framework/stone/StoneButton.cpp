/*
 * Hides a button's own picture behind full transparency and lays a stone disc into the button as a
 * child, until Undress reverses both.
 */
#include "game/ui/framework/stone/StoneButton.hpp"

#include "engine/ui/Inert.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

Ui::ElementPtr StoneButton::Dress(Ui::Element& button, EnhancedArt& art)
{
    button.Style().BackgroundTint(Rgba{1, 1, 1, 0}); // invisible, but the button keeps the picture's size
    const auto disc = Ui::Box("enhanced-stone", std::string(DiscName));
    disc->Style().BackgroundImage(art.Find("disc"));
    button.Add(disc);
    return disc;
}

void StoneButton::Undress(Ui::Element& button)
{
    button.Style().BackgroundTint(std::nullopt);
    // The disc is found by its name, so callers needn't keep the pointer from Dress.
    if (const Ui::ElementPtr disc = button.Find(DiscName))
        disc->Remove();
}

} // namespace Quillmere
