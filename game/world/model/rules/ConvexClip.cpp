/*
 * Tests polygons for overlap and cuts one convex polygon out of another. Subtract first asks
 * Overlaps, which looks for a line that separates the two, then turns both outlines anticlockwise
 * and walks round the hole, slicing off with HalfPlane what lies outside each edge. Small
 * tolerances make polygons that merely touch count as apart.
 */
#include "game/world/model/rules/ConvexClip.hpp"

#include <cmath>
#include <limits>

namespace Quillmere {

using namespace ConvexClip;

namespace {

constexpr double Epsilon = 0.001;    // shorter distances count as 0
constexpr double AreaEpsilon = 1e-5; // smaller pieces are dropped
constexpr double Nothing = 1e-12;

Point operator-(Point a, Point b)
{
    return {a.x - b.x, a.y - b.y};
}
double Cross(Point a, Point b)
{
    return a.x * b.y - a.y * b.x;
}

struct Range {
    double min = std::numeric_limits<double>::max();
    double max = -std::numeric_limits<double>::max();
};
Range Project(std::span<const Point> polygon, Point axis)
{
    Range range;
    for (const Point& p : polygon) {
        const double along = p.x * axis.x + p.y * axis.y;
        range.min = std::min(range.min, along);
        range.max = std::max(range.max, along);
    }
    return range;
}

// Projects both polygons on the normal of each edge; a gap, or a shared stretch of at most
// Epsilon, proves them apart. The normal has length 1, so that Epsilon is a true distance however
// long the edge is.
bool HasSeparatingAxis(std::span<const Point> edges, std::span<const Point> a, std::span<const Point> b)
{
    for (std::size_t i = 0; i < edges.size(); i++) {
        const Point edge = edges[(i + 1) % edges.size()] - edges[i];
        const double length = std::hypot(edge.x, edge.y);
        if (length < Nothing)
            continue;
        const Point normal{-edge.y / length, edge.x / length};
        const Range ofA = Project(a, normal), ofB = Project(b, normal);
        if (ofA.max - ofB.min <= Epsilon || ofB.max - ofA.min <= Epsilon)
            return true;
    }
    return false;
}

Polygon Anticlockwise(const Polygon& polygon)
{
    return SignedArea(polygon) >= 0 ? polygon : Polygon(polygon.rbegin(), polygon.rend());
}

/// The part of the polygon to the left of the line from a to b; with side -1, to its right.
Polygon HalfPlane(const Polygon& polygon, Point a, Point b, int side)
{
    const auto isNear = [](Point p, Point q) { return std::abs(p.x - q.x) < 1e-9 && std::abs(p.y - q.y) < 1e-9; };
    const Point edge = b - a;
    const double length = std::hypot(edge.x, edge.y);
    const auto distanceOf = [&](Point p) {
        // Corners within Epsilon of the line count as on it: they belong to both sides and make no
        // crossing. The division needs a and b to differ, which Subtract checks before the call.
        const double distance = Cross(edge, p - a) * side / length;
        return std::abs(distance) < Epsilon ? 0 : distance;
    };
    Polygon part;
    const auto add = [&](Point p) {
        if (part.empty() || !isNear(part.back(), p))
            part.push_back(p);
    };
    for (std::size_t i = 0; i < polygon.size(); i++) {
        const Point here = polygon[i], next = polygon[(i + 1) % polygon.size()];
        const double from = distanceOf(here), to = distanceOf(next);
        if (from >= 0)
            add(here);
        if ((from > 0 && to < 0) || (from < 0 && to > 0)) {
            // With distances of 3 and -1, t is 3 / 4, so the crossing lies three quarters of the
            // way to the next corner.
            const double t = from / (from - to);
            add({here.x + t * (next.x - here.x), here.y + t * (next.y - here.y)});
        }
    }
    if (part.size() > 1 && isNear(part.front(), part.back()))
        part.pop_back();
    return part.size() > 2 ? part : Polygon();
}

} // namespace

double ConvexClip::SignedArea(std::span<const Point> polygon)
{
    double twice = 0;
    for (std::size_t i = 0; i < polygon.size(); i++)
        twice += Cross(polygon[i], polygon[(i + 1) % polygon.size()]);
    return twice / 2;
}

bool ConvexClip::IsConvex(std::span<const Point> polygon)
{
    const std::size_t count = polygon.size();
    bool turnsLeft = false, turnsRight = false;
    for (std::size_t i = 0; i < count; i++) {
        const Point &a = polygon[i], &b = polygon[(i + 1) % count], &c = polygon[(i + 2) % count];
        const double turn = Cross(b - a, c - b);
        // A straight corner turns neither way, so it doesn't make a polygon concave.
        turnsLeft |= turn > Nothing;
        turnsRight |= turn < -Nothing;
    }
    return !turnsLeft || !turnsRight;
}

bool ConvexClip::Overlaps(std::span<const Point> a, std::span<const Point> b)
{
    // Both outlines must supply edges, as the separating line may run along an edge of either one.
    return !HasSeparatingAxis(a, a, b) && !HasSeparatingAxis(b, a, b);
}

// Each edge of the hole takes away the part of the rest beyond it, so the pieces don't overlap;
// what remains after the last edge lies in the hole and is dropped. A square from 0 to 4 with a
// hole from 1 to 3 yields pieces of 4, 3, 3 and 2, together 16 - 4 = 12.
std::vector<Polygon> ConvexClip::Subtract(const Polygon& subject, const Polygon& hole)
{
    if (!Overlaps(subject, hole))
        return {subject};
    std::vector<Polygon> pieces;
    Polygon rest = Anticlockwise(subject);
    const Polygon cut = Anticlockwise(hole);
    for (std::size_t i = 0; i < cut.size() && rest.size() > 2; i++) {
        const Point a = cut[i], b = cut[(i + 1) % cut.size()];
        if (std::hypot(b.x - a.x, b.y - a.y) < Nothing)
            continue;
        Polygon outside = HalfPlane(rest, a, b, -1);
        if (outside.size() > 2 && SignedArea(outside) > AreaEpsilon)
            pieces.push_back(std::move(outside));
        rest = HalfPlane(rest, a, b, 1);
    }
    return pieces;
}

} // namespace Quillmere
