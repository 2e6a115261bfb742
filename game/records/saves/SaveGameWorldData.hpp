#pragma once

#include "game/records/saves/SaveGameStateData.hpp"

namespace Quillmere {

/// What the party has seen of a tile, for the map.
struct SaveGameExplorationStateEntryData {
    std::uint8_t ZoneNumber = 0;
    std::uint8_t XCoordinate = 0;
    std::uint8_t YCoordinate = 0;
    Data ExploredTileBitfield;

    bool operator==(const SaveGameExplorationStateEntryData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameExplorationStateEntryData, (),
                      (ZoneNumber, XCoordinate, YCoordinate, ExploredTileBitfield))

/// Where an enemy of an encounter stands, or where its body lies.
struct SaveGameWorldEncounterItemData {
    std::int32_t XPosition = 0;
    std::int32_t YPosition = 0;
    std::int16_t ZRotation = 0;
    std::int16_t Flags = 0; // the high byte says whether the enemy waits, roams, lies dead or is gone

    bool operator==(const SaveGameWorldEncounterItemData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameWorldEncounterItemData, (), (XPosition, YPosition, ZRotation, Flags))

/// What has become of zones and encounters.
struct SaveGameWorldData {
    std::vector<SaveGameExplorationStateEntryData> ExplorationStateEntries; // only those in use
    std::array<SaveGameZoneDataData, SaveGameOffsets::ZoneDataEntryCount> ZoneDataEntries;
    std::array<std::int32_t, 10> ChapterGoldAmounts{}; // the party's money at the start of each chapter, in groats
    std::map<int, std::vector<std::int16_t>> EnemyPartyActorSlots; // by encounter; -1: an empty place
    std::map<int, std::int32_t> CombatEncounterTimestamps;  // by encounter: the time of the last fight, see GameTime
    std::map<int, std::int32_t> EnemyTrapRespawnTimestamps; // by encounter: when the party last spotted its monsters
    std::vector<std::vector<SaveGameWorldEncounterItemData>> WorldEncounterItemData;

    bool operator==(const SaveGameWorldData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameWorldData, (),
                      (ExplorationStateEntries, ZoneDataEntries, ChapterGoldAmounts, EnemyPartyActorSlots,
                       CombatEncounterTimestamps, EnemyTrapRespawnTimestamps, WorldEncounterItemData))

} // namespace Quillmere
