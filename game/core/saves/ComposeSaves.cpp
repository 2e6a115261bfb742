/*
 * Registers the three services that deal with saves: the loader, the save folders and the save
 * service. The loader is offered as IGameStateLoader as well.
 */
#include "game/core/Composition.hpp"

#include "engine/platform/Folders.hpp"
#include "engine/services/Services.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/dialogue/IChapterSetup.hpp"

namespace Quillmere {

void ComposeSaves(Services& services)
{
    services.Single<GameStateLoader, IResourceProviderService, GameSession, IChapterSetup>().As<IGameStateLoader>();
    // Built by hand because it takes the path of the data folder, not a service.
    services.Single<SaveGameDirectoryService>(
        [](Services& s) { return std::make_shared<SaveGameDirectoryService>(s.Get<Folders>().data); });
    services.Single<SaveGameService, GameSession, SaveGameDirectoryService, IResourceProviderService>();
}

} // namespace Quillmere
