#include "game/records/creatures/Creatures.hpp"

namespace Quillmere {

const SaveGameCombatData* PartyCombatEntries::EntryFor(int charSlot) const
{
    return charSlot >= 1 && std::cmp_less_equal(charSlot, Slots.size()) ? &Slots[charSlot - 1] : nullptr;
}

template const TypeInfo& TypeOf<CreatureBitmaps>();
template const TypeInfo& TypeOf<CreatureNames>();
template const TypeInfo& TypeOf<MonsterStats>();
template const TypeInfo& TypeOf<PartyCombatEntries>();

} // namespace Quillmere
