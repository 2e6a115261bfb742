#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>

namespace Quillmere {

/// One ability of an actor, in percent or points.
struct SaveGameAttributeValuesData {
    std::uint8_t Maximum = 0;
    std::uint8_t Current = 0;
    std::uint8_t CurrentEffective = 0; // after wounds, spells and goods
    std::uint8_t Experience = 0;
    std::uint8_t Modifier = 0; // a signed byte: what carried goods add

    bool operator==(const SaveGameAttributeValuesData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameAttributeValuesData, (), (Maximum, Current, CurrentEffective, Experience, Modifier))

/// A character of the party or an enemy.
struct SaveGameActorData {
    std::uint16_t NamePointer = 0;
    std::int16_t KnownSpells1 = 0; // the three words hold a bit for each spell
    std::int16_t KnownSpells2 = 0;
    std::int16_t KnownSpells3 = 0;
    SaveGameAttributeValuesData Health;
    SaveGameAttributeValuesData Stamina;
    SaveGameAttributeValuesData Speed;
    SaveGameAttributeValuesData Strength;
    SaveGameAttributeValuesData Defense;
    SaveGameAttributeValuesData AccuracyCrossbow;
    SaveGameAttributeValuesData AccuracyMelee;
    SaveGameAttributeValuesData AccuracyCasting;
    SaveGameAttributeValuesData Assessment;
    SaveGameAttributeValuesData Armorcraft;
    SaveGameAttributeValuesData Weaponcraft;
    SaveGameAttributeValuesData Barding;
    SaveGameAttributeValuesData Haggling;
    SaveGameAttributeValuesData Lockpick;
    SaveGameAttributeValuesData Scouting;
    SaveGameAttributeValuesData Stealth;
    std::uint8_t ActorNumber = 0;
    std::uint32_t InventoryPointer = 0;
    std::uint16_t CombatDataPointer = 0;

    bool operator==(const SaveGameActorData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameActorData, (),
                      (NamePointer, KnownSpells1, KnownSpells2, KnownSpells3, Health, Stamina, Speed, Strength, Defense,
                       AccuracyCrossbow, AccuracyMelee, AccuracyCasting, Assessment, Armorcraft, Weaponcraft, Barding,
                       Haggling, Lockpick, Scouting, Stealth, ActorNumber, InventoryPointer, CombatDataPointer))

/// An actor's abilities by number, in the order of their fields.
namespace ActorAttributeValues {

inline constexpr int Count = 16;

/// Null without an actor, and for an unknown number.
const SaveGameAttributeValuesData* At(const SaveGameActorData* actor, int index);
int MaximumOf(const SaveGameActorData* actor, int index);

} // namespace ActorAttributeValues

/// An actor's state in a fight.
struct SaveGameCombatData {
    std::uint16_t TargetActorPointer = 0;
    std::int16_t CreatureType = 0;
    std::uint8_t XOnGrid = 0;
    std::uint8_t YOnGrid = 0;
    std::uint8_t TargetXOnGrid = 0;
    std::uint8_t TargetYOnGrid = 0;
    std::uint8_t CombatStatus = 0;
    std::uint8_t AnimEffectType = 0;
    std::int16_t ActiveSpellEffectSlot = 0;
    std::uint8_t UnusedPadding = 0;
    std::uint8_t AnimDurationTimer = 0;
    std::uint8_t MonsterSpellAbility = 0;
    std::uint8_t MeleeAttackType = 0;
    std::uint8_t RangedAttackType = 0;
    std::uint8_t MovementAiType = 0;
    std::int8_t PreferredArrowType = 0;
    std::uint8_t LastSpellSymbolFile = 0;
    std::uint8_t FloatingDamageValue = 0;
    std::int8_t FloatingDamageTimer = 0;

    bool operator==(const SaveGameCombatData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameCombatData, (),
                      (TargetActorPointer, CreatureType, XOnGrid, YOnGrid, TargetXOnGrid, TargetYOnGrid, CombatStatus,
                       AnimEffectType, ActiveSpellEffectSlot, UnusedPadding, AnimDurationTimer, MonsterSpellAbility,
                       MeleeAttackType, RangedAttackType, MovementAiType, PreferredArrowType, LastSpellSymbolFile,
                       FloatingDamageValue, FloatingDamageTimer))

} // namespace Quillmere
