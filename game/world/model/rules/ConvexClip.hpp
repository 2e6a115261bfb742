#pragma once

#include <span>
#include <vector>

/// Cuts holes into flat polygons. Points go round the outline, in either direction.
namespace Quillmere::ConvexClip {

struct Point {
    double x = 0, y = 0;

    bool operator==(const Point&) const = default;
};
using Polygon = std::vector<Point>;

/// Above 0 when the points run anticlockwise, with y upwards.
double SignedArea(std::span<const Point> polygon);
bool IsConvex(std::span<const Point> polygon);
/// Whether two polygons overlap. Touching isn't enough.
bool Overlaps(std::span<const Point> a, std::span<const Point> b);
/// What is left of a convex polygon after a convex hole is cut out, in convex pieces.
std::vector<Polygon> Subtract(const Polygon& subject, const Polygon& hole);

} // namespace Quillmere::ConvexClip
