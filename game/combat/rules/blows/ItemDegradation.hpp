#pragma once

#include "engine/base/Random.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// How fights wear out weapons and armour.
namespace Quillmere::ItemDegradation {

inline constexpr int SnapSoundId = 67;

// Severities, in 256ths of a step
inline constexpr int Thrust = 128; // for the weapon
inline constexpr int Swing = 256;
inline constexpr int Shot = 256;
inline constexpr int ArmorMeleeHit = 256;
inline constexpr int ArmorRangedHit = 512;

/// Whether an item suffers when such gear is used. Staffs suffer like swords.
bool Wears(ObjectType used, const ObjectInfo& info, ItemFlags flags);

struct Result {
    int Condition = 0;
    ItemFlags Flags{};
    bool Snapped = false; // the string of a crossbow

    bool operator==(const Result&) const = default;
};
/// Draws a roll of 100; when the item wears, one for by how much, unless that is always the same, and one of 50 for a
/// crossbow.
Result Apply(const ObjectInfo& info, int condition, ItemFlags flags, int severity, const Dice& rnd);

} // namespace Quillmere::ItemDegradation
