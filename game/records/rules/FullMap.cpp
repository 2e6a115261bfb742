/*
 * Turns places in the world into places on the full map, and finds and labels its towns. The
 * party's marker goes from world position to tile, from the tile's index in ZoneRef to the marker
 * with the same index, and from there to percentages of the map's size.
 */
#include "game/records/rules/FullMap.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/FullMapIcon.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/records/world/ZoneFiles.hpp"

namespace Quillmere {

constexpr int MapWidth = 1600, MapHeight = 1200;

FullMapIcon FullMapPositions::MarkerFor(int zone, const ZoneRef& zoneRef, std::int64_t worldX, std::int64_t worldY,
                                        int yaw) const
{
    constexpr int stillFrame = 2;
    const int x = WorldPlacement::TileOf(worldX);
    const int y = WorldPlacement::TileOf(worldY);
    const auto tile = std::ranges::find_if(zoneRef.Tiles, [&](const auto& at) { return at.X == x && at.Y == y; });
    // Zones are numbered from 1, so zone 12 needs at least 12 entries. A zone or tile that isn't
    // there gives the default icon.
    if (zone <= 0 || tile == zoneRef.Tiles.end() || std::cmp_less(Zones.size(), zone))
        return {};
    const auto& markers = Zones[zone - 1].Markers;
    const auto index = static_cast<std::size_t>(tile - zoneRef.Tiles.begin());
    if (index >= markers.size() || !markers[index])
        return {};
    return {
        .Visible = true,
        .XPercent = static_cast<float>(markers[index]->X) / MapWidth * 100,
        .YPercent = static_cast<float>(markers[index]->Y) / MapHeight * 100,
        .IconIndex = IconBaseFor(yaw) + stillFrame,
    };
}

int FullMapPositions::IconBaseFor(int yaw)
{
    constexpr unsigned halfStep = 4096; // half an eighth of a turn
    // Yields 0, 4, 8 up to 28, one block of four pictures for each eighth of a turn. A yaw of 8192
    // gives 12288 >> 11 = 6, and & 28 leaves 4. The mask also drops full turns, so 61440 is back
    // at 0, and unsigned arithmetic lets negative yaws wrap the same way.
    return static_cast<int>((static_cast<unsigned>(yaw) + halfStep) >> 11 & 28);
}

std::optional<int> FullMapTowns::TownAt(int x, int y) const
{
    const auto hit = std::ranges::find_if(Towns, [&](const FullMapTown& town) {
        const int left = town.X - FloorDiv(IconWidth - IconAnchorX, 2);
        const int top = town.Y - FloorDiv(IconHeight - IconAnchorY, 2);
        return left <= x && x <= left + IconWidth && top <= y && y <= top + IconHeight;
    });
    return hit == Towns.end() ? std::nullopt : std::optional(static_cast<int>(hit - Towns.begin()));
}

MapMarker FullMapTowns::LabelPlacement(int town, int labelWidth, int labelHeight) const
{
    const FullMapTown& at = Towns.at(static_cast<std::size_t>(town));
    // Never below 0, even for a label wider than the map, since std::clamp needs its lower bound
    // to be no greater than the upper.
    const int end = std::max(0, MapWidth - labelWidth);
    // Centred, then pushed back inside: at X 1590 with an anchor of 10, a label 100 wide would
    // start at 1545 and is moved to 1500.
    return {std::clamp(at.X + (IconAnchorX - labelWidth) / 2, 0, end), std::max(0, at.Y - labelHeight)};
}

template const TypeInfo& TypeOf<FullMapPositions>();
template const TypeInfo& TypeOf<FullMapTowns>();

} // namespace Quillmere
