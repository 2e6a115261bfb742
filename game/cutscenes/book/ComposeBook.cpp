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
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

namespace {
void ComposePages(Services& services)
{
    AddPlainScreen<BookView>(services,
                             [](BookView& view, Services& s) { view.Construct(s.Share<IBookSpreadBackdrop>()); });
    AddPlainScreen<CreditsView>(services, [](CreditsView& view, Services& s) {
        view.Construct({
            .Resources = s.Share<IResourceCache>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Layers = s.Share<IInputLayerStack>(),
            .Keys = s.Share<IGameplayInput>(),
            .Backdrop = s.Share<IBookSpreadBackdrop>(),
            .Letters = s.Share<GameFontText>(),
        });
    });
    AddPlainScreen<RiftMapScreen>(services, [](RiftMapScreen& map, Services& s) {
        map.Construct({
            .Session = s.Share<GameSession>(),
            .Resources = s.Share<IResourceProviderService>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Backdrop = s.Share<IBookSpreadBackdrop>(),
        });
    });
    AddScreen<ContentsMenu>(services, {"ContentsMenu"}, [](ContentsMenu& menu, Services& s) {
        menu.Construct({
            .Session = s.Share<GameSession>(),
            .Resources = s.Share<IResourceProviderService>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Music = s.Share<IMidiPlaybackManager>(),
            .Backdrop = s.Share<IBookSpreadBackdrop>(),
            .Flow = [&s] { return s.Find<IGameFlow>(); },
        });
    });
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
    services
        .Single<PageCurl>([](Services& s) {
            return std::make_shared<PageCurl>(PageCurl::Needs{
                .Book = s.Share<BookSpreadBackdrop>(),
                .Panel = s.Share<Ui::Panel>(),
                .Renderer = s.Share<Renderer>(),
            });
        })
        .As<PageCurl, IPageCurl>();
    ComposePages(services);
    services
        .Single<BookScreens>([](Services& s) {
            return std::make_shared<BookScreens>(BookScreens::Needs{
                .Reading =
                    {
                        .View = s.Share<BookView>(),
                        .Curl = s.Share<PageCurl>(),
                        .Navigator = s.Share<IScreenNavigator>(),
                        .Layers = s.Share<IInputLayerStack>(),
                        .Cursor = s.Share<ICursorManager>(),
                        .Resources = s.Share<IResourceCache>(),
                        .Music = s.Share<IMidiPlaybackManager>(),
                        .Fonts = s.Share<GameFonts>(),
                    },
                .Contents = [&s] { return s.Share<ContentsMenu>(); },
                .Credits = s.Share<CreditsView>(),
                .Map = s.Share<RiftMapScreen>(),
            });
        })
        .As<IBookScreens>();
}

} // namespace Quillmere
