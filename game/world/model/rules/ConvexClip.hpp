#pragma once

#include <span>
#include <vector>

/// Flat polygons of doubles, in order round their outline. Where two faces of a model lie in one plane, the lower one
/// gets a hole.
namespace Quillmere::ConvexClip {

struct Point {
    double x = 0, y = 0;

    bool operator==(const Point&) const = default;
};
using Polygon = std::vector<Point>;

/// Above 0 when the points run anticlockwise.
double SignedArea(std::span<const Point> polygon);
bool IsConvex(std::span<const Point> polygon);
/// Those that merely touch don't.
bool Overlaps(std::span<const Point> a, std::span<const Point> b);
/// What is left of a convex polygon without a convex hole, in convex pieces.
std::vector<Polygon> Subtract(const Polygon& subject, const Polygon& hole);

} // namespace Quillmere::ConvexClip
