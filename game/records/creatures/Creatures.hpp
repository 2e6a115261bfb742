#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

#include <string>
#include <vector>

/// The creatures of fights. All these files number them alike.
namespace Quillmere {

struct TableDatInfo;

struct CreatureName {
    int Number = 0;
    std::string Key; // "base:mnames:25"
    std::string Name;

    bool operator==(const CreatureName&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureName, (), (Number, Key, Name))

/// MNAMES.DAT
struct CreatureNames {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<CreatureName> Creatures;

    bool operator==(const CreatureNames&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureNames, (), (Id, Creatures))
extern template const TypeInfo& TypeOf<CreatureNames>();

/// Which sets of pictures a creature is drawn from: "NEW0", or "NEW0_CS1" in other colours.
struct CreatureSprite {
    int CreatureId = 0;
    std::string Name;
    std::vector<std::string> SpriteKeys; // for walking and falling, for striking, for shooting and casting

    /// The set with the pictures of an action that the creature's model has. `flagsSlot` is a CombatAnimSlot. Empty for
    /// none.
    std::string KeyFor(int flagsSlot, const TableDatInfo& model) const;

    bool operator==(const CreatureSprite&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureSprite, (), (CreatureId, Name, SpriteKeys))

/// BNAMES.DAT
struct CreatureBitmaps {
    static constexpr ResourceType Type = ResourceType::CREATURE;

    std::string Id;
    std::vector<CreatureSprite> Creatures;

    bool operator==(const CreatureBitmaps&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureBitmaps, (), (Id, Creatures))
extern template const TypeInfo& TypeOf<CreatureBitmaps>();

struct StatRange {
    std::uint16_t Min = 0;
    std::uint16_t Max = 0;

    bool operator==(const StatRange&) const = default;
};
BOOST_DESCRIBE_STRUCT(StatRange, (), (Min, Max))

/// MONST25.DAT: the ranges in which a creature's abilities are rolled.
struct MonsterStats {
    static constexpr ResourceType Type = ResourceType::DAT;

    int CreatureId = 0;
    std::string CreatureKey; // key of the creature's name
    StatRange Health;
    StatRange Stamina;
    StatRange Speed;
    StatRange Strength;
    StatRange AccuracyCrossbow;
    StatRange AccuracyMelee;
    StatRange AccuracyCasting;
    StatRange Defense;
    StatRange SpellcastPattern; // patterns say how the creature decides, from 1 to 8
    StatRange CrossbowPattern;
    StatRange MeleeMovePattern;
    StatRange FleeThreshold; // the higher, the sooner it flees; 0 and 255: never
    std::string Id;

    bool operator==(const MonsterStats&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterStats, (),
                      (CreatureId, CreatureKey, Health, Stamina, Speed, Strength, AccuracyCrossbow, AccuracyMelee,
                       AccuracyCasting, Defense, SpellcastPattern, CrossbowPattern, MeleeMovePattern, FleeThreshold,
                       Id))
extern template const TypeInfo& TypeOf<MonsterStats>();

/// P1.DAT: how the party's members stand when a fight begins.
struct PartyCombatEntries {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int SlotCount = 6;

    std::string Id;
    std::vector<SaveGameCombatData> Slots;

    /// Slots count from 1. Null for an unknown slot.
    const SaveGameCombatData* EntryFor(int charSlot) const;

    bool operator==(const PartyCombatEntries&) const = default;
};
BOOST_DESCRIBE_STRUCT(PartyCombatEntries, (), (Id, Slots))
extern template const TypeInfo& TypeOf<PartyCombatEntries>();

} // namespace Quillmere
