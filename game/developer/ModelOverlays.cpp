/*
 * Builds line meshes from the table's bounding box, from the triangles of a mesh and from the
 * ground regions. Each builder collects vertices and pairs of indexes into them, and MakeLines
 * turns these into a mesh, or into null when there are no pairs.
 */
#include "game/developer/ModelOverlays.hpp"

#include "game/records/world/OrvCoordinateConverter.hpp"

#include <set>

namespace Quillmere {

namespace {

using Line = std::pair<std::uint32_t, std::uint32_t>;

std::shared_ptr<Mesh> MakeLines(std::vector<MeshVertex> vertices, std::span<const Line> lines)
{
    if (lines.empty())
        return nullptr;
    auto mesh = std::make_shared<Mesh>();
    mesh->kind = Mesh::Kind::Lines;
    mesh->vertices = std::move(vertices);
    for (const auto& [from, to] : lines)
        mesh->indices.insert(mesh->indices.end(), {from, to});
    // One part covers all indexes, two for each line.
    mesh->parts = {{0, static_cast<std::uint32_t>(mesh->indices.size())}};
    mesh->MeasureBounds();
    return mesh;
}

/// How high the ground lies at a corner of a region.
int HeightAt(const GidSubedge& corner, const GidRegion& region, bool isSloped)
{
    if (!isSloped || !region.Slope)
        return region.BaseElevation;
    const GidSlopePlane& plane = *region.Slope;
    // The slope is a fixed-point number: the shift by 12 divides by 4096. A rise of 8 with a
    // SlopeShift of 1024 gives 8192 >> 12 = 2 above the base. The product is made in 64 bits
    // because it may not fit in an int.
    const int rise = plane.A * (plane.AnchorX - corner.AnchorX) + plane.B * (plane.AnchorY - corner.AnchorY);
    return region.BaseElevation + static_cast<int>((std::int64_t{rise} * region.SlopeShift) >> 12);
}

} // namespace

std::shared_ptr<Mesh> ModelOverlays::BoundingBox(const TableDatInfo& model)
{
    if (!model.Min || !model.Max)
        return nullptr;
    const Vec3 a = OrvCoordinateConverter::ConvertPosition(model.Min->X, model.Min->Y, model.Min->Z);
    const Vec3 b = OrvCoordinateConverter::ConvertPosition(model.Max->X, model.Max->Y, model.Max->Z);
    std::vector<MeshVertex> corners;
    // The three low bits of i choose between a and b for x, y and z, so corner 0 is b and corner 7
    // is a.
    for (int i = 0; i < 8; i++)
        corners.push_back({.place = {i & 1 ? a.x : b.x, i & 2 ? a.y : b.y, i & 4 ? a.z : b.z}});
    std::vector<Line> edges; // between corners that differ in one direction
    for (std::uint32_t from = 0; from < 8; from++) {
        for (const std::uint32_t direction : {1u, 2u, 4u}) {
            // Starts an edge just from the corner where the bit is clear, so each of the 12 edges
            // appears once. Corner 5 (binary 101) adds a single edge, to 7.
            if ((from & direction) == 0)
                edges.emplace_back(from, from | direction);
        }
    }
    return MakeLines(std::move(corners), edges);
}

std::shared_ptr<Mesh> ModelOverlays::Wireframe(const Mesh& shape)
{
    std::set<Line> edges;
    const auto& corners = shape.indices;
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        // With the smaller index first, an edge shared by two triangles is the same entry in the
        // set. Triangles 0 1 2 and 2 1 3 give five lines, not six.
        for (const auto& [from, to] :
             {Line(corners[i], corners[i + 1]), {corners[i + 1], corners[i + 2]}, {corners[i + 2], corners[i]}})
            edges.emplace(std::min(from, to), std::max(from, to));
    }
    return MakeLines(shape.vertices, std::vector(edges.begin(), edges.end()));
}

std::shared_ptr<Mesh> ModelOverlays::GroundOutline(const TableGidInfo& ground, const TableDatInfo& model)
{
    std::vector<MeshVertex> corners;
    std::vector<Line> edges;
    for (const GidRegion& region : ground.Regions) {
        const std::size_t count = region.Subedges.size();
        if (count < 2)
            continue;
        // All regions share one vertex list, so the indexes of a region start where the last one
        // ended.
        const auto first = static_cast<std::uint32_t>(corners.size());
        for (const GidSubedge& corner : region.Subedges) {
            // The low four bits of VertexScale are a power of two: 3 multiplies by 8. The height
            // is worked out in table units first and then scaled like x and y.
            const auto scaled = [&](int value) { return value * (1 << (model.VertexScale & 15)); };
            const int height = HeightAt(corner, region, ground.IsSloped());
            corners.push_back({.place = OrvCoordinateConverter::ConvertPosition(
                                   scaled(corner.AnchorX), scaled(corner.AnchorY), scaled(height))});
        }
        for (std::uint32_t i = 0; i < count; i++)
            edges.emplace_back(first + i, first + (i + 1) % static_cast<std::uint32_t>(count));
    }
    return MakeLines(std::move(corners), edges);
}

} // namespace Quillmere
