#include "game/core/saves/ComposeSaves.hpp"

#include "engine/platform/Folders.hpp"
#include "engine/services/Services.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"

namespace Quillmere {

void ComposeSaves(Services& services)
{
    services
        .Single<GameStateLoader>([](Services& s) {
            return std::make_shared<GameStateLoader>(s.Share<IResourceProviderService>(), s.Share<GameSession>());
        })
        .As<IGameStateLoader>();
    services.Single<SaveGameDirectoryService>(
        [](Services& s) { return std::make_shared<SaveGameDirectoryService>(s.Get<Folders>().data); });
    services.Single<SaveGameService>([](Services& s) {
        return std::make_shared<SaveGameService>(s.Share<GameSession>(), s.Share<SaveGameDirectoryService>(),
                                                 s.Share<IResourceProviderService>());
    });
}

} // namespace Quillmere
