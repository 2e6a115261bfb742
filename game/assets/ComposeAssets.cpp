#include "game/assets/ComposeAssets.hpp"

#include "engine/services/Services.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"

namespace Quillmere {

/// Nothing is found until ResourceManagementInitializer knows the player's copy of the old game.
void ComposeAssets(Services& services)
{
    services.Single<Assets>([](Services&) { return std::make_shared<Assets>(); });
    services
        .Single<AddressableResourceProviderService>(
            [](Services& s) { return std::make_shared<AddressableResourceProviderService>(s.Get<Assets>()); })
        .As<IResourceProviderService>();
}

} // namespace Quillmere
