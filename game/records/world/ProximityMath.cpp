/*
 * Finds which region of a model's ground a point stands on and how high it is there. The point's
 * offset from the model is scaled down and turned back by the model's angle, then tested against
 * the model's box and its regions; the height found is scaled up again. Distances are estimated
 * without a square root.
 */
#include "game/records/world/ProximityMath.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere {

bool ProximityMath::RegionContains(const GidRegion& region, int px, int py)
{
    const auto isBeyond = [&](const GidSubedge& edge) {
        const int across = Wrap<std::int16_t>(WrapSubtract(px, edge.AnchorX));
        const int away = Wrap<std::int16_t>(WrapSubtract(py, edge.AnchorY));
        // (Dx, Dy) points out of the region, so a positive sum means beyond this edge. A point on
        // the edge gives 0 and is still inside.
        return edge.Dx * across + edge.Dy * away > 0;
    };
    // none_of is true for an empty list, so without the first test a region with no edges would
    // contain every point.
    return !region.Subedges.empty() && std::ranges::none_of(region.Subedges, isBeyond);
}

int ProximityMath::RegionHeight(const GidRegion& region, int px, int py)
{
    if (!region.Slope)
        return region.BaseElevation;
    const GidSlopePlane& plane = *region.Slope;
    const int rise = plane.A * Wrap<std::int16_t>(WrapSubtract<int>(plane.AnchorX, px)) +
                     plane.B * Wrap<std::int16_t>(WrapSubtract<int>(plane.AnchorY, py));
    return (WrapMultiply(rise, region.SlopeShift) >> 12) + region.BaseElevation;
}

const GidRegion* ProximityMath::RegionAt(const ZoneTableEntry& model, int angle, std::int64_t dx, std::int64_t dy)
{
    constexpr int wholeBox = 1; // flag: the first region fills the box
    const int scale = model.Dat.VertexScale & 31;
    const auto [px, py] = Rotate(Wrap<int>(dx >> scale), Wrap<int>(dy >> scale), -angle);
    const TableGidInfo& ground = model.Gid;
    if (ground.Regions.empty() || std::abs(px) > ground.XRadius || std::abs(py) > ground.YRadius)
        return nullptr;
    if ((ground.Flags & wholeBox) != 0)
        return &ground.Regions.front();
    // Where regions overlap, the first in the list wins.
    const auto found =
        std::ranges::find_if(ground.Regions, [&](const GidRegion& region) { return RegionContains(region, px, py); });
    return found == ground.Regions.end() ? nullptr : &*found;
}

std::optional<int> ProximityMath::HeightOn(const ZoneTableEntry& model, int angle, std::int64_t dx, std::int64_t dy)
{
    const GidRegion* const region = RegionAt(model, angle, dx, dy);
    if (!region)
        return {};
    // Must match the transform in RegionAt, or the slope would be evaluated at another point than
    // the one the region was chosen for.
    const int scale = model.Dat.VertexScale & 31;
    const auto [px, py] = Rotate(Wrap<int>(dx >> scale), Wrap<int>(dy >> scale), -angle);
    return ShiftLeft(model.Gid.IsSloped() ? RegionHeight(*region, px, py) : region->BaseElevation, scale);
}

std::int64_t ProximityMath::OctagonalDistance(std::int64_t dx, std::int64_t dy)
{
    const auto [shorter, longer] = std::minmax({std::abs(dx), std::abs(dy)});
    // For 300 and 400 this is 400 + (900 >> 3) = 512, where the true distance is 500.
    return longer + (3 * shorter >> 3);
}

std::pair<int, int> ProximityMath::Rotate(int x, int y, int angle)
{
    if (angle == 0)
        return {x, y};
    const double radians = angle / 65536.0 * 2 * std::numbers::pi;
    const auto cosine = RoundEven<std::int64_t>(std::cos(radians) * Q14);
    const auto sine = RoundEven<std::int64_t>(std::sin(radians) * Q14);
    // The products are 64 bits wide, so int coordinates can't overflow them. The shift takes out
    // the Q14 factor and rounds down. An angle of 16384, a quarter turn, takes (100, 0) to (0,
    // 100).
    return {Wrap<int>((cosine * x - sine * y) >> 14), Wrap<int>((cosine * y + sine * x) >> 14)};
}

} // namespace Quillmere
