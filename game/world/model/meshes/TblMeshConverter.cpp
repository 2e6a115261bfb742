/*
 * Builds one mesh from a model's polygons, with the triangles grouped by material. Convert gathers
 * the faces, lets CoplanarCuts work out a rank and the remaining pieces for each, and hands both
 * lists in step to a MeshBuilder. There a face becomes ribbons, triangles or fans, which all pass
 * through AddOnce to reach the shared vertices and the index list of their key. Finish moves the
 * collected data out, so a builder serves for one mesh. The other functions look for polygons or a
 * picture in the first level of detail, and map palette indices to pens.
 */
#include "game/world/model/meshes/TblMeshConverter.hpp"

#include "game/world/model/meshes/CoplanarCuts.hpp"
#include "game/world/model/meshes/PolygonTriangles.hpp"
#include "game/world/model/rules/WorldLight.hpp"

namespace Quillmere {

using namespace ModelFaces;

namespace {

// Keeps a reference to the colours, which must outlive the builder.
class MeshBuilder {
public:
    explicit MeshBuilder(const TblMeshConverter::Colors& colors) : _colors(colors) {}

    void AddFace(const GatheredFace& face, const CoplanarCuts::PaintedFace& painted);
    TerrainMeshData Finish(const std::string& name);

private:
    struct Paint {
        Pixel color, mapColor;
        float rank = 0;
        float glow = 0;
    };
    Paint PaintOf(const PolygonFace& face, int rank) const;
    std::vector<std::uint32_t>& TrianglesFor(const MaterialKey& key);
    void AddLine(const GatheredFace& face, Vec3 a, Vec3 b, int rank);
    void AddOnce(const std::vector<Vec3>& points, const std::vector<Triangle>& triangles, const Paint& paint,
                 const MaterialKey& key, bool isPicture, bool isBack);

