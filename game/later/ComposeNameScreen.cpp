#include "game/later/ComposeNameScreen.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

void ComposeNameScreen(Services& services)
{
    services.OnBuilt([](Services& s) {
        const auto name = std::make_shared<Ui::Label>();
        name->SetText("Quillmere");
        name->Style().FontSize(Ui::Px(90)).Color(Rgba{0.96f, 0.92f, 0.79f, 1});
        const Ui::ElementPtr screen = s.Get<Ui::Panel>().Open("title", 0);
        screen->Style().JustifyContent(Ui::Justify::Center).AlignItems(Ui::Align::Center);
        screen->Add(name);
    });
}

} // namespace Quillmere
