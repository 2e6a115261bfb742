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

/// The area of a polygon; above 0 when its points run anticlockwise.
double SignedArea(std::span<const Point> polygon);
bool IsConvex(std::span<const Point> polygon);
/// Whether two polygons overlap. Touching isn't enough.
bool Overlaps(std::span<const Point> a, std::span<const Point> b);
/// What is left of a convex polygon without a convex hole, in convex pieces.
std::vector<Polygon> Subtract(const Polygon& subject, const Polygon& hole);

} // namespace Quillmere::ConvexClip
