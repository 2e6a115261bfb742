#pragma once

#include "game/records/IResource.hpp"
#include "game/records/Location.hpp"
#include "game/records/state/Effect.hpp"

#include <array>

/// What the triggers of a zone do: one definition file a kind, whose entries the triggers count.
namespace Quillmere {

template <class T>
struct DefRecord {
    std::string Key; // "base:def_comb:5"
    std::uint8_t Status = 0;
    T Payload;
};

template <class T>
struct DefFamilyFile {
    static constexpr ResourceType Type = ResourceType::DEF;

    std::string Id;
    std::vector<DefRecord<T>> Records;
};

/// Where the party stands after an encounter: an offset in its tile, in world units.
struct LandingPosition {
    std::int32_t FineX = 0;
    std::int32_t FineY = 0;
    std::uint16_t RotationZ = 0; // 65536 is a full turn

    bool operator==(const LandingPosition&) const = default;
};
BOOST_DESCRIBE_STRUCT(LandingPosition, (), (FineX, FineY, RotationZ))

/// From which side the party came.
enum class Landing { Direction1, Direction2, Direction4, Direction8 };
BOOST_DESCRIBE_ENUM(Landing, Direction1, Direction2, Direction4, Direction8)

/// An enemy of an encounter, and where it roams. Offsets in the party's tile.
struct EnemySlot {
    std::uint16_t CreatureNumber = 0;
    std::string CreatureKey; // "base:mnames:25"
    std::uint16_t MovementPattern = 0;
    std::int32_t PrimarySpawnX = 0;
    std::int32_t PrimarySpawnY = 0;
    std::int16_t PrimaryRotationZ = 0;
    std::array<std::int32_t, 4> AltSpawnX{};
    std::array<std::int32_t, 4> AltSpawnY{};
    std::uint16_t AuthoringWord = 0;

    bool operator==(const EnemySlot&) const = default;
};
BOOST_DESCRIBE_STRUCT(EnemySlot, (),
                      (CreatureNumber, CreatureKey, MovementPattern, PrimarySpawnX, PrimarySpawnY, PrimaryRotationZ,
                       AltSpawnX, AltSpawnY, AuthoringWord))

struct EncounterActorSetup {
    std::uint8_t SlotCount = 0; // how many of them are used
    std::array<EnemySlot, 7> Slots;
    std::uint16_t Trailer = 0;

    bool operator==(const EncounterActorSetup&) const = default;
};
BOOST_DESCRIBE_STRUCT(EncounterActorSetup, (), (SlotCount, Slots, Trailer))

/// A scene that is entered from the world.
struct DefBkgrEntry {
    std::uint16_t Gap0 = 0;
    std::uint16_t GdsSceneNumber = 0;
    std::uint16_t Gap4 = 0;
    std::uint32_t DialogId = 0;
    std::uint32_t GapA = 0;
    std::uint16_t ApproachTileOffset = 0;
    std::uint16_t ApproachHeading = 0;
    std::uint8_t DoApproachWalk = 0; // the party first walks to the door
    std::uint8_t Field13 = 0;
    std::uint8_t Field14 = 0;

    bool operator==(const DefBkgrEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefBkgrEntry, (),
                      (Gap0, GdsSceneNumber, Gap4, DialogId, GapA, ApproachTileOffset, ApproachHeading, DoApproachWalk,
                       Field13, Field14))

struct DefTownEntry : DefBkgrEntry {
    bool operator==(const DefTownEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefTownEntry, (DefBkgrEntry), ())

struct DefBlocEntry {
    std::uint16_t Gap0 = 0;
    std::uint32_t DialogId = 0;
    std::uint8_t Gap6 = 0;
    std::uint8_t Field7 = 0;

    bool operator==(const DefBlocEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefBlocEntry, (), (Gap0, DialogId, Gap6, Field7))

struct DefDialEntry {
    std::uint8_t Field0 = 0;
    std::uint8_t Field1 = 0;
    std::uint32_t DialogId = 0;
    std::uint8_t Field6 = 0;
    std::uint8_t Pad7 = 0;

