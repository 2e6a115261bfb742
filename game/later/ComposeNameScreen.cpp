/*
 * Registers a screen with one large centred label and resets the navigator to it once the services
 * are built. MakeNameScreen gives the screen object its document and its NameScreen, which fills
 * in the label while still hidden.
 */
#include "game/later/ComposeNameScreen.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Label.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/framework/ScreenDocument.hpp"

namespace Quillmere {

namespace {
class NameScreen final : public ScreenBase {
protected:
    Task<> BuildWhileHiddenAsync() override
    {
        const auto name = std::make_shared<Ui::Label>();
        name->SetText("Quillmere");
        name->Style().FontSize(Ui::Px(90)).Color(Rgba{0.96f, 0.92f, 0.79f, 1});
        Root()->Style().JustifyContent(Ui::Justify::Center).AlignItems(Ui::Align::Center);
        Root()->Add(name);
        // Nothing here waits, so the method is no coroutine and returns a default task.
        return {};
    }
};

/// The parts of the screen.
void MakeNameScreen(SceneObject& screen, Services& services)
{
    screen.Add<ScreenDocument>(services.Get<Ui::Panel>());
    screen.Add<NameScreen>();
}
} // namespace

void ComposeNameScreen(Services& services)
{
    services.Component<NameScreen>(
        services.Get<Scene>(), [&](SceneObject& screen) { MakeNameScreen(screen, services); },
        [](NameScreen&, Services&) {});
    // Put off until the build is over, when the navigator and the screen can be fetched.
    services.OnBuilt([](Services& s) { Forget(s.Get<IScreenNavigator>().ResetTo(s.Share<NameScreen>())); });
}

} // namespace Quillmere
