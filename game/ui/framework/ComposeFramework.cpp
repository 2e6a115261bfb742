#include "game/ui/framework/ComposeFramework.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/ScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/ScreenFinder.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

void ComposeFramework(Services& services)
{
    services
        .Single<ScreenFade>(
            [](Services& s) { return std::make_shared<ScreenFade>(s.Share<Ui::Panel>(), s.Share<Renderer>()); })
        .As<IScreenFade>();
    services
        .Single<ScreenNavigator>([](Services& s) { return std::make_shared<ScreenNavigator>(s.Share<IPageCurl>()); })
        .As<IScreenNavigator>();
    services.Single<GameFonts>(
        [](Services& s) { return std::make_shared<GameFonts>(s.Share<Assets>(), s.Share<Ui::Panel>()); });
    services.Single<GameFontText>([](Services& s) { return std::make_shared<GameFontText>(s.Share<GameFonts>()); });
    services.Single<ScreenFinder>([](Services&) { return std::make_shared<ScreenFinder>(); });
    services.Single<StonePlate>(
        [](Services& s) { return std::make_shared<StonePlate>(s.Share<IResourceProviderService>()); });
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("old.css")); });
}

} // namespace Quillmere
