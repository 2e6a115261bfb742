#include "game/ui/framework/ComposeFramework.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/CursorManager.hpp"
#include "game/ui/framework/IPageCurl.hpp"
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
    services
        .Single<ScreenFade>(
            [](Services& s) { return std::make_shared<ScreenFade>(s.Share<Ui::Panel>(), s.Share<Renderer>()); })
        .As<IScreenFade>();
    services.Single<ScreenNavigator>(
        [](Services& s) { return std::make_shared<ScreenNavigator>(s.Share<IPageCurl>()); });
    services.Single<GameFonts>(
        [](Services& s) { return std::make_shared<GameFonts>(s.Share<Assets>(), s.Share<Ui::Panel>()); });
    services.Single<GameFontText>([](Services& s) { return std::make_shared<GameFontText>(s.Share<GameFonts>()); });
    services.Single<ScreenFinder>([](Services& s) { return std::make_shared<ScreenFinder>(s.Share<Assets>()); });
    services.Single<EnhancedArt>([](Services& s) { return std::make_shared<EnhancedArt>(s.Share<Assets>()); });
    services.Single<StonePlate>(
        [](Services& s) { return std::make_shared<StonePlate>(s.Share<IResourceProviderService>()); });
    services.Single<CursorManager>().As<ICursorManager>();
    services.Single<InputLayerStack>().As<InputLayerStack, IInputLayerStack>();
    services.Single<GameKeys>(
        [](Services& s) { return std::make_shared<GameKeys>(s.Share<GameActions>(), s.Share<Devices>()); });
    services.Single<InputBindings>(
        [](Services& s) { return std::make_shared<InputBindings>(s.Share<GameActions>(), s.Share<Devices>()); });
    services.Single<TouchInputState>();
    services.Single<InputAdapter>([](Services& s) {
        s.Get<InputBindings>(); // the player's own keys hold from the start
        return std::make_shared<InputAdapter>(s.Fill<InputAdapter::Needs>());
    });
    services.Single<FileDialog>();
    services.OnBuilt([](Services& s) {
        for (const char* const sheet : {"old.css", "base.css", "files.css"}) // old elements may lie in enhanced boxes
            s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load(sheet));
    });
}

} // namespace Quillmere
