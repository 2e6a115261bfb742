/*
 * Registers the sprites of encounter actors through Idle, by interface alone.
 */
#include "game/later/Later.hpp"
#include "game/world/play/IEncounterActorSprites.hpp"

namespace Quillmere {

void Later::ComposeWorld(Services& services)
{
    Idle<IEncounterActorSprites>(services);
}

} // namespace Quillmere
