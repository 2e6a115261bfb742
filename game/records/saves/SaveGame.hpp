#pragma once

#include "game/records/FullMapIcon.hpp"
#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameWorldData.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"

namespace Quillmere {

/// What a list of saves shows of each.
struct SaveGameHeader {
    static constexpr int Size = SaveGameOffsets::HeaderSize;
    static constexpr int NameLength = SaveGameOffsets::HeaderNameLength;

    std::string Name;
    std::int16_t ChapterNumber = 0;
    std::int16_t WorldX = 0; // of the mark, in old pixels of the map; -1: no mark
    std::int16_t WorldY = 0;
    std::int16_t MapIcon = 0;
    std::int16_t Version = 0;

    bool IsSupportedVersion() const;
    /// One without a name isn't listed.
    bool HasName() const { return Name.find_first_not_of(' ') != Name.npos; }

    bool operator==(const SaveGameHeader&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameHeader, (), (Name, ChapterNumber, WorldX, WorldY, MapIcon, Version, IsSupportedVersion))

/// A save's body, read. The raw blocks hold also what no field covers.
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
    static constexpr int SupportedVersion = 22;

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

inline bool SaveGameHeader::IsSupportedVersion() const
{
    return Version == SaveGame::SupportedVersion;
}

extern template const TypeInfo& TypeOf<SaveGame>();

} // namespace Quillmere
