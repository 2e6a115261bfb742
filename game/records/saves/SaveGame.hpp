#pragma once

#include "game/records/FullMapIcon.hpp"
#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameHeader.hpp"
#include "game/records/saves/SaveGameWorldData.hpp"
#include "game/records/saves/SaveGameZoneContainerStateData.hpp"

namespace Quillmere {

/// The contents of a save's body. The raw blocks at the end also hold bytes that no field covers.
struct SaveGameData {
    SaveGameStateData StateData;
    SaveGameWorldData WorldStateData;
    std::vector<SaveGameActorData> ActorStateData;   // by actor slot
    std::vector<SaveGameCombatData> CombatStateData; // by actor slot
    SaveGameZoneContainerStateData ZoneContainerStateData;
    Data WorldData;
    Data ActorData;
    Data CombatData;
    Data ZoneContainerData;

    bool operator==(const SaveGameData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameData, (),
                      (StateData, WorldStateData, ActorStateData, CombatStateData, ZoneContainerStateData, WorldData,
                       ActorData, CombatData, ZoneContainerData))

/// A saved game, or the one from which new games start.
struct SaveGame {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int SupportedVersion = SaveGameHeader::SupportedVersion;

    std::string Id;
    std::string SaveGameName;
    std::int16_t ChapterNumber = 0;
    std::int16_t WorldX = 0;
    std::int16_t WorldY = 0;
    std::int16_t MapIcon = 0;
    std::int16_t Version = SupportedVersion;
    Quillmere::Data TempGameData;             // the whole body; a new save is a patched copy of it
    std::optional<SaveGameData> Data;         // none when the body is too short
    std::optional<FullMapIcon> FullMapMarker; // none without a header

    bool IsSupportedVersion() const { return Version == SupportedVersion; }

    bool operator==(const SaveGame&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGame, (),
                      (Id, SaveGameName, ChapterNumber, WorldX, WorldY, MapIcon, Version, TempGameData, Data,
                       FullMapMarker, IsSupportedVersion))

extern template const TypeInfo& TypeOf<SaveGame>();

} // namespace Quillmere
