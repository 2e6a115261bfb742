#pragma once

#include "game/records/IResource.hpp"
#include "game/records/party/Preferences.hpp"
#include "game/records/world/WorldEntityType.hpp"

#include <array>
#include <boost/describe/class.hpp>
#include <string>
#include <vector>

namespace Quillmere {

/// MOVEMENT.DAT: three sizes of steps and turns to choose from.
struct MovementData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int PresetCount = 3;

    std::array<int, PresetCount> StepDistances{}; // world units
    std::array<int, PresetCount> TurnAngles{};    // 65536 is a full turn
    std::array<int, PresetCount> SecondsPerStep{};
    std::string Id;

    // An unknown size, from an edited DEFAULT.DAT, counts as the nearest.
    int StepDistanceFor(StepSize size) const;
    int TurnAngleFor(TurnSize size) const;
    int SecondsPerStepFor(StepSize size) const;

    bool operator==(const MovementData&) const = default;
};
BOOST_DESCRIBE_STRUCT(MovementData, (), (StepDistances, TurnAngles, SecondsPerStep, Id))
extern template const TypeInfo& TypeOf<MovementData>();

struct DetailLevelFilter {
    int Level = 0;
    std::array<int, WorldEntityTypeCount> DrawDistances{}; // by WorldEntityType; -1: never drawn

    bool operator==(const DetailLevelFilter&) const = default;
};
BOOST_DESCRIBE_STRUCT(DetailLevelFilter, (), (Level, DrawDistances))

/// FILTER.DAT: how far things are drawn at each level of detail.
struct FilterData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int DetailLevelCount = 4;
    static constexpr int EntityTypeCount = WorldEntityTypeCount;

    std::vector<DetailLevelFilter> DetailLevels;
    std::string Id;

    /// An unknown level counts as the nearest. Null for an empty table.
    const std::array<int, EntityTypeCount>* DrawDistancesFor(DetailLevel detailLevel) const;

    bool operator==(const FilterData&) const = default;
};
BOOST_DESCRIBE_STRUCT(FilterData, (), (DetailLevels, Id))
extern template const TypeInfo& TypeOf<FilterData>();

struct DetectLocationRanges {
    std::string Location;
    std::array<int, WorldEntityTypeCount> DetectRanges{}; // by WorldEntityType; 0: never found

    bool operator==(const DetectLocationRanges&) const = default;
};
BOOST_DESCRIBE_STRUCT(DetectLocationRanges, (), (Location, DetectRanges))

/// DETECT.DAT: from how far things are found, above ground and below.
struct DetectData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int LocationCount = 2;
    static constexpr int EntityTypeCount = WorldEntityTypeCount;

    std::vector<DetectLocationRanges> Locations; // above ground, and below
    std::string Id;

    /// 0 for an unknown type.
    int GetRange(int type, bool underground) const;
    bool IsInteractable(int type, bool underground) const { return GetRange(type, underground) > 0; }

    bool operator==(const DetectData&) const = default;
};
BOOST_DESCRIBE_STRUCT(DetectData, (), (Locations, Id))
extern template const TypeInfo& TypeOf<DetectData>();

} // namespace Quillmere
