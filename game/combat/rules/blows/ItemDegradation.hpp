#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// How fights wear out weapons and armour.
namespace Quillmere::ItemDegradation {

inline constexpr int SnapSoundId = 67;

// How much of the rolled wear each action causes, in 256ths
constexpr int WearSeverityOf(MeleeAttack attack)
{
    return attack == MeleeAttack::Thrust ? 128 : 256;
}
inline constexpr int Shot = 256;
inline constexpr int ArmorMeleeHit = 256;
inline constexpr int ArmorRangedHit = 512;

/// Whether the item is equipped, can lose condition, and belongs to the category that was `used`.
bool Wears(ObjectType used, const ObjectInfo& info, ItemFlags flags);

struct Result {
    int Condition = 0;
    ItemFlags Flags{};
    bool Snapped = false; // the string of a crossbow

    bool operator==(const Result&) const = default;
};
/// Rolls whether the item wears, by how much, and whether a crossbow's string snaps.
Result Apply(const ObjectInfo& info, int condition, ItemFlags flags, int severity, const Dice& rnd);

} // namespace Quillmere::ItemDegradation
