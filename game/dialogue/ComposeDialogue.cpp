#include "game/dialogue/ComposeDialogue.hpp"

#include "engine/services/Services.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

void ComposeDialogue(Services& services)
{
    services.Single<DialogResourceLoader>(
        [](Services& s) { return std::make_shared<DialogResourceLoader>(s.Share<IResourceProviderService>()); });
    services.Single<DialogMusic>([](Services& s) {
        return std::make_shared<DialogMusic>(s.Share<IMenuSoundService>(), s.Share<IMidiPlaybackManager>());
    });
    services.Single<DialogExecutor>([](Services& s) {
        return std::make_shared<DialogExecutor>(s.Share<GameSession>(), s.Share<DialogResourceLoader>(),
                                                s.Share<DialogMusic>(), [&s] { return s.Find<IEncounters>(); });
    });
    services
        .Single<DialogManager>([](Services& s) {
            return std::make_shared<DialogManager>(s.Share<GameSession>(), s.Share<DialogExecutor>(),
                                                   s.Share<DialogResourceLoader>(), s.Share<DialogMusic>(),
                                                   s.Share<IDialogPages>());
        })
        .As<IDialogManager>();
}

} // namespace Quillmere
