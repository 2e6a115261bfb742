/*
 * Answers who is in a slot by the numbers in Kinds, not by the names, and copies chosen people
 * between tables.
 */
#include "game/dialogue/rules/DialogSlotTable.hpp"

#include <algorithm>

namespace Quillmere {

bool DialogSlotTable::IsTakenBelow(int slot, int actorId) const
{
    const auto end = Kinds.begin() + std::clamp(slot, 0, SlotCount);
    return std::find(Kinds.begin(), end, actorId) != end;
}

void DialogSlotTable::TakePeople(const DialogSlotTable& other)
{
    for (const int slot : other.Chosen) {
        const auto index = static_cast<std::size_t>(slot);
        // Creatures, money and numbers are no people, so this table keeps its own entry for such a
        // slot.
        if (other.Kinds[index] >= CreatureActor)
            continue;
        Names[index] = other.Names[index];
        Kinds[index] = other.Kinds[index];
        Nouns[index] = other.Nouns[index];
        Chosen.insert(slot);
    }
}

int DialogSlotTable::ResolveActorOperand(int operand) const
{
    // Operands 0 and 1 mean the whole party, 2 to 7 are slots 0 to 5, and 8 is unresolved.
    if (operand < FirstSpeakerOperand)
        return PartyWide;
    const int slot = operand - FirstSpeakerOperand;
    if (slot >= SlotCount)
        return Unresolved;
    const int kind = Kinds[slot];
    return kind == CreatureActor || kind == NoActor ? Unresolved : kind;
}

} // namespace Quillmere
