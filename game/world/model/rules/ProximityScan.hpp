#pragma once

#include "game/records/world/WorldEntityType.hpp"

/// Which things near the party are drawn. Each kind has a threshold: how far it is drawn, in world units.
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

inline constexpr int MaxVisibleEntries = 600;

constexpr bool ParticipatesInEncounterScan(WorldEntityType kind) // unused
{
    using enum WorldEntityType;
    return kind < Decoration || kind == GroundPatch || kind == Building || kind == LandscapeAlt || kind == TunnelExit ||
           AppearsOnAutomap(kind);
}
/// The distance to the thing's edge, to be compared with the threshold.
constexpr std::int64_t CullingMetric(std::int64_t distance, std::int64_t radius, int shift, int threshold)
{
    return threshold == AlwaysVisibleThreshold ? 0 : distance - (radius << shift);
}
/// Ground patches show on maps alone.
constexpr bool JoinsVisibleList(WorldEntityType kind, std::int64_t distance, std::int64_t radius, int shift,
                                int threshold, int visibleSoFar)
{
    return threshold != DisabledThreshold && kind != WorldEntityType::GroundPatch && visibleSoFar < MaxVisibleEntries &&
           CullingMetric(distance, radius, shift, threshold) < threshold;
}
/// Unused.
constexpr bool JoinsEncounterScan(WorldEntityType kind, std::int64_t distance, std::int64_t radius, int shift,
                                  int threshold, int visibleSoFar)
{
    return threshold != DisabledThreshold && ParticipatesInEncounterScan(kind) && visibleSoFar < MaxVisibleEntries &&
           CullingMetric(distance, radius, shift, threshold) < threshold;
}

} // namespace Quillmere::ProximityScan
