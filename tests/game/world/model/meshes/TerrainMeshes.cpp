/*
 * Checks how models from the zone tables become meshes for the renderer: materials, visible sides,
 * cuts between faces in one plane, triangles, sprites and the colour of fog. Most tests build a
 * small model from Squares, Face and Model, convert it and look at keys, parts, vertices or areas.
 * Each square adds four corners, so the faces refer to the squares by 0 to 3, 4 to 7 and so on.
 * The last test runs the converter over the sample game's tables, to catch what the small models
 * leave out.
 */
#include "game/records/RemapResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/world/model/meshes/CoplanarCuts.hpp"
#include "game/world/model/meshes/PolygonTriangles.hpp"
#include "game/world/model/meshes/TblMeshConverter.hpp"
#include "game/world/model/meshes/TblSpriteConverter.hpp"
#include "game/world/model/rules/FogColor.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Bit 1 limits a face to one side: the same face without it gets twice the indices.
constexpr int Filled = PolygonFace::FilledFlag, OneSided = Filled | 1;

PolygonFace Face(int flags, int pen, std::vector<int> corners)
{
    PolygonFace face;
    face.Flags = static_cast<std::uint8_t>(flags);
    face.VgaColor = static_cast<std::uint8_t>(pen);
    face.VertexIndices = std::move(corners);
    return face;
}

// One static mesh in one level of detail, with a single pool of vertices that the faces' corners
// index.
ZoneTableEntry Model(std::vector<Position3DInt> vertices, std::vector<PolygonFace> faces)
{
    auto polygons = std::make_shared<PolygonMeshFace>();
    polygons->Faces = std::move(faces);
    MeshRecord mesh;
    mesh.RuntimeFlagsIndex = MeshRecord::Static;
    mesh.VertexPoolIndex = 0;
    mesh.MeshFaces = {polygons};
    ZoneTableEntry entry;
    entry.Dat.Lods.push_back({.Meshes = {mesh}, .VertexPools = {std::move(vertices)}});
    return entry;
}

/// Corners of a square on the ground, clockwise as one sees it from above.
std::vector<Position3DInt> Squares(std::initializer_list<std::array<int, 4>> squares)
{
    std::vector<Position3DInt> corners;
    for (const auto& [x, y, size, z] : squares) {
        for (const auto& [dx, dy] : {std::pair(0, 0), {0, size}, {size, size}, {size, 0}})
            corners.push_back({x + dx, y + dy, z});
    }
    return corners;
}

