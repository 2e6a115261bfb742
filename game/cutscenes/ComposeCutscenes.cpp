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
    services.Single<CutscenePresenter>().As<ICutscenePresenter>();
}

} // namespace Quillmere
