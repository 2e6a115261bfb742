#pragma once

#include "game/records/world/ZoneTable.hpp"

#include <cstdint>
#include <utility>

/// Geometry of the ground that belongs to models, in fixed-point numbers. Points are relative to the model and scaled.
namespace Quillmere::ProximityMath {

inline constexpr int Q14 = 16384; // 1 in numbers with 14 bits behind the point

/// A point on an edge is inside. A region without edges contains nothing.
bool RegionContains(const GidRegion& region, int px, int py);
/// The height of the region's ground. Points beyond its edges have one, too.
int RegionHeight(const GidRegion& region, int px, int py);

/// The region at an offset from the model's place, when the model is turned by `angle`. Null where it has none.
const GidRegion* RegionAt(const ZoneTableEntry& model, int angle, std::int64_t dx, std::int64_t dy);

/// The ground distance of all rules: the longer side and three eighths of the shorter one.
std::int64_t OctagonalDistance(std::int64_t dx, std::int64_t dy);

/// Turns a point anticlockwise; 65536 is a full turn.
std::pair<int, int> Rotate(int x, int y, int angle);

} // namespace Quillmere::ProximityMath