// Adds up a part's triangles, three indices at a time. Lengths are positive, so triangles that
// overlap or are turned over add to the sum instead of cancelling out.
double AreaOf(const TerrainMeshData& data, std::size_t part)
{
    const auto [first, count] = data.Shape->parts[part];
    double area = 0;
    for (std::uint32_t i = first; i < first + count; i += 3) {
        const auto at = [&](std::uint32_t corner) {
            return data.Shape->vertices[data.Shape->indices[i + corner]].place;
        };
        area += Length(Cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    return area;
}

TEST(TblMeshConverter, KeepsFlatColoursAndOneMaterialAKey)
{
    PolygonFace picture = Face(Filled | 1, 3, {4, 5, 6, 7});
    picture.TextureBitmap = "Z01SLOT0.BMX#1";
    // The last two faces must leave nothing behind: one names corner 99 of only twelve, the other
    // has flag 2 in place of 1. Either would raise the count of the first part, whose pen they
    // share.
    const auto entry = Model(Squares({{0, 0, 1000, 0}, {2000, 0, 1000, 0}, {4000, 0, 1000, 0}}),
                             {Face(OneSided, 100, {0, 1, 2}), picture, Face(Filled, 1, {8, 9, 10}),
                              Face(1, 100, {0, 1}), Face(OneSided, 100, {0, 1, 99}), Face(2 | Filled, 100, {0, 1, 2})});
    // Only pens 0 and 1 have a colour here, so pen 100 falls back to magenta.
    const std::vector<Rgba> palette(2, Rgba{0, 1, 0, 1});
    const auto data = TblMeshConverter::Convert(entry, {palette});
    ASSERT_EQ(data.Keys.size(), 3u);
    EXPECT_EQ(data.Keys[0], MaterialKey());
    EXPECT_EQ(data.Keys[1].TextureKey, "Z01SLOT0.BMX#1");
    EXPECT_EQ(data.Keys[2].Pen, TerrainPen::Road);
    EXPECT_EQ(data.Shape->vertices[0].color, (Pixel{255, 0, 255, 255})) << "the palette lacks pen 100";
    // The triangle before it took vertices 0 to 2, so vertex 3 is the picture's first corner.
    EXPECT_EQ(data.Shape->vertices[3].uv0, (Vec2{0, 1}));
    // The line shares pen 100 with the triangle and so its part: 3 indices for the one and 24 for
    // the other, 27 in all.
    EXPECT_EQ(data.Shape->parts[0].count, 3u + 4 * 6) << "a triangle and a line of two ribbons";
    EXPECT_EQ(data.Shape->parts[2].count, 6u) << "both sides";
}

TEST(TblMeshConverter, NightsLeaveTheFirstPensAsTheyAre)
{
    const struct {
        int pen;
        const char* picture;
        // Expected in the second texture coordinate's y; the change lies between pens 111 and 112.
        float glow;
    } cases[] = {{111, "", 1}, {112, "", 0}, {5, "", 0}, {5, "Z01SLOT0.BMX#5", 0}}; // 5 is bare earth, or a number
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} {}", c.pen, c.picture));
        PolygonFace face = Face(OneSided, c.pen, {0, 1, 2, 3});
        if (*c.picture)
            face.TextureBitmap = c.picture;
        const auto data = TblMeshConverter::Convert(Model(Squares({{0, 0, 1000, 0}}), {face}), {});
        EXPECT_EQ(data.Shape->vertices.front().uv1.y, c.glow);
    }
}

