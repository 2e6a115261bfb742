/*
 * Sets an improved ability's story flag: partySlot 2 with attribute 3 sets 6350 + 17 + 3 = 6370.
 */
#include "game/rules/party/ChangedAttributes.hpp"

namespace Quillmere {

void ChangedAttributes::Mark(const WriteGlobal& writeFlag, int partySlot, ActorAttribute attribute,
                             const StatEngine::StatChange& change)
{
    if (writeFlag && partySlot > 0 && change.SignalsImprovement)
        writeFlag(FlagFor(partySlot - 1, static_cast<int>(attribute)), 1);
}

} // namespace Quillmere
