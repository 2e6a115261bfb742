#include "game/core/Composition.hpp"

#include "engine/platform/Folders.hpp"
#include "engine/services/Services.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/core/preferences/PreferencesService.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/PartyUpkeepService.hpp"

namespace Quillmere {

void Compose(Services& services, const Folders& folders)
{
    services.Single<Assets>([](Services&) { return std::make_shared<Assets>(); });
    services
        .Single<AddressableResourceProviderService>(
            [](Services& s) { return std::make_shared<AddressableResourceProviderService>(s.Get<Assets>()); })
        .As<IResourceProviderService>();
    services
        .Single<PreferencesService>([data = folders.data](Services& s) {
            return std::make_shared<PreferencesService>(data, s.Get<IResourceProviderService>());
        })
        .As<IPreferencesService>();

    services.Single<GameSession>([](Services&) { return std::make_shared<GameSession>(); });
    services.Single<PartyUpkeepService>(
        [](Services& s) { return std::make_shared<PartyUpkeepService>(s.Share<GameSession>()); });
    services.OnBuilt([](Services& s) { s.Get<PartyUpkeepService>(); }); // it follows the clock from the start
    services
        .Single<GameStateLoader>([](Services& s) {
            return std::make_shared<GameStateLoader>(s.Share<IResourceProviderService>(), s.Share<GameSession>());
        })
        .As<IGameStateLoader>();
    services
        .Single<SaveGameDirectoryService>(
            [data = folders.data](Services&) { return std::make_shared<SaveGameDirectoryService>(data); })
        .As<ISaveGameDirectoryService>();
    services.Single<SaveGameService>([](Services& s) {
        return std::make_shared<SaveGameService>(s.Share<GameSession>(), s.Share<ISaveGameDirectoryService>(),
                                                 s.Share<IResourceProviderService>());
    });
}

} // namespace Quillmere