// A thousand units of a model make ten in the mesh, so the first square has an area of 100. A
// patch of 200 by 200 takes 4 of it and leaves 96; a square shifted by half its width leaves 50.
TEST(TblMeshConverter, CutsWhatALaterFaceCovers)
{
    const struct {
        const char* what;
        std::array<int, 4> later; // x, y, size, height
        int flags;
        bool isTurned;
        double left; // of the first square's hundred
    } cases[] = {
        {"a patch in the middle", {400, 400, 200, 0}, OneSided, false, 96},
        {"half beside it", {500, 0, 1000, 0}, OneSided, false, 50},
        {"a patch that lies higher", {400, 400, 200, 1}, OneSided, false, 100},
        {"a patch that looks down", {400, 400, 200, 0}, OneSided, true, 100},
        {"one that is seen from both sides", {400, 400, 200, 0}, Filled, true, 96},
        {"an outline", {400, 400, 200, 0}, OneSided & ~Filled, false, 100},
        {"all of it", {0, 0, 1000, 0}, OneSided, false, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The reversed order turns the later square's face downwards. That matters only while it
        // is one-sided: seen from both sides, it still covers the ground.
        const auto corners = c.isTurned ? std::vector<int>{7, 6, 5, 4} : std::vector<int>{4, 5, 6, 7};
        const auto entry =
            Model(Squares({{0, 0, 1000, 0}, c.later}), {Face(OneSided, 100, {0, 1, 2, 3}), Face(c.flags, 1, corners)});
        const auto data = TblMeshConverter::Convert(entry, {});
        // The two squares have different pens and so different parts. When the first is covered
        // completely its part is gone and the front key belongs to the later one, which must count
        // as 0.
        EXPECT_NEAR(data.Keys.front().Pen == TerrainPen::FlatFill ? AreaOf(data, 0) : 0, c.left, 1e-3);
    }
}

TEST(CoplanarCuts, CountWhatOverlaps)
{
    PolygonFace picture = Face(OneSided, 1, {0, 1, 2, 3}); // is never cut
    picture.TextureBitmap = "Z01SLOT0.BMX#1";
    const auto entry = Model(Squares({{0, 0, 1000, 0}, {500, 0, 1000, 0}, {5000, 0, 1000, 0}}),
                             {picture, Face(OneSided, 100, {0, 1, 2, 3}), Face(OneSided, 1, {4, 5, 6, 7}),
                              Face(OneSided, 1, {7, 6, 5, 4}), Face(OneSided, 1, {8, 9, 10, 11})});
    CoplanarCuts::Overlaps overlaps;
    CoplanarCuts::Cut(ModelFaces::Gather(entry.Dat), &overlaps);
    // The picture overlaps the two flat faces that look up, and these overlap each other, which
    // makes three pairs. Cutting the flat ones against each other removes the last pair; the
    // picture stays whole and keeps its two.
    EXPECT_EQ(overlaps.Before, 3) << "who looks down or lies apart is in nobody's way";
    EXPECT_EQ(overlaps.After, 2);
}

/// Each step pulls a face towards the eye: one that isn't needed hides what stands before a wall.
TEST(CoplanarCuts, LiftOnlyWhatCoversPictures)
{
    PolygonFace picture = Face(OneSided, 1, {0, 1, 2, 3});
    picture.TextureBitmap = "Z01SLOT0.BMX#1";
    PolygonFace above = picture, beside = picture;
    above.VertexIndices = {4, 5, 6, 7};
    beside.VertexIndices = {8, 9, 10, 11};
    const auto entry = Model(Squares({{0, 0, 1000, 0}, {500, 0, 1000, 0}, {5000, 0, 1000, 0}}),
                             {Face(OneSided, 1, {0, 1}), Face(OneSided, 1, {0, 1, 2, 3}), picture,
                              Face(OneSided, 1, {4, 5, 6, 7}), above, beside});
    std::vector<int> ranks;
    for (const auto& face : CoplanarCuts::Cut(ModelFaces::Gather(entry.Dat)))
        ranks.push_back(face.Rank);
    // The flat face over half of the first picture can't cut it and so moves up to 1, and so does
    // the second picture, which covers the same half. The picture that lies apart stays at 0.
    EXPECT_EQ(ranks, (std::vector{2, 0, 0, 1, 1, 0})) << "a line lies above all";
}

// The squares are 500 wide but only 10 apart, so each overlaps a great many others. All have one
// pen, and four vertices for each of the 5000 faces means that none may be cut or dropped.
TEST(TblMeshConverter, TakesThousandsOfFacesInOnePlane)
{
    std::vector<Position3DInt> vertices;
    std::vector<PolygonFace> faces;
    for (int i = 0; i < 5000; i++) {
        for (const auto& corner : Squares({{i % 70 * 10, i / 70 * 10, 500, 0}}))
            vertices.push_back(corner);
        faces.push_back(Face(OneSided, 100, {4 * i, 4 * i + 1, 4 * i + 2, 4 * i + 3}));
    }
    EXPECT_EQ(TblMeshConverter::Convert(Model(vertices, faces), {}).Shape->vertices.size(), 20000u);
}

TEST(PolygonTriangles, FollowDents)
{
    // An L: a square of 2 by 2 without one quarter, hence an area of 3. Six corners give four
    // triangles.
    const std::vector<Vec3> bent{{0, 0, 0}, {0, 0, 2}, {1, 0, 2}, {1, 0, 1}, {2, 0, 1}, {2, 0, 0}};
    const auto triangles = TrianglesOf(bent);
    EXPECT_EQ(triangles.size(), 4u);
    double area = 0;
    // The sign is kept while adding, so a triangle wound the wrong way would lower the sum.
    for (const auto& [a, b, c] : triangles)
        area += Cross(bent[b] - bent[a], bent[c] - bent[a]).y / 2;
    EXPECT_NEAR(std::abs(area), 3, 1e-6) << "each triangle has the polygon's own winding";
    // Even a polygon that crosses itself has to give two triangles fewer than it has corners, here
    // 5 - 2 = 3.
    EXPECT_EQ(TrianglesOf({{0, 0, 0}, {1, 0, 1}, {1, 0, 0}, {0, 0, 1}, {0.5f, 0, 2}}).size(), 3u)
        << "it crosses itself";
}

TEST(TblSpriteConverter, MeasuresOldPictures)
{
    ZoneTableEntry entry;
    entry.Dat.Extent = -1000;
    SpriteBMeshFace face;
    face.AnchorX = 10;
    face.AnchorY = 20;
    face.VertexIndex = 255;
    const auto board = TblSpriteConverter::BuildBillboard(entry.Dat, face, 100, 120);
    // Both sides shrink by the same factor, 100 to 20 and 120 to 24, so the picture keeps its
    // proportions. A negative extent still gives positive sizes.
    EXPECT_NEAR(board.Size.x, 20, 1e-4);
    EXPECT_NEAR(board.Size.y, 24, 1e-4);
    EXPECT_EQ(board.Quad->vertices[0].place, (Vec3{-0.5f, 0, 0})) << "it stands on the middle of its lower edge";
    // The quad itself is one unit wide and high, with its real size kept apart in Size. The bounds
    // are as deep as they are wide, so they hold it however it turns about its upright axis.
    EXPECT_EQ(board.Quad->bounds, (Box{{0, 0.5f, 0}, {0.5f, 0.5f, 0.5f}}));
    // A picture without width or height gives a size of zero instead of a division by zero.
    EXPECT_EQ(TblSpriteConverter::BuildBillboard(entry.Dat, face, 0, 0).Size, Vec3());
}

TEST(FogColor, IsWhatMostPensTurnInto)
{
    std::vector<Rgba> palette(16, Black);
    palette[15] = {1, 0, 0, 1};
    palette[14] = {0, 1, 0, 1};
    RemapResource fog;
    // Pens 0 to 199 turn into 15, the next fifty into 14 and the last six into 99, which the
    // palette of 16 doesn't have. Colour 15 wins by 200 to 50.
    for (int pen = 0; pen < 256; pen++)
        fog.Mappings[3][static_cast<std::uint8_t>(pen)] = pen < 200 ? 15 : pen < 250 ? 14 : 99;
    fog.Mappings[1][0] = 14;
    EXPECT_EQ(FogColorOf(&fog, palette), palette[15]);
    // Without a remap table there is a grey level of one half to fall back on.
    EXPECT_EQ(FogColorOf(nullptr, palette).r, 0.5f);
}

/// Every model of the made-up game: the renderer gets whole triangles and corners that exist.
TEST(TblMeshConverter, TurnsTheSampleIntoMeshes)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    int meshes = 0;
    for (const char* const name : {"Z01.TBL", "Z02.TBL"}) {
        const auto table = files->GetResource<ZoneTable>(name);
        for (const ZoneTableEntry& entry : table->Entries) {
            const auto data = TblMeshConverter::Convert(entry, {});
            EXPECT_EQ(data.Keys.size(), data.Shape->parts.size());
            // A model has materials exactly when the converter says beforehand that it has
            // polygons.
            EXPECT_EQ(!data.Keys.empty(), TblMeshConverter::HasPolygonGeometry(entry.Dat)) << entry.Name;
            for (const std::uint32_t index : data.Shape->indices)
                ASSERT_LT(index, data.Shape->vertices.size()) << entry.Name;
            meshes += !data.Keys.empty();
        }
    }
    // Guards against tables that come out empty, where the checks above would pass without looking
    // at anything.
    EXPECT_GT(meshes, 20);
}

} // namespace