    const TblMeshConverter::Colors& _colors;
    std::vector<MeshVertex> _vertices;
    // Runs in step with _triangles: entry i of one belongs to entry i of the other, in order of
    // first use.
    std::vector<MaterialKey> _keys;
    std::vector<std::vector<std::uint32_t>> _triangles; // indices of vertices for each key
};

MeshBuilder::Paint MeshBuilder::PaintOf(const PolygonFace& face, int rank) const
{
    constexpr Pixel magenta{255, 0, 255, 255}; // for a pen that the palette lacks
    const std::size_t pen = face.VgaColor;
    const Pixel color = pen < _colors.palette.size() ? ToPixel(_colors.palette[pen]) : magenta;
    // All three conditions must hold: a low enough palette index, no texture, and a flat fill
    // instead of a terrain pen.
    const bool glows = pen < DynamicLighting::FirstLitEntry(DynamicLighting::Mode::Zone) && !face.TextureBitmap &&
                       TblMeshConverter::PenFromFaceColor(face.VgaColor) == TerrainPen::FlatFill;
    // The fallback works for each entry, so a map palette that is empty or too short still yields
    // a colour.
    return {color, pen < _colors.map.size() ? ToPixel(_colors.map[pen]) : color, static_cast<float>(rank),
            glows ? 1.f : 0.f};
}

// The reference holds only until the next new key, because adding one may move the lists. AddOnce
// fetches it anew on each call.
std::vector<std::uint32_t>& MeshBuilder::TrianglesFor(const MaterialKey& key)
{
    const auto found = std::ranges::find(_keys, key);
    if (found != _keys.end())
        return _triangles[found - _keys.begin()];
    _keys.push_back(key);
    return _triangles.emplace_back();
}

void MeshBuilder::AddOnce(const std::vector<Vec3>& points, const std::vector<Triangle>& triangles, const Paint& paint,
                          const MaterialKey& key, bool isPicture, bool isBack)
{
    // There are only four entries, so a picture must have no more than four points. AddFace sees
    // to that.
    constexpr Vec2 corners[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    for (std::size_t i = 0; i < points.size(); i++)
        _vertices.push_back(
            {points[i], paint.color, isPicture ? corners[i] : Vec2(), {paint.rank, paint.glow}, paint.mapColor});
    auto& indices = TrianglesFor(key);
    for (const Triangle& triangle : triangles) {
        // Indices are shifted past the vertices already present, and a back swaps the last two to
        // reverse the winding. With 8 vertices present, {0, 1, 2} becomes 8, 9, 10, or 8, 10, 9
        // for a back.
        for (const int corner : {triangle[0], triangle[isBack ? 2 : 1], triangle[isBack ? 1 : 2]})
            indices.push_back(first + static_cast<std::uint32_t>(corner));
    }
}

/// Makes two crossed ribbons, so that the line is seen from everywhere.
void MeshBuilder::AddLine(const GatheredFace& face, Vec3 a, Vec3 b, int rank)
{
    const Vec3 way = DirectionOf(b - a);
    // Two ends in the same place give no direction to build a ribbon along.
    if (way == Vec3())
        return;
    Vec3 side = Cross(way, {0, 1, 0});
    // A line along y is parallel to the first helper axis and its cross product vanishes, so z
    // takes over.
    if (Dot(side, side) < 1e-6f)
        side = Cross(way, {0, 0, 1});
    const Vec3 first = DirectionOf(side) * TblMeshConverter::LineHalfWidth;
    // At right angles to both the line and the first offset. For a line along x, the offsets are
    // 0.034 along z and 0.034 down y, which makes one flat and one upright ribbon, each 0.068
    // wide.
    const Vec3 second = DirectionOf(Cross(way, first)) * TblMeshConverter::LineHalfWidth;
    const MaterialKey key{TblMeshConverter::PenFromFaceColor(face.Face->VgaColor), {}, face.RuntimeFlags, face.Frame};
    for (const Vec3 off : {first, second}) {
        // Lines get both sides whatever the cull mode of their face, which makes four quads for
        // each line.
        for (const bool isBack : {false, true})
            AddOnce({a - off, a + off, b + off, b - off}, {{0, 1, 2}, {0, 2, 3}}, PaintOf(*face.Face, rank), key, false,
                    isBack);
    }
}

void MeshBuilder::AddFace(const GatheredFace& face, const CoplanarCuts::PaintedFace& painted)
{
    const PolygonFace& polygon = *face.Face;
    // Must come before Points, which would read outside the pool for a missing corner.
    if (!face.IsRenderable() && !face.IsRenderableLine())
        return;
    const std::vector<Vec3> corners = face.Points();
    if (corners.size() == 2)
        return AddLine(face, corners[0], corners[1], painted.Rank);
    if (face.IsOutline()) {
        // The modulo joins the last corner to the first, so a triangle gives three lines.
        for (std::size_t i = 0; i < corners.size(); i++)
            AddLine(face, corners[i], corners[(i + 1) % corners.size()], painted.Rank);
        return;
    }
    MaterialKey key{.TextureKey = polygon.TextureBitmap, .RuntimeFlags = face.RuntimeFlags, .Frame = face.Frame};
    // A textured face keeps the default pen, so its palette index doesn't split faces with the
    // same texture over several keys.
    if (!key.TextureKey)
        key.Pen = TblMeshConverter::PenFromFaceColor(polygon.VgaColor);
    const Paint paint = PaintOf(polygon, painted.Rank);
    const bool isDoubleSided = polygon.CullMode() == FaceCullMode::DoubleSided;
    const auto add = [&](const std::vector<Vec3>& points, const std::vector<Triangle>& triangles, bool isPicture) {
        AddOnce(points, triangles, paint, key, isPicture, false);
        if (isDoubleSided)
            AddOnce(points, triangles, paint, key, isPicture, true);
    };
    // Only a missing list means that the face is whole. An empty one draws nothing.
    if (!painted.Pieces)
        return add(corners, TrianglesOf(corners), key.TextureKey && corners.size() == 4);
    for (std::vector<Vec3> piece : *painted.Pieces) { // fans from the middle: other corners lie on the edges
        const int count = static_cast<int>(piece.size());
        piece.push_back(CentreOf(piece));
        std::vector<Triangle> fan;
        // The centre was appended at index `count`, and the modulo closes the ring. Four corners
        // give {4,0,1}, {4,1,2}, {4,2,3} and {4,3,0}. The pieces are convex, so the centre lies
        // inside.
        for (int i = 1; i <= count; i++)
            fan.push_back({count, i - 1, i % count});
        add(piece, fan, false);
    }
}

TerrainMeshData MeshBuilder::Finish(const std::string& name)
{
    TerrainMeshData data{.Shape = std::make_shared<Mesh>()};
    data.Shape->name = name;
    data.Shape->vertices = std::move(_vertices);
    for (std::size_t i = 0; i < _keys.size(); i++) {
        auto& indices = data.Shape->indices;
        if (_triangles[i].empty())
            continue;
        data.Keys.push_back(std::move(_keys[i]));
        // The start must be read before the indices are appended. Lists of 6 and 12 indices become
        // the parts {0, 6} and {6, 12}. Keys and parts grow together, so their positions match.
        data.Shape->parts.push_back(
            {static_cast<std::uint32_t>(indices.size()), static_cast<std::uint32_t>(_triangles[i].size())});
        indices.insert(indices.end(), _triangles[i].begin(), _triangles[i].end());
    }
    data.Shape->MeasureBounds();
    return data;
}

} // namespace

TerrainMeshData TblMeshConverter::Convert(const ZoneTableEntry& entry, const Colors& colors)
{
    const auto faces = Gather(entry.Dat);
    const auto painted = CoplanarCuts::Cut(faces);
    MeshBuilder mesh(colors);
    // Both lists are matched by index, so broken faces keep their place until AddFace drops them.
    for (std::size_t i = 0; i < faces.size(); i++)
        mesh.AddFace(faces[i], painted[i]);
    return mesh.Finish(entry.Name);
}

bool TblMeshConverter::HasPolygonGeometry(const TableDatInfo& model)
{
    return !model.Lods.empty() && std::ranges::any_of(model.Lods.front().Meshes, [](const MeshRecord& mesh) {
        // Tests the first frame, as Gather does. True means that polygons exist, not that one of
        // them can be drawn.
        const auto* const first =
            mesh.MeshFaces.empty() ? nullptr : dynamic_cast<const PolygonMeshFace*>(mesh.MeshFaces.front().get());
        return first && !first->Faces.empty();
    });
}

// The result points into the model, and is the first match in the order of the meshes.
const SpriteBMeshFace* TblMeshConverter::FindSpriteBFace(const TableDatInfo& model)
{
    if (model.Lods.empty())
        return nullptr;
    for (const MeshRecord& mesh : model.Lods.front().Meshes) {
        if (mesh.MeshFaces.empty())
            continue;
        if (const auto* const picture = dynamic_cast<const SpriteBMeshFace*>(mesh.MeshFaces.front().get()))
            return picture;
    }
    return nullptr;
}

TerrainPen TblMeshConverter::PenFromFaceColor(std::uint8_t paletteIndex)
{
    using enum TerrainPen;
    // Indexed directly by palette index: 3 and 4 both give River. The table has ten entries, so
    // StripSamplingFor may answer Always only for 0 to 9.
    constexpr TerrainPen pens[] = {Ground, Road, Path, River, River, Dirt, Waterfall, Waterfall, Horizon1, Horizon2};
    switch (PolygonFace::StripSamplingFor(paletteIndex)) {
    case TerrainStripSampling::Always:
        return pens[paletteIndex];
    case TerrainStripSampling::LevelOfDetail:
        return GroundLod;
    default:
        return FlatFill;
    }
}

} // namespace Quillmere
