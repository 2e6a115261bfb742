/*
 * Builds one coloured mesh from fills, frames and dots. Each shape appends its corners and counts
 * its indices from the first of them, so shapes can follow one another in any order. `Finish`
 * comes last: it covers all indices with one part and hands out the mesh itself, not a copy.
 */
#include "game/combat/staging/MarkMesh.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere {

std::uint32_t MarkMesh::AddCorners(std::span<const Vec3> corners)
{
    const auto first = static_cast<std::uint32_t>(_mesh->vertices.size());
    for (const Vec3 corner : corners)
        _mesh->vertices.push_back({.place = corner, .color = _color});
    return first;
}

void MarkMesh::AddFill(std::span<const Vec3> corners)
{
    const std::uint32_t first = AddCorners(corners);
    // A fan around the first corner, so the outline must be convex. Four corners give 0, 1, 2 and
    // 0, 2, 3; fewer than three give no triangle.
    for (std::uint32_t i = 2; i < corners.size(); i++)
        _mesh->indices.insert(_mesh->indices.end(), {first, first + i - 1, first + i});
}

void MarkMesh::AddFrame(std::span<const Vec3> corners, float width)
{
    const auto count = static_cast<std::uint32_t>(corners.size());
    Vec3 centre;
    for (const Vec3 corner : corners)
        centre += corner / static_cast<float>(count);
    // Half the side of a square, so the width is exact for squares. With a side of 1 and a width
    // of 0.1, each corner moves 0.2 of its way inwards. There must be at least one corner.
    const float half = Length(corners[0] - centre) / std::numbers::sqrt2_v<float>;
    const float inset = half > 0 ? std::clamp(width / half, 0.0f, 0.9f) : 0;
    std::vector<Vec3> inner;
    for (const Vec3 corner : corners)
        inner.push_back(corner + (centre - corner) * inset);
    const std::uint32_t outside = AddCorners(corners), inside = AddCorners(inner);
    for (std::uint32_t i = 0; i < count; i++) {
        const std::uint32_t next = (i + 1) % count;
        _mesh->indices.insert(_mesh->indices.end(), {outside + i, outside + next, inside + next, //
                                                     outside + i, inside + next, inside + i});
    }
}

void MarkMesh::AddDots(std::span<const Vec3> way, float spacing, float radius)
{
    for (std::size_t i = 0; i + 1 < way.size(); i++) {
        const Vec3 step = way[i + 1] - way[i];
        // A length of 10 with a spacing of 3 gives 3 dots. The leg's end is left to the next leg,
        // so no corner gets two.
        const int count = std::max(1, RoundEven(Length(step) / spacing));
        for (int dot = 0; dot < count; dot++)
            AddDisc(way[i] + step * (static_cast<float>(dot) / static_cast<float>(count)), radius);
    }
    if (!way.empty())
        AddDisc(way.back(), 2 * radius);
}

void MarkMesh::AddDisc(Vec3 centre, float radius)
{
    constexpr int corners = 16;
    std::array<Vec3, corners> rim;
    for (int i = 0; i < corners; i++) {
        const float angle = -2 * std::numbers::pi_v<float> * static_cast<float>(i) / corners;
        rim[i] = centre + Vec3{std::cos(angle) * radius, 0, std::sin(angle) * radius};
    }
    AddFill(rim);
}

std::shared_ptr<const Mesh> MarkMesh::Finish()
{
    _mesh->parts = {{0, static_cast<std::uint32_t>(_mesh->indices.size())}};
    _mesh->MeasureBounds();
    return _mesh;
}

} // namespace Quillmere
