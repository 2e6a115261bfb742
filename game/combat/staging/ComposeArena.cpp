/*
 * Registers the arena and its creature sprites; `Arena` is also registered as `IArena`.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "game/combat/staging/Arena.hpp"

namespace Quillmere {

void ComposeArena(Services& services)
{
    services.Single<CreatureSprites>();
    services.Single<Arena>().As<IArena>();
}

} // namespace Quillmere
