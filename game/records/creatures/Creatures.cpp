/*
 * Picks the set of pictures for a creature's action and finds a party member's entry for a fight.
 * Both lookups check the upper bound and answer with an empty string or null when the place lies
 * beyond the list.
 */
#include "game/records/creatures/Creatures.hpp"

#include "game/records/fights/CombatAnimSlot.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

std::string CreatureSprite::KeyFor(int flagsSlot, const TableDatInfo& model) const
{
    // The first of the model's Lods is read without a check, so the model needs at least one.
    constexpr int striking = CombatAnimSlot::BitmapOf(CombatAnimSlot::Swing);
    const bool strikes = std::ranges::any_of(model.Lods.front().Meshes, [](const MeshRecord& mesh) {
        return CombatAnimSlot::BitmapOf(mesh.RuntimeFlagsIndex) == striking;
    });
    int place = CombatAnimSlot::BitmapOf(flagsSlot);
    if (place > striking && !strikes && SpriteKeys.size() == 2)
        place = striking; // the creature has no set for blows, and the next one has moved up
    return std::cmp_less(place, SpriteKeys.size()) ? SpriteKeys[place] : std::string();
}

const SaveGameCombatData* PartyCombatEntries::EntryFor(int charSlot) const
{
    // Slot 1 is Slots[0]. The pointer leads into the vector and dies when that reallocates.
    return charSlot >= 1 && std::cmp_less_equal(charSlot, Slots.size()) ? &Slots[charSlot - 1] : nullptr;
}

template const TypeInfo& TypeOf<CreatureBitmaps>();
template const TypeInfo& TypeOf<CreatureNames>();
template const TypeInfo& TypeOf<MonsterStats>();
template const TypeInfo& TypeOf<PartyCombatEntries>();

} // namespace Quillmere
