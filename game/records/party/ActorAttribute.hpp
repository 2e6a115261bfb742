/*
 * Numbers a character's abilities in two ways: as consecutive indices from 0, and as single bits
 * that can be combined in 16 bits. The bit of an ability is 1 shifted left by its index, so
 * Barding is 11 in one and 1 << 11 in the other.
 */
#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// A character's abilities.
enum class ActorAttribute {
    // The order must stay that of the table in ActorAttributeValues::At, which is read by index.
    Health,
    Stamina,
    Speed,
    Strength,
    Defense,
    AccuracyCrossbow,
    AccuracyMelee,
    AccuracyCasting,
    Assessment,
    ArmorCraft,
    WeaponCraft,
    Barding,
    Haggling,
    LockPicking,
    Scouting,
    Stealth,
    // Has no bit in ActorAttributeFlag, whose sixteen are all taken.
    HealthStaminaCombo,
};
BOOST_DESCRIBE_ENUM(ActorAttribute, Health, Stamina, Speed, Strength, Defense, AccuracyCrossbow, AccuracyMelee,
                    AccuracyCasting, Assessment, ArmorCraft, WeaponCraft, Barding, Haggling, LockPicking, Scouting,
                    Stealth, HealthStaminaCombo)

/// ActorAttribute as bits.
enum class ActorAttributeFlag : std::uint16_t {
    Health = 1 << 0,
    Stamina = 1 << 1,
    Speed = 1 << 2,
    Strength = 1 << 3,
    Defense = 1 << 4,
    AccuracyCrossbow = 1 << 5,
    AccuracyMelee = 1 << 6,
    AccuracyCasting = 1 << 7,
    Assessment = 1 << 8,
    ArmorCraft = 1 << 9,
    WeaponCraft = 1 << 10,
    Barding = 1 << 11,
    Haggling = 1 << 12,
    LockPicking = 1 << 13,
    Scouting = 1 << 14,
    Stealth = 1 << 15,
};
BOOST_DESCRIBE_ENUM(ActorAttributeFlag, Health, Stamina, Speed, Strength, Defense, AccuracyCrossbow, AccuracyMelee,
                    AccuracyCasting, Assessment, ArmorCraft, WeaponCraft, Barding, Haggling, LockPicking, Scouting,
                    Stealth)
template <>
inline constexpr bool IsFlags<ActorAttributeFlag> = true;

} // namespace Quillmere
