/*
 * Registers a single PreferencesService, made from the data folder and the resource provider, and
 * offers the same object to those who ask for IPreferencesService.
 */
#include "game/core/Composition.hpp"

#include "engine/platform/Folders.hpp"
#include "engine/services/Services.hpp"
#include "game/core/preferences/PreferencesService.hpp"

namespace Quillmere {

void ComposePreferences(Services& services)
{
    services
        .Single<PreferencesService>([](Services& s) {
            return std::make_shared<PreferencesService>(s.Get<Folders>().data, s.Share<IResourceProviderService>());
        })
        .As<IPreferencesService>();
}

} // namespace Quillmere
