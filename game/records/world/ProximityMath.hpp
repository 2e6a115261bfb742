#pragma once

#include "game/records/world/ZoneTable.hpp"

#include <cstdint>
#include <utility>

/// Geometry of the ground that belongs to a model. `px` and `py` are the model's own coordinates, not the world's.
namespace Quillmere::ProximityMath {

inline constexpr int Q14 = 16384; // 1 in fixed-point numbers with 14 fractional bits

/// A point on an edge is inside. A region without edges contains nothing.
bool RegionContains(const GidRegion& region, int px, int py);
/// The height of the region's ground. Points beyond its edges have one, too.
int RegionHeight(const GidRegion& region, int px, int py);

/// The region `dx` and `dy` world units away from the model's place. `angle` turns the model. Null where there is none.
const GidRegion* RegionAt(const ZoneTableEntry& model, int angle, std::int64_t dx, std::int64_t dy);
/// How high the model's ground is there, above its own place and in world units. None where it has no ground.
std::optional<int> HeightOn(const ZoneTableEntry& model, int angle, std::int64_t dx, std::int64_t dy);

/// The distance on the ground as the rules measure it: the longer side plus three eighths of the shorter one.
std::int64_t OctagonalDistance(std::int64_t dx, std::int64_t dy);

/// Turns a point anticlockwise; 65536 is a full turn.
std::pair<int, int> Rotate(int x, int y, int angle);

} // namespace Quillmere::ProximityMath
