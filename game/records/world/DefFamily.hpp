#pragma once

#include "game/records/IResource.hpp"
#include "game/records/Location.hpp"
#include "game/records/world/TileEventTile.hpp"

#include <array>
#include <tuple>

/// The definition files: one for each type of trigger. A trigger's entry number is a place in its file.
namespace Quillmere {

template <class T>
struct DefRecord {
    std::string Key; // "base:def_comb:5"
    std::uint8_t Status = 0;
    T Payload;

    BOOST_DESCRIBE_CLASS(DefRecord, (), (Key, Status, Payload), (), ())
};

template <class T>
struct DefFamilyFile {
    static constexpr ResourceType Type = ResourceType::DEF;

    std::string Id;
    std::vector<DefRecord<T>> Records;

    BOOST_DESCRIBE_CLASS(DefFamilyFile, (), (Id, Records), (), ())
};

/// The type of trigger that an entry belongs to, and how the entry is stored.
struct DefKind {
    TileEventType Trigger{};
    std::string_view File;
    int Size = 0; // bytes of an entry, without its status
};

/// Where the party stands after an encounter: an offset in its tile, in world units.
struct LandingPosition {
    std::int32_t FineX = 0;
    std::int32_t FineY = 0;
    std::uint16_t RotationZ = 0; // 65536 is a full turn

    bool operator==(const LandingPosition&) const = default;
};
BOOST_DESCRIBE_STRUCT(LandingPosition, (), (FineX, FineY, RotationZ))

/// From which side the party came: north, west, south or east, in this order.
enum class Landing { Direction1, Direction2, Direction4, Direction8 };
BOOST_DESCRIBE_ENUM(Landing, Direction1, Direction2, Direction4, Direction8)

/// An enemy of an encounter, and where it roams. Places are offsets in the encounter's tile.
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
    std::uint8_t SlotCount = 0; // no rule asks for it: the save says which Slots are used
    std::array<EnemySlot, 7> Slots;
    std::uint16_t Trailer = 0;

    bool operator==(const EncounterActorSetup&) const = default;
};
BOOST_DESCRIBE_STRUCT(EncounterActorSetup, (), (SlotCount, Slots, Trailer))

/// A scene that is entered from the world.
struct DefBkgrEntry {
    static constexpr DefKind Kind{TileEventType::Bkgr, "DEF_BKGR.DAT", 21};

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
    static constexpr DefKind Kind{TileEventType::Town, "DEF_TOWN.DAT", 21};

    bool operator==(const DefTownEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefTownEntry, (DefBkgrEntry), ())

struct DefBlocEntry {
    static constexpr DefKind Kind{TileEventType::Bloc, "DEF_BLOC.DAT", 8};

    std::uint16_t Gap0 = 0;
    std::uint32_t DialogId = 0;
    std::uint8_t Gap6 = 0;
    std::uint8_t Field7 = 0;

    bool operator==(const DefBlocEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefBlocEntry, (), (Gap0, DialogId, Gap6, Field7))

struct DefDialEntry {
    static constexpr DefKind Kind{TileEventType::Dial, "DEF_DIAL.DAT", 8};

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
    static constexpr DefKind Kind{TileEventType::Disa, "DEF_DISA.DAT", 7};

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
struct DefEnabEntry : DefDisaEntry {
    static constexpr DefKind Kind{TileEventType::Enab, "DEF_ENAB.DAT", 7};
};
BOOST_DESCRIBE_STRUCT(DefEnabEntry, (DefDisaEntry), ())

struct DefCombEntry {
    static constexpr DefKind Kind{TileEventType::Comb, "DEF_COMB.DAT", 399};

    std::uint16_t Field0 = 0;
    std::uint32_t EncounterNumber = 0;
    std::string EncounterKey;    // "base:traps:12"
    std::uint32_t DialogId1 = 0; // shown before the fight
    std::uint32_t DialogId2 = 0; // shown when the party notices the enemies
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
    static constexpr DefKind Kind{TileEventType::Trap, "DEF_TRAP.DAT", 409};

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
    static constexpr DefKind Kind{TileEventType::Zone, "DEF_ZONE.DAT", 19};

    std::uint16_t Gap0 = 0;
    Quillmere::Location Location;
    std::uint32_t DialogId1 = 0; // asks the player; without this dialogue there is no way through
    std::uint32_t DialogId2 = 0; // shown before the party leaves
    std::uint8_t Gap11 = 0;
    std::uint8_t Field12 = 0;

    bool operator==(const DefZoneEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(DefZoneEntry, (), (Gap0, Location, DialogId1, DialogId2, Gap11, Field12))

/// All kinds. Code that reads, writes or checks each of them goes through this list.
using DefEntries = std::tuple<DefBkgrEntry, DefBlocEntry, DefCombEntry, DefDialEntry, DefDisaEntry, DefEnabEntry,
                              DefTownEntry, DefTrapEntry, DefZoneEntry>;

} // namespace Quillmere