    bool operator==(const DefDialEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefDialEntry, (), (Field0, Field1, DialogId, Field6, Pad7))

/// Clears a flag by chance.
struct DefDisaEntry {
    std::uint8_t Field0 = 0;
    std::uint8_t Field1 = 0;
    std::uint8_t Chance = 0; // percent
    std::uint16_t GlobalKey = 0;
    std::uint8_t Field5 = 0;
    std::uint8_t Field6 = 0;
    EffectPtr OnFire;
};
BOOST_DESCRIBE_STRUCT(DefDisaEntry, (), (Field0, Field1, Chance, GlobalKey, Field5, Field6, OnFire))

/// Sets a flag by chance.
struct DefEnabEntry : DefDisaEntry {};
BOOST_DESCRIBE_STRUCT(DefEnabEntry, (DefDisaEntry), ())

struct DefCombEntry {
    std::uint16_t Field0 = 0;
    std::uint32_t EncounterNumber = 0;
    std::string EncounterKey;    // "base:traps:12"
    std::uint32_t DialogId1 = 0; // before the fight
    std::uint32_t DialogId2 = 0; // when the enemies are noticed
    std::uint8_t GapE = 0;
    std::uint16_t GlobalKey = 0;
    std::uint8_t Gap11 = 0;
    LandingPosition LandingDir1;
    LandingPosition LandingDir2;
    LandingPosition LandingDir4;
    LandingPosition LandingDir8;
    EncounterActorSetup EnemySetup;
    bool Avoidable = false;

    const LandingPosition& LandingFor(Landing landing) const;

    bool operator==(const DefCombEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefCombEntry, (),
                      (Field0, EncounterNumber, EncounterKey, DialogId1, DialogId2, GapE, GlobalKey, Gap11, LandingDir1,
                       LandingDir2, LandingDir4, LandingDir8, EnemySetup, Avoidable))

struct DefTrapEntry {
    std::uint16_t Gap0 = 0;
    std::uint32_t EncounterNumber = 0;
    std::string EncounterKey; // "base:traps:12"
    std::uint32_t DialogId1 = 0;
    std::uint32_t DialogId2 = 0;
    std::uint32_t GapE = 0;
    LandingPosition LandingDir1;
    LandingPosition LandingDir2;
    LandingPosition LandingDir4;
    LandingPosition LandingDir8;
    LandingPosition LandingPrimary; // where the party is put when the trap springs
    EncounterActorSetup EnemySetup;
    bool Avoidable = false;

    const LandingPosition& LandingFor(Landing landing) const;

    bool operator==(const DefTrapEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefTrapEntry, (),
                      (Gap0, EncounterNumber, EncounterKey, DialogId1, DialogId2, GapE, LandingDir1, LandingDir2,
                       LandingDir4, LandingDir8, LandingPrimary, EnemySetup, Avoidable))

/// The way into another zone.
struct DefZoneEntry {
    std::uint16_t Gap0 = 0;
    Quillmere::Location Location;
    std::uint32_t DialogId1 = 0; // asks; without it nobody gets through
    std::uint32_t DialogId2 = 0; // before they go
    std::uint8_t Gap11 = 0;
    std::uint8_t Field12 = 0;

    bool operator==(const DefZoneEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefZoneEntry, (), (Gap0, Location, DialogId1, DialogId2, Gap11, Field12))

#define QUILLMERE_DEF_FAMILY(Entry)                                                                                    \
    BOOST_DESCRIBE_STRUCT(DefRecord<Entry>, (), (Key, Status, Payload))                                                \
    BOOST_DESCRIBE_STRUCT(DefFamilyFile<Entry>, (), (Id, Records))

QUILLMERE_DEF_FAMILY(DefBkgrEntry)
QUILLMERE_DEF_FAMILY(DefBlocEntry)
QUILLMERE_DEF_FAMILY(DefCombEntry)
QUILLMERE_DEF_FAMILY(DefDialEntry)
QUILLMERE_DEF_FAMILY(DefDisaEntry)
QUILLMERE_DEF_FAMILY(DefEnabEntry)
QUILLMERE_DEF_FAMILY(DefTownEntry)
QUILLMERE_DEF_FAMILY(DefTrapEntry)
QUILLMERE_DEF_FAMILY(DefZoneEntry)

#undef QUILLMERE_DEF_FAMILY

} // namespace Quillmere
