/*
 * Tests how a zone is built from its sources, in two parts. The first reads a small valley, makes
 * its shapes and then the tiles that use them, and lists what stands where as short texts. The
 * second builds single models and checks the finished geometry: which way the faces look, and how
 * high the ground of a slope is.
 */
#include "engine/base/Errors.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "sample/world/Model.hpp"
#include "sample/world/Shapes.hpp"
#include "sample/world/Tiles.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

Sources Read(std::string_view text)
{
    Sources sources;
    sources.Read(text, "test.txt");
    return sources;
}

constexpr std::string_view Valley = R"(shape 1/1 "end"
shape 1/2 "straight"
shape 1/3 "bend"
shape 1/4 "fork"
shape 1/5 "crossing"
shape 1/6 "long"
shape 1/7 "inn"
letters 1
  =B join end, straight, bend, fork, crossing, long
  B put inn faces east
)";

/// What stands on the only tile: its shape, its cell, and the quarters that it is turned.
std::vector<std::string> ThingsOf(std::string_view text)
{
    const Sources sources = Read(std::string(Valley) + std::string(text));
    // The shapes come first, because the items of a tile refer to them by their index in this
    // table.
    const ZoneTable shapes = ShapesOf(sources, 1);
    std::vector<std::string> things;
    const std::vector<WorldTile> tiles = TilesOf(sources, 1, shapes);
    // A cell is 1600 wide, so the middle of the first one is 0.5, and 0x4000 is a quarter of a
    // turn.
    for (const WorldItem& item : tiles.at(0).Items)
        things.push_back(fmt::format("{} {},{} {}", shapes.Entries[item.TypeId].Name, item.Position.X / 1600.0,
                                     item.Position.Y / 1600.0, item.Rotation.Z / 0x4000));
    return things;
}

TEST(SampleZones, RoadsFitTogether)
{
    // The first row of the map is the northernmost, row 39. Neighbours decide the shape: the
    // second = of that row has roads to the left and below, and the inn to its right, which joins
    // too, so it becomes a fork.
    EXPECT_EQ(ThingsOf(R"(tile 1/0,0
  | ==B
  |  =
  | ===
  |  =
)"),
              (std::vector<std::string>{"end 0.5,39.5 1", "fork 1.5,39.5 0", "inn 2.5,39.5 1", "straight 1.5,38.5 0",
                                        "end 0.5,37.5 1", "crossing 1.5,37.5 0", "end 2.5,37.5 3", "end 1.5,36.5 2"}));
    // Four cells in a row are one shape, where such a row may begin.
    EXPECT_EQ(ThingsOf("tile 1/0,0\n  |    ======\n"),
              (std::vector<std::string>{"end 3.5,39.5 1", "long 6,39.5 1", "end 8.5,39.5 3"}));
}

TEST(SampleZones, ThingsStandInTheMiddleOfTheirCells)
{
    // Cell 3,4 becomes 3.5,4.5, and west is three quarters of a turn, where the inns above face
    // east with one.
    EXPECT_EQ(ThingsOf("tile 1/0,0\nthing 1/0,0:3,4 \"an inn\"\n  shape inn\n  faces west\n"),
              std::vector<std::string>{"inn 3.5,4.5 3"});
}

TEST(SampleZones, MistakesNameTheirLine)
{
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"tile 1/0,0\n  | =?\n", "test.txt:12: what is '?'?"},
        {"tile 1/0,0\n  | =========================================\n",
         "test.txt:12: a tile has 40 rows of as many cells"},
        {"thing 1/0,0:1,1\n  shape inn\n", "test.txt:11: the zone has no tile for it"},
        {"tile 1/0,0\nthing 1/0,0:1,1\n  shape in\n", "test.txt:13: there is no shape \"in\""},
        {"tile 1/0,0\nthing 1/0,0:1,1\n  shape inn\n  faces up\n", "test.txt:14: \"up\" is no side such as south"},
        {"shape 1/200\n", "test.txt:11: \"1/200\" is no number of a shape such as 1/14"},
        {"shape 1/8\n  kind Hose\n", "test.txt:12: there is no kind \"Hose\""},
        {"shape 1/8\n  box 0 0 0 1 1 1 Earth 5\n", "test.txt:12: \"5\" is too much"},
        {"shape 1/8\n  box 0 0 0 1 1 1 marble\n", "test.txt:12: there is no picture \"marble\""},
        {"shape 1/8\n  use chimney 0 0\n", "test.txt:12: there is no part \"chimney\""},
        {"pictures Z01SLOT1\n  windows\n", "test.txt:11: 1 names for 16 pictures"},
    };
    for (const auto& c : cases) {
        try {
            ThingsOf(c.text);
            ADD_FAILURE() << "no error, but: " << c.error;
        } catch (const Errors::InvalidData& error) {
            // Compares the characters; EXPECT_EQ would compare two pointers.
            EXPECT_STREQ(error.what(), c.error);
        }
    }
}

