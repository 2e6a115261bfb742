/*
 * Registers the audio services by their interfaces, and two of them also by their own type. The
 * sound service builds on the playback manager, and the ambient driver on the sound service.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "game/audio/AmbientSoundDriver.hpp"
#include "game/audio/MenuSoundService.hpp"

namespace Quillmere {

void ComposeAudio(Services& services)
{
    constexpr MidiPlaybackManager::Settings settings{.SfxPoolSize = 6, .Driver = SoundDriver::SoundBlaster};
    services
        .Single<MidiPlaybackManager>([=](Services& s) {
            // Built by hand because settings is a plain value here, not a service to be shared.
            return std::make_shared<MidiPlaybackManager>(s.Share<AudioOutput>(), s.Share<IResourceProviderService>(),
                                                         s.Share<IPreferencesService>(), settings);
        })
        .As<MidiPlaybackManager, IMidiPlaybackManager>();
    services.Single<MenuSoundService, MidiPlaybackManager, IResourceProviderService>()
        .As<MenuSoundService, IMenuSoundService>();
    services
        .Single<AmbientSoundDriver>([](Services& s) {
            // The dice come from EngineRandom, so this one needs a function too.
            return std::make_shared<AmbientSoundDriver>(s.Share<GameSession>(), s.Share<IMenuSoundService>(),
                                                        EngineRandom().AsDice());
        })
        .As<IAmbientSoundDriver>();
}

} // namespace Quillmere
