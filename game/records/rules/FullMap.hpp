#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <optional>
#include <string>
#include <vector>

/// What the full map shows. Places are in pixels of 1600 x 1200; a yaw of 65536 is a full turn.
namespace Quillmere {

struct FullMapIcon;
struct ZoneRef;

struct MapMarker {
    int X = 0;
    int Y = 0;

    bool operator==(const MapMarker&) const = default;
};
BOOST_DESCRIBE_STRUCT(MapMarker, (), (X, Y))

struct FullMapZone {
    std::vector<std::optional<MapMarker>> Markers; // for each tile of ZoneRef, in the same order

    bool operator==(const FullMapZone&) const = default;
};
BOOST_DESCRIBE_STRUCT(FullMapZone, (), (Markers))

/// FMAP_XY.DAT: where the tiles of each zone lie.
struct FullMapPositions {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int ZoneCount = 12;

    std::vector<FullMapZone> Zones; // the first is zone 1
    std::string Id;

    /// The party's icon for a place in the world. Not visible when the map doesn't show that tile.
    FullMapIcon MarkerFor(int zone, const ZoneRef& zoneRef, std::int64_t worldX, std::int64_t worldY, int yaw) const;
    /// The first of four pictures of a walker with this heading.
    static int IconBaseFor(int yaw);

    bool operator==(const FullMapPositions&) const = default;
};
BOOST_DESCRIBE_STRUCT(FullMapPositions, (), (Zones, Id))
extern template const TypeInfo& TypeOf<FullMapPositions>();

struct FullMapTown {
    std::string Name;
    int X = 0;
    int Y = 0;

    bool operator==(const FullMapTown&) const = default;
};
BOOST_DESCRIBE_STRUCT(FullMapTown, (), (Name, X, Y))

/// FMAP_TWN.DAT
struct FullMapTowns {
    static constexpr ResourceType Type = ResourceType::DAT;

    int IconAnchorX = 0;
    int IconAnchorY = 0;
    int IconWidth = 0;
    int IconHeight = 0;
    std::vector<FullMapTown> Towns;
    std::string Id;

    /// The town whose icon covers a place, edges included.
    std::optional<int> TownAt(int x, int y) const;
    /// The upper left corner of the town's name: above the town, but never off the map.
    MapMarker LabelPlacement(int town, int labelWidth, int labelHeight) const;

    bool operator==(const FullMapTowns&) const = default;
};
BOOST_DESCRIBE_STRUCT(FullMapTowns, (), (IconAnchorX, IconAnchorY, IconWidth, IconHeight, Towns, Id))
extern template const TypeInfo& TypeOf<FullMapTowns>();

} // namespace Quillmere
