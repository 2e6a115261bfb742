/*
 * Splits a polygon into triangles that reuse its corners, so no vertices are added. Convex
 * outlines and those with fewer than four corners take the cheap fan, while others are flattened
 * to two dimensions and lose one ear at a time. Both ways give two triangles fewer than there are
 * corners, and keep the order in which the corners run.
 */
#include "game/world/model/meshes/PolygonTriangles.hpp"

#include "game/world/model/meshes/ModelFaces.hpp"

namespace Quillmere {

namespace {

// Twice the signed area of the triangle: positive when a, b and c run anticlockwise, zero when
// they lie in line.
float CrossOf(Vec2 a, Vec2 b, Vec2 c)
{
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

bool IsConvex(const std::vector<Vec3>& corners, Vec3 normal)
{
    const std::size_t count = corners.size();
    bool turnsLeft = false, turnsRight = false;
    for (std::size_t i = 0; i < count; i++) {
        const Vec3 a = corners[i], b = corners[(i + 1) % count], c = corners[(i + 2) % count];
        // Measured against the polygon's own normal, so the direction of the corners doesn't
        // matter. Corners in line give 0 and count for neither side.
        const float turn = Dot(normal, Cross(b - a, c - b));
        turnsLeft |= turn > 0;
        turnsRight |= turn < 0;
    }
    return !turnsLeft || !turnsRight;
}

/// The polygon as seen along the axis in which it is thinnest, with its corners anticlockwise.
std::vector<Vec2> Flattened(const std::vector<Vec3>& corners, Vec3 normal)
{
    const Vec3 size{std::abs(normal.x), std::abs(normal.y), std::abs(normal.z)};
    std::vector<Vec2> flat;
    for (const Vec3 p : corners) {
        // Dropping the axis with the largest part of the normal keeps the outline from collapsing
        // into a line. A normal of (0, 2, 0.5) drops y and keeps (z, x).
        if (size.x >= size.y && size.x >= size.z)
            flat.push_back({p.y, p.z});
        else
            flat.push_back(size.y >= size.z ? Vec2{p.z, p.x} : Vec2{p.x, p.y});
    }
    float area = 0;
    for (std::size_t i = 0; i < flat.size(); i++) {
        const Vec2 a = flat[i], b = flat[(i + 1) % flat.size()];
        area += a.x * b.y - a.y * b.x;
    }
    // The ear test needs a positive turn, and mirroring x reverses the direction. Only positions
    // change, so the indices still describe the original order.
    if (area < 0) {
        for (Vec2& p : flat)
            p.x = -p.x;
    }
    return flat;
}

std::vector<Triangle> Fan(int corners)
{
    std::vector<Triangle> fan;
    for (int i = 2; i < corners; i++)
        fan.push_back({0, i - 1, i});
    return fan;
}

/// Cuts off one corner after the other. Outlines that cross themselves become a fan instead.
std::vector<Triangle> ClipEars(const std::vector<Vec2>& outline)
{
    std::vector<int> rest(outline.size());
    for (std::size_t i = 0; i < rest.size(); i++)
        rest[i] = static_cast<int>(i);
    const auto at = [&](int corner) { return outline[corner]; };
    const auto isEar = [&](int a, int b, int c) {
        // A corner in line with its neighbours is no ear, and neither is one whose triangle has
        // another remaining corner inside it or on its edge.
        return CrossOf(at(a), at(b), at(c)) > 0 && std::ranges::none_of(rest, [&](int p) {
                   return p != a && p != b && p != c && CrossOf(at(a), at(b), at(p)) >= 0 &&
                          CrossOf(at(b), at(c), at(p)) >= 0 && CrossOf(at(c), at(a), at(p)) >= 0;
               });
    };
    std::vector<Triangle> triangles;
    while (rest.size() > 3) {
        const std::size_t count = rest.size();
        std::size_t i = 0;
        while (i < count && !isEar(rest[(i + count - 1) % count], rest[i], rest[(i + 1) % count]))
            i++;
        // Without an ear the clipping can't go on. The triangles cut so far are dropped, since the
        // fan starts again from the whole outline.
        if (i == count)
            return Fan(static_cast<int>(outline.size()));
        triangles.push_back({rest[(i + count - 1) % count], rest[i], rest[(i + 1) % count]});
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(i));
    }
    triangles.push_back({rest[0], rest[1], rest[2]});
    return triangles;
}

} // namespace

std::vector<Triangle> TrianglesOf(const std::vector<Vec3>& corners)
{
    const Vec3 normal = ModelFaces::NormalOf(corners);
    if (corners.size() < 4 || IsConvex(corners, normal))
        return Fan(static_cast<int>(corners.size()));
    return ClipEars(Flattened(corners, normal));
}

} // namespace Quillmere
