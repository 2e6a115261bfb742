#include "game/cutscenes/book/ComposeBook.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/cutscenes/book/BookScreens.hpp"
#include "game/cutscenes/book/BookSpreadBackdrop.hpp"
#include "game/cutscenes/book/ContentsMenu.hpp"
#include "game/cutscenes/book/CreditsView.hpp"
#include "game/cutscenes/book/PageCurl.hpp"
#include "game/cutscenes/book/RiftMapScreen.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

namespace {
void ComposePages(Services& services)
{
    AddPlainScreen<BookView>(services,
                             [](BookView& view, Services& s) { view.Construct(s.Share<IBookSpreadBackdrop>()); });
    AddPlainScreen<CreditsView>(services);
    AddPlainScreen<RiftMapScreen>(services);
    AddScreen<ContentsMenu>(services, {"ContentsMenu"});
}
} // namespace

void ComposeBook(Services& services)
{
    services
        .Single<BookSpreadBackdrop>([](Services& s) {
            return std::make_shared<BookSpreadBackdrop>(s.Share<Ui::Panel>(), s.Share<Assets>(),
                                                        s.Share<IResourceCache>());
        })
        .As<BookSpreadBackdrop, IBookSpreadBackdrop>();
    services.Single<PageCurl>().As<PageCurl, IPageCurl>();
    ComposePages(services);
    services.Single<BookScreens>().As<IBookScreens>();
}

} // namespace Quillmere
