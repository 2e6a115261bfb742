/*
 * Registers menu sounds, MIDI playback and the ambient sound driver through Idle, naming only
 * their interfaces and no implementing class.
 */
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/later/Later.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"

namespace Quillmere {

void Later::ComposeSound(Services& services)
{
    Idle<IMenuSoundService>(services);
    Idle<IMidiPlaybackManager>(services);
    Idle<IAmbientSoundDriver>(services);
}

} // namespace Quillmere
