#include "game/cutscenes/ComposeCutscenes.hpp"

#include "engine/platform/IWindow.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/cutscenes/CutscenePresenter.hpp"
#include "game/cutscenes/book/ComposeBook.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

void ComposeCutscenes(Services& services)
{
    ComposeBook(services);
    services
        .Single<CutscenePresenter>([](Services& s) {
            return std::make_shared<CutscenePresenter>(CutscenePresenter::Needs{
                .Play =
                    {
                        .Layers = s.Share<IInputLayerStack>(),
                        .Cursor = s.Share<ICursorManager>(),
                        .Dialogs = s.Share<IDialogManager>(),
                        .Music = s.Share<IMidiPlaybackManager>(),
                        .Pages = s.Share<IPageCurl>(),
                        .Books = s.Share<IBookScreens>(),
                    },
                .Resources = s.Share<IResourceCache>(),
                .Backdrop = s.Share<IBookSpreadBackdrop>(),
                .Panel = s.Share<Ui::Panel>(),
                .Window = s.Share<IWindow>(),
                .Session = s.Share<GameSession>(),
            });
        })
        .As<ICutscenePresenter>();
}

} // namespace Quillmere
