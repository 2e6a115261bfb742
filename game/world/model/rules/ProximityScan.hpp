#pragma once

#include "game/records/world/WorldEntityType.hpp"

/// Which things near the party count. Distances are in world units; a threshold is how far a kind of thing is drawn.
namespace Quillmere::ProximityScan {

inline constexpr int DisabledThreshold = -1;     // never drawn
inline constexpr int AlwaysVisibleThreshold = 1; // however far away
inline constexpr int AutomapProximityRange = 1600;
inline constexpr int AutomapZoneKind = 2; // underground

constexpr bool AppearsOnAutomap(WorldEntityType kind)
{
    using enum WorldEntityType;
    return kind == MineCorridor || kind == Pit || kind == Tunnel || kind == Door;
}

/// Whether a thing is near enough to be drawn. Its extent is measured from its middle.
constexpr bool IsDrawn(std::int64_t distance, std::int64_t extent, int threshold)
{
    if (threshold == DisabledThreshold || threshold == AlwaysVisibleThreshold)
        return threshold == AlwaysVisibleThreshold;
    return distance - extent < threshold;
}

} // namespace Quillmere::ProximityScan
