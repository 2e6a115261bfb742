#include "game/combat/fight/IFightStage.hpp"
#include "game/later/Later.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IWorldFight.hpp"

namespace Quillmere {

void Later::ComposeFights(Services& services)
{
    Idle<IFightStage>(services);
    Idle<IEncounters>(services);
    Idle<IWorldFight>(services);
    Idle<IArena>(services);
}

} // namespace Quillmere
