/*
 * Registers the built-in art, the assets that find and load through it, and the resource service
 * on top.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/BuiltInArt.hpp"

namespace Quillmere {

/// ResourceManagementInitializer adds the player's copy of the old game later.
void ComposeAssets(Services& services)
{
    services.Single<BuiltInArt>();
    services.Single<Assets>([](Services& s) {
        // The same object is locator and provider, so pictures it has preloaded are the ones it
        // provides.
        const auto art = s.Share<BuiltInArt>();
        return std::make_shared<Assets>(Assets{.locators = {art}, .providers = {art}});
    });
    services
        .Single<AddressableResourceProviderService>(
            [](Services& s) { return std::make_shared<AddressableResourceProviderService>(s.Get<Assets>()); })
        .As<IResourceProviderService>();
}

} // namespace Quillmere
