/*
 * Registers the services of the screen framework, among them fades, navigation, fonts, cursor and
 * input. A registration can name the services that its type is built from, and the interface under
 * which others ask for it. Types such as Assets, Devices and GameActions are needed but not
 * registered here, so the composition has to supply them elsewhere. The style sheets follow once
 * the services are built.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/ui/framework/CursorManager.hpp"
#include "game/ui/framework/ScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/InputAdapter.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/ScreenFinder.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

void ComposeFramework(Services& services)
{
    services.Single<ScreenFade, Ui::Panel, Renderer>().As<IScreenFade>();
    services.Single<ScreenNavigator, IPageCurl>();
    services.Single<GameFonts, Assets, Ui::Panel>();
    services.Single<GameFontText, GameFonts>();
    services.Single<ScreenFinder, Assets>();
    services.Single<EnhancedArt, Assets>();
    services.Single<StonePlate, IResourceProviderService>();
    services.Single<CursorManager>().As<ICursorManager>();
    // GameKeys below asks for InputLayerStack itself, so the class is listed next to its
    // interface.
    services.Single<InputLayerStack>().As<InputLayerStack, IInputLayerStack>();
    services.Single<GameKeys, GameActions, Devices, InputLayerStack>();
    services.Single<InputBindings, GameActions, Devices>();
    services.Single<TouchInputState>();
    services.Single<InputAdapter>([](Services& s) {
        // The result is dropped: what counts is that InputBindings exists before the adapter is
        // made.
        s.Get<InputBindings>(); // applies the player's own keys from the start
        return std::make_shared<InputAdapter>(s.Fill<InputAdapter::Needs>());
    });
    services.Single<FileDialog>();
    services.OnBuilt([](Services& s) {
        // The panel gets the sheets in this order, which can matter where two of them style the
        // same element.
        for (const char* const sheet : {"old.css", "base.css", "files.css"}) // old elements may lie in enhanced boxes
            s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load(sheet));
    });
}

} // namespace Quillmere