TEST(SampleModel, FacesLookOutwards)
{
    constexpr Skin skin{.ramp = Pens::Earth};
    // Each body lies around the origin, which the test for "outwards" below relies on. The second
    // beam stands upright, so its own direction gives no hint of a side.
    const std::function<void(Model&)> builders[] = {
        [&](Model& model) { model.Box({-10, -20, -30}, {10, 20, 30}, skin); },
        [&](Model& model) { model.Beam({-40, 8, -4}, {40, -8, 4}, 12, skin); },
        [&](Model& model) { model.Beam({0, 0, -40}, {0, 0, 40}, 12, skin); },
        [&](Model& model) { model.Log({-40, 8, -4}, {40, -8, 4}, 14, 10, skin); },
    };
    for (const auto& build : builders) {
        Model model;
        build(model);
        const ZoneTableEntry entry = model.Finish();
        const auto& pool = entry.Dat.Lods[0].VertexPools.at(0);
        const auto& faces = dynamic_cast<const PolygonMeshFace&>(*entry.Dat.Lods[0].Meshes.at(0).MeshFaces.at(0)).Faces;
        // Without enough faces the loop below would prove little or nothing.
        EXPECT_GE(faces.size(), 5u);
        for (const PolygonFace& face : faces) {
            const auto corner = [&](std::size_t i) {
                const Position3DInt& p = pool.at(static_cast<std::size_t>(face.VertexIndices[i]));
                return Vec3{static_cast<float>(p.X), static_cast<float>(p.Y), static_cast<float>(p.Z)};
            };
            // The second edge comes first in the product, which makes the normal of a clockwise
            // face point to the viewer.
            const Vec3 normal = Cross(corner(2) - corner(0), corner(1) - corner(0)); // they go round clockwise
            // The sum of two opposite corners points from the origin to the middle of the face, at
            // twice the distance. On the top of the box it has z = 60, so a normal pointing up
            // gives a positive product.
            EXPECT_GT(Dot(normal, corner(0) + corner(2)), 0);
        }
    }
}

TEST(SampleModel, SlopesMeetTheLevelsAtTheirEnds)
{
    Model model;
    // A point x,y of the slope comes to 400 - y,x. Its low edge at y = -1600 is thus at x = 2000,
    // its high edge at -1200, and its sides are at y = -800 and 800.
    model.spot = {.place = {400, 0, 0}, .degrees = 90};
    model.Cover(std::array<Vec3, 4>{{{-800, -1600, 0}, {800, -1600, 0}, {800, 1600, 760}, {-800, 1600, 760}}});
    const ZoneTableEntry entry = model.Finish();
    const auto heightAt = [&](int x, int y) { // turned, the slope rises to the left
        const GidRegion* const region = ProximityMath::RegionAt(entry, 0, x, y);
        // Regions are measured in units of 4, so the position is divided on the way in and the
        // height multiplied on the way out; -1 means that no region is there.
        return region ? ProximityMath::RegionHeight(*region, x >> 2, y >> 2) << 2 : -1;
    };
    // Leaves room for what the division by 4 rounds off, and for the points lying 4 inside the
    // edges.
    constexpr int fineEnough = 12;
    EXPECT_NEAR(heightAt(1996, 0), 0, fineEnough);
    EXPECT_NEAR(heightAt(400, 600), 380, fineEnough);
    EXPECT_NEAR(heightAt(-1196, 0), 760, fineEnough);
    // 20 beyond the low edge and, in the next line, 20 beyond a side: the ground must end there.
    EXPECT_EQ(heightAt(2020, 0), -1);
    EXPECT_EQ(heightAt(0, 820), -1);
}

} // namespace
