#include "game/dialogue/rules/DialogSlotTable.hpp"

#include <algorithm>

namespace Quillmere {

bool DialogSlotTable::IsTakenBelow(int slot, int actorId) const
{
    const auto end = Kinds.begin() + std::clamp(slot, 0, SlotCount);
    return std::find(Kinds.begin(), end, actorId) != end;
}

int DialogSlotTable::ResolveActorOperand(int operand) const
{
    if (operand < FirstSpeakerOperand)
        return PartyWide;
    const int slot = operand - FirstSpeakerOperand;
    if (slot >= SlotCount)
        return Unresolved;
    const int kind = Kinds[slot];
    return kind == CreatureActor || kind == NoActor ? Unresolved : kind;
}

} // namespace Quillmere
