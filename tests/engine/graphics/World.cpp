/*
 * Draws small scenes with the real renderer and judges them by the pixels read back. Most tests
 * build a World, fill it with quads through Add, set its lens and call Draw, which hands the lens
 * to the camera, draws into the target and returns the picture. Pixels are stored row by row from
 * the bottom, so a pixel is found at y * width + x. Values in Globals reach all shaders, while
 * values set on a Material reach only what is drawn with it. The last test goes through whole
 * frames instead and checks when the renderer draws again and when it keeps what it has.
 */
#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/Sun.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/graphics/gpu/Gpu.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
// Black8 equals the background that World gives its camera, so it stands for places where nothing
// was drawn. White8 is the colour that Upright uses when none is given.
constexpr Pixel Red{200, 30, 20, 255};
constexpr Pixel Green{40, 120, 30, 255};
constexpr Pixel Blue{20, 60, 180, 255};
constexpr Pixel Yellow{220, 200, 60, 255};
constexpr Pixel Grey{120, 120, 120, 255};
constexpr Pixel White8{255, 255, 255, 255};
constexpr Pixel Black8{0, 0, 0, 255};

// Corners must go lower left, upper left, upper right, lower right, because the texture
// coordinates are dealt out in that order. The rank travels in uv1.x of each vertex; uv1.y stays 0
// and is free for a test to fill.
std::shared_ptr<Mesh> Quad(std::array<Vec3, 4> corners, Pixel color, float rank = 0)
{
    auto mesh = std::make_shared<Mesh>();
    const std::array<Vec2, 4> uv{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    for (std::size_t i = 0; i < 4; i++)
        mesh->vertices.push_back(
            {.place = corners[i], .color = color, .uv0 = uv[i], .uv1 = {rank, 0}, .mapColor = color});
    // Both triangles share the diagonal from corner 0 to corner 2, and the single part covers all
    // six indices.
    mesh->indices = {0, 1, 2, 0, 2, 3};
    mesh->parts = {{0, 6}};
    // Has to come after the vertices are filled in, since the bounds are taken from them.
    mesh->MeasureBounds();
    return mesh;
}

/// Stands in the plane of the picture, from its lower left corner clockwise.
std::shared_ptr<Mesh> Upright(float left, float bottom, float right, float top, Pixel color = {255, 255, 255, 255})
{
    return Quad({{{left, bottom, 0}, {left, top, 0}, {right, top, 0}, {right, bottom, 0}}}, color);
}

/// Lies on the ground, seen from above.
std::shared_ptr<Mesh> Flat(const Rect& r, Pixel color, float rank = 0)
{
    // The y and height of the Rect run along z here, so Bottom() is the edge farther from a camera
    // that looks along z.
    return Quad({{{r.x, 0, r.y}, {r.x, 0, r.Bottom()}, {r.Right(), 0, r.Bottom()}, {r.Right(), 0, r.y}}}, color, rank);
}

// Makes a new Material at each call, so a value set on one thing does not reach another. Things
// that should share a material must be given the same pointer.
std::shared_ptr<Material> Colored(const char* shader, float paintOrder = 0)
{
    auto material = std::make_shared<Material>(FindShader(shader));
    material->Set(Name("_PaintOrder"), paintOrder);
    return material;
}

/// A scene with a camera, and a picture of what it sees.
struct World {
    World(int width, int height) : renderer(width, height), target("view", width, height, Target::For::World)
    {
        // The casts keep the fraction: 80 by 400 is 0.2, where whole numbers would give 0.
        lens.aspect = static_cast<float>(width) / static_cast<float>(height);
        camera.background = {0, 0, 0, 1};
    }

    // The returned reference lets a test change the thing between two drawings, and its Object()
    // leads to the scene object for place, scale, layer or switching off. The mesh may be shared
    // by many things.
    MeshRenderer& Add(std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material, int layer = 0,
                      Vec3 place = {})
    {
        SceneObject& object = scene.Create("thing");
        object.SetPosition(place);
        auto& shown = object.Add<MeshRenderer>();
        shown.mesh = std::move(mesh);
        shown.materials = {std::move(material)};
        shown.paintLayer = layer;
        return shown;
    }

    Image Draw()
    {
        // Handed over at each drawing, so changes to lens count from the next Draw on. A lens set
        // straight on the camera would be overwritten here.
        camera.SetLens(lens);
        renderer.DrawView(camera, &target);
        return target.Read();
    }

    // Members are built in this order: the scene must exist before the camera at the end, which is
    // created in it and is only a reference to what the scene holds.
    Scene scene{FrameLoop::Current()};
    Renderer renderer;
    Target target;
    Camera lens;
    WorldCamera& camera = scene.Create("camera").Add<WorldCamera>();
};
} // namespace

TEST(World, AColourSurvivesWorldReadBackAndInterface)
{
    World world(32, 16);
    std::vector<Pixel> colors;
    // The casts wrap at 256, so the 512 pixels cover all values of red and green. For i = 300 the
    // pixel is 44, 211, 92.
    for (int i = 0; i < 512; i++)
        colors.push_back(
            {static_cast<std::uint8_t>(i), static_cast<std::uint8_t>(255 - i), static_cast<std::uint8_t>(i * 37), 255});
    // A view 1 high with an aspect of 32 / 16 = 2 is 2 wide, exactly the size of the quad below.
    // Each pixel of the texture thus falls on one pixel of the target, and the colours can be
    // compared without tolerance.
    world.lens.orthographicHeight = 1;
    world.lens.position = {0, 0, -1};
    const auto material = Colored("Quillmere/ClassicTexturedPolygon");
    material->Set(Name("_MainTex"), std::make_shared<Texture>("colours", Image{32, 16, colors}));
    world.Add(Upright(-1, -0.5f, 1, 0.5f), material);
    EXPECT_EQ(world.Draw().pixels, colors);

    // Draws the world's target on the screen, 16 high and as wide as asked, and reads the screen
    // back. What reaches beyond the screen's 32 columns is cut off.
    const auto shown = [&](float width) {
        const FlatVertex corners[] = {{{0, 0}, {0, 0}, {255, 255, 255, 255}},
                                      {{width, 0}, {1, 0}, {255, 255, 255, 255}},
                                      {{width, 16}, {1, 1}, {255, 255, 255, 255}},
                                      {{0, 16}, {0, 1}, {255, 255, 255, 255}}};
        const std::uint32_t indices[] = {0, 1, 2, 0, 2, 3};
        const FlatBatch batches[] = {{.texture = &world.target, .count = 6},
                                     {.texture = &world.target, .first = 6}}; // without triangles
        world.renderer.BeginFrame();
        world.renderer.DrawFlat(corners, indices, batches);
        return world.renderer.ReadScreen().pixels;
    };
    EXPECT_EQ(shown(32), colors);
    // At width 48 the middle of screen pixel 1 lies at 1.5 * 32 / 48 = 1, just between the first
    // two pixels of the target. Their blues are 0 and 37, so about 18 is expected.
    const int both = (colors[0].b + colors[1].b) / 2;
    EXPECT_NEAR(shown(48)[1].b, both, 1) << "at another size, two pixels share one of the screen's";
}

TEST(World, WhatLiesInOnePlaneShowsInItsOrder)
{
    // The last three fields are what decides between patches in one plane: first the layer, then
    // the order of the material, then the rank in the mesh.
    struct Patch {
        Rect place;
        Pixel color;
        int layer;
        float order, rank;
    };
    // Sorted by layer, order and rank, so the expected colour of a point is that of the last patch
    // that contains it. Keep that sorting when adding one.
    const std::vector<Patch> patches = {
        // each covers those before it
        {{-1000, -1000, 2000, 2000}, Green, 0, 0, 0}, {{-8, -1000, 16, 2000}, Red, 0, 3, 0},
        {{-1000, 30, 2000, 12}, Blue, 0, 4, 0},       {{-20, 34, 40, 4}, Yellow, 1, 0, 0},
        {{-12, 20, 24, 60}, Grey, 3, 0, 0},           {{-6, 25, 12, 40}, White8, 3, 0, 1},
    };
    // The same plane is seen from close by and from far above, since equal depths may come out
    // differently at each distance and angle. The camera tilts further down as it rises, from
    // about 15 degrees at 2 to about 57 at 250.
    for (const float height : {2.f, 5.f, 11.f, 30.f, 90.f, 250.f}) {
        SCOPED_TRACE(height);
        World world(160, 120);
        for (const Patch& p : patches)
            world.Add(Flat(p.place, p.color, p.rank), Colored("Quillmere/ClassicPolygon", p.order), p.layer);
        world.Add(Upright(-2, 0, 2, 5, Black8), Colored("Quillmere/ClassicPolygon"), 4,
                  {0, 0, 15}); // stands on the road
        world.lens.position = {3, height, -20};
        world.lens.rotation = Quaternion::FromDegrees({15 + height / 6, -4, 0});
        const Image image = world.Draw();

        // Works out the expected colour without the renderer, by following the ray through a point
        // of the picture. Coordinates are in pixels and may lie between them.
        const auto colorAt = [&](float x, float y) {
            const Ray ray = world.lens.ThroughView({x / 160, y / 120});
            // The ray meets the plane z = 15 after (15 - from.z) / along.z steps. With the eye at
            // z = -20 that is 35 / along.z.
            const Vec3 standing = ray.from + ray.along * ((15 - ray.from.z) / ray.along.z);
            if (std::abs(standing.x) <= 2 && standing.y >= 0 && standing.y <= 5)
                return Black8;
            // Same reckoning for the plane y = 0. For a ray that is level or rises the result
            // means nothing, which is why the loop below first asks for along.y < 0.
            const Vec3 ground = ray.from - ray.along * (ray.from.y / ray.along.y);
            Pixel color = Black8;
            for (const Patch& p : patches) {
                if (ray.along.y < 0 && p.place.Contains({ground.x, ground.z}))
                    color = p.color;
            }
            return color;
        };
        int wrong = 0;
        int looked = 0;
        for (int y = 0; y < 120; y++) {
            for (int x = 0; x < 160; x++) {
                const auto left = static_cast<float>(x);
                const auto low = static_cast<float>(y);
                const Pixel expected = colorAt(left + 0.5f, low + 0.5f);
                // A pixel whose corners and middle differ in colour lies on a border, where
                // rounding may give it to either side. Such pixels are left out of the comparison.
                const bool isEdge = colorAt(left, low) != expected || colorAt(left + 1, low) != expected ||
                                    colorAt(left, low + 1) != expected || colorAt(left + 1, low + 1) != expected;
                looked += !isEdge;
                wrong += !isEdge && image.pixels[y * 160 + x] != expected;
            }
        }
        EXPECT_EQ(wrong, 0);
        // Of 19200 pixels most must really have been compared, or zero wrong ones would prove
        // little.
        EXPECT_GT(looked, 15000);
    }
}

TEST(World, FarGroundMeetsTheSky)
{
    const Rgba sky{0.45f, 0.65f, 0.9f, 1};
    // The w of each value is the share of its colour, so a w of 0 changes nothing.
    const struct {
        const char* what;
        Vec4 tint, darken, flash;
    } cases[] = {
        {"by day", {}, {}, {}},
        {"at night, with a lamp", {0.86f, 0.7f, 0.29f, 0.42f}, {0, 0, 0, 0.76f}, {}},
        {"in a flash", {}, {0, 0, 0, 0.5f}, {1, 0.9f, 0.4f, 0.8f}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        World world(16, 16);
        Globals::Set(Name("_Fog"), {100, 200, 0, 0});
        Globals::Set(Name("_FogColor"), {sky.r, sky.g, sky.b, 1});
        Globals::Set(Name("_OrvLightTint"), c.tint);
        Globals::Set(Name("_OrvLightDarken"), c.darken);
        Globals::Set(Name("_OrvFlash"), c.flash);
        // Moves a colour towards another by that colour's w and keeps it opaque.
        const auto blended = [](Rgba from, const Vec4& to) {
            return Rgba{std::lerp(from.r, to.x, to.w), std::lerp(from.g, to.y, to.w), std::lerp(from.b, to.z, to.w), 1};
        };
        // The order matters: tint, then darkness, then flash. In the last case red goes from 0.45
        // to 0.225 in the dark and then to 0.845 in the flash; with the last two swapped it would
        // end at 0.445.
        world.camera.background = blended(blended(blended(sky, c.tint), c.darken), c.flash);
        world.Add(Flat({-1000, 250, 2000, 1000}, Red), Colored("Quillmere/ClassicPolygon"));
        world.lens.position = {0, 10, 0};
        const Image image = world.Draw();
        EXPECT_EQ(image.pixels.front(), image.pixels.back()); // land below, sky above
        // Two black pixels would be equal as well, so this makes sure that there is a colour to
        // compare.
        EXPECT_NE(image.pixels.front(), Black8);
    }
}

TEST(World, ManyThingsOfFewKindsTakeFewCalls)
{
    World world(32, 32);
    std::vector<std::shared_ptr<Mesh>> meshes;
    std::vector<std::shared_ptr<Material>> materials;
    // Each mesh has a material of its own, which makes 130 different pairs and no more, as both
    // are picked by the same i % 130 below.
    for (int i = 0; i < 130; i++) {
        meshes.push_back(Upright(-1, 0, 1, 2));
        materials.push_back(Colored("Quillmere/ClassicSprite"));
    }
    // Rows of 50 from x = -25 to 24, the row number coming from whole division: i = 0 stands at z
    // = 60, i = 2699 at z = 113.
    for (int i = 0; i < 2700; i++)
        world.Add(meshes[i % 130], materials[i % 130], 4,
                  {static_cast<float>(i % 50) - 25, 0, static_cast<float>(i / 50) + 60});
    world.Add(meshes[0], materials[0], 4, {0, 0, -60}); // behind
    // Starts a fresh count, and the second BeginFrame closes it, so LastFrame tells of the one
    // Draw between them.
    world.renderer.BeginFrame();
    world.Draw();
    world.renderer.BeginFrame();
    // The thing behind the camera would make it 2701 if it were counted.
    EXPECT_EQ(world.renderer.LastFrame().things, 2700);
    // One call for each pair of mesh and material, each pair standing for 20 or 21 things.
    EXPECT_EQ(world.renderer.LastFrame().draws, 130);
}

TEST(World, SpritesFlashAndLeaveOutPixelsButNeverBlend)
{
    World world(64, 64);
    // The quad is as high as the view and the view is square, so it covers all 64 * 64 = 4096
    // pixels.
    world.lens.orthographicHeight = 2;
    world.lens.position = {0, 0, -40};
    auto& sprite = world.Add(Upright(-1, -1, 1, 1), Colored("Quillmere/ClassicSprite"));
    // Draws anew at each call, so it sees what was changed just before.
    const auto count = [&](Pixel color) { return std::ranges::count(world.Draw().pixels, color); };
    EXPECT_EQ(count(White8), 4096);
    sprite.flash = {1, 0, 0, 0.5f};
    // Halfway from white to red leaves green and blue at 127.5, stored as 127.
    EXPECT_EQ(count({255, 127, 127, 255}), 4096);
    sprite.flash = {};
    sprite.seeThrough = 0.5f;
    // Half of the pixels are left out and the rest keep their full colour. Blending would give
    // 4096 grey ones and neither white nor black.
    EXPECT_EQ(count(White8), 2048);
    EXPECT_EQ(count(Black8), 2048);

    sprite.seeThrough = 1;
    Globals::Set(Name("_OrvSpriteNearHide"), {30, 0, 0, 0});
    Globals::Set(Name("_OrvSpriteNearShow"), {50, 0, 0, 0});
    // The eye is 40 away, halfway between hiding at 30 and showing at 50, so again half of the
    // pixels remain. At 29, below, all of them are gone.
    EXPECT_EQ(count(White8), 2048);
    world.lens.position.z = -29;
    EXPECT_EQ(count(White8), 0);
}

TEST(World, ALineIsOneOldPixelWideNearAndFar)
{
    for (const float distance : {2.f, 90.f}) {
        SCOPED_TRACE(distance);
        World world(80, 400);
        auto& line = world.scene.Create("line").Add<LineRenderer>();
        // Long enough to cross the column that is looked at from both distances.
        line.points = {{-500, 0, distance}, {500, 0, distance}};
        line.inPixels = true;
        line.color = {1, 0, 0, 1};
        line.material = Colored("Engine/Sprite");
        const Image image = world.Draw();
        int rows = 0;
        for (int y = 0; y < 400; y++)
            rows += image.pixels[y * 80 + 40] == Pixel{255, 0, 0, 255};
        // The old picture is 200 rows high, so one of its pixels is 400 / 200 = 2 rows here,
        // whatever the distance.
        EXPECT_EQ(rows, 2);
    }
}

TEST(World, AHalfClearLineIsEvenAtItsEndsAndCornersAndNoneIsTooThin)
{
    // The first line is a square that ends where it began. The second has the same point twice in
    // its middle, a piece without length and so without a direction.
    for (const auto& points : {std::vector<Vec3>{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}, {-1, -1, 0}},
                               std::vector<Vec3>{{-1, 0, 0}, {0, 0, 0}, {0, 0, 0}, {1, 0, 0}}}) {
        World world(24, 24);
        // 24 pixels for a height of 3 make 8 pixels to the unit, so a width of 0.5 is 4 pixels.
        world.lens.orthographicHeight = 3;
        world.lens.position.z = -5;
        auto& line = world.scene.Create("line").Add<LineRenderer>();
        line.points = points;
        line.material = Colored("Engine/Sprite");
        line.width = 0.5f;
        line.color = {1, 1, 1, 0.5f};
        const Image image = world.Draw();
        const auto drawn = std::ranges::count_if(image.pixels, [](Pixel p) { return p.r > 0; });
        // The square reaches a quarter beyond its points on both sides: 2.5 units or 20 pixels
        // outside, 1.5 units or 12 pixels inside, with all four corners filled. The straight line
        // is 2 units or 16 pixels long, so its ends add nothing.
        EXPECT_EQ(drawn, points.size() == 5 ? 20 * 20 - 12 * 12 : 16 * 4);
        // Half of white light over black is stored as about 188. Where two pieces overlap it would
        // be three quarters, about 225, so this finds corners that are painted twice.
        EXPECT_LT(std::ranges::max(image.pixels, {}, &Pixel::r).r, 200);
    }

    World world(32, 20); // a tenth of the old height
    auto& line = world.scene.Create("line").Add<LineRenderer>();
    line.material = Colored("Engine/Sprite");
    line.points = {{1, -3, -50}, {1, -3, 100}}; // begins behind the eye
    line.inPixels = true;
    const Image image = world.Draw();
    // Looks only at rows below the middle of the picture, as the line lies beneath the eye. One
    // old pixel is a tenth of a pixel here. A row passes with at most two lit pixels, so a line
    // that is torn wide by its point behind the eye fails.
    for (std::size_t y = 0; y < 9; y++) {
        const auto row = std::span(image.pixels).subspan(y * 32, 32);
        EXPECT_NEAR(std::ranges::count_if(row, [](Pixel p) { return p.r > 0; }), 1, 1) << y;
    }
}

TEST(World, MarksOnTheGroundCoverEachOtherByTheirLayer)
{
    World world(64, 64);
    // From 20 up and 45 degrees down, the middle of the picture shows the ground at z = 20, where
    // both marks lie: red reaches from 10 to 22, green from 18 to 38.
    world.lens.position = {0, 20, 0};
    world.lens.rotation = Quaternion::FromDegrees({45, 0, 0});
    world.Add(Flat({-5, 10, 10, 12}, Red), Colored("Quillmere/LitMark"), 1);
    world.Add(Flat({-5, 18, 10, 20}, Green), Colored("Quillmere/LitMark"), 2); // its middle is farther away
    // The middles are at z = 16 and 28, about 26 and 34 from the eye. Painting the far one first
    // would leave red on top, so the layer has to count before the distance.
    EXPECT_EQ(world.Draw().pixels[32 * 64 + 32], Green);
}

TEST(World, SmoothPicturesKeepTheirColourAtTheirEdges)
{
    const Rgba grey{100 / 255.f, 100 / 255.f, 100 / 255.f, 1};
    // Each case puts another kind of pixel next to opaque grey. A plain mean of grey 100 and clear
    // black would be 50 and leave a dark rim, with clear white a light one; colours must be
    // weighed by alpha.
    const struct {
        const char* what;
        Pixel beside; // half of the picture
        bool isPremultiplied = false;
    } cases[] = {
        {"clear black", {0, 0, 0, 0}},
        {"clear white", {255, 255, 255, 0}},
        {"half clear", {100, 100, 100, 128}},
        {"half clear, multiplied", {50, 50, 50, 128}, true},
    };
    for (const char* shader : {"Engine/Sprite", "Quillmere/ClassicSprite"}) {
        for (const auto& c : cases) {
            SCOPED_TRACE(fmt::format("{}, {}", shader, c.what));
            Image image{32, 32, {}};
            // Builds each row from 15 grey pixels and 17 of the other kind.
            for (int i = 0; i < 1024; i++)
                image.pixels.push_back(i % 32 < 15 ? Pixel{100, 100, 100, 255} : c.beside);
            const auto texture = std::make_shared<Texture>(
                "half", image, TextureKind{.filter = Filter::Mipmaps, .isPremultiplied = c.isPremultiplied});
            const auto material = Colored(shader);
            material->Set(Name("_MainTex"), texture);
            World world(64, 64);
            world.camera.background = grey; // so nothing should be seen at all
            world.lens.orthographicHeight = 2;
            world.lens.position.z = -5;
            world.Add(Upright(-1, -1, 1, 1), material);
            // Draws twice, with an Edit between that writes no pixel, so the texture must also
            // look right after it has been renewed.
            for (int edits = 0; edits < 2; edits++) {
                const Image drawn = world.Draw();
                const auto [darkest, lightest] = std::ranges::minmax(drawn.pixels, {}, &Pixel::r);
                EXPECT_GE(darkest.r, 98);
                EXPECT_LE(lightest.r, 102);
                texture->Edit(Rect{0, 0, 1, 1});
            }
        }
    }
}

TEST(World, ATextureIsRightInTheWorldAndInTheInterface)
{
    const auto texture = std::make_shared<Texture>("dot", Image{1, 1, {Pixel{100, 100, 100, 255}}});
    const auto material = Colored("Engine/Sprite");
    material->Set(Name("_MainTex"), texture);
    World world(4, 4);
    world.Add(Upright(-9, -9, 9, 9), material, 0, {0, 0, 5});
    // Without Target::For::World, unlike the target of the World, so both kinds are tried with one
    // texture.
    const auto flat = std::make_shared<Target>("flat", 1, 1);
    // Gives red as the world shows it and as the canvas does. Pixel 5 of the 4 by 4 picture is in
    // the second row and column, away from the border.
    const auto seen = [&] {
        Canvas(*flat).Draw(texture, Rect{0, 0, 1, 1});
        return std::pair(int{world.Draw().pixels[5].r}, int{flat->Read().pixels[0].r});
    };
    EXPECT_EQ(seen(), std::pair(100, 100));
    // Both must notice the change, though each has already drawn the texture as it was.
    texture->Edit()[0] = {200, 200, 200, 255};
    EXPECT_EQ(seen(), std::pair(200, 200));

    Target view("a view through a canvas", 4, 4);
    // A shared pointer that owns nothing: world.target is a member and must not be deleted when
    // the last copy goes. It has to outlive the pointer and the canvas's use of it.
    Canvas(view).Draw(std::shared_ptr<Texture>(std::shared_ptr<void>(), &world.target), Rect{0, 0, 4, 4});
    EXPECT_EQ(view.Read().pixels[5].r, 200);
}

TEST(World, CamerasDrawInTheOrderInWhichTheyWereSwitchedOn)
{
    Scene scene(FrameLoop::Current());
    Renderer renderer(4, 1);
    const auto target = std::make_shared<Target>("view", 1, 1, Target::For::World);
    std::vector<SceneObject*> objects;
    // All three cameras fill the same single pixel with their background, so its colour tells
    // which one drew last.
    for (const Rgba color : {Rgba{1, 0, 0, 1}, Rgba{0, 1, 0, 1}, Rgba{0, 0, 1, 1}}) {
        objects.push_back(&scene.Create("camera"));
        auto& camera = objects.back()->Add<WorldCamera>();
        camera.target = target;
        camera.background = color;
    }
    // The first camera is out, and of the other two the blue one was switched on later.
    objects[0]->SetActive(false);
    renderer.DrawViews(scene);
    EXPECT_EQ(target->Read().pixels[0], (Pixel{0, 0, 255, 255}));
}

TEST(World, OnlyWhatIsAwakeAndWantedIsSeen)
{
    World world(16, 16);
    auto& thing = world.Add(Upright(-10, -10, 10, 10), Colored("Quillmere/ClassicPolygon"), 0, {0, 0, 5});
    // The quad is white and larger than the view, so one pixel is enough to tell.
    const auto isSeen = [&] { return world.Draw().pixels[0] == White8; };
    EXPECT_TRUE(isSeen());
    thing.shown = false;
    EXPECT_FALSE(isSeen());
    thing.shown = true;
    thing.Object().SetActive(false);
    EXPECT_FALSE(isSeen());
    thing.Object().SetActive(true);
    thing.Object().layer = 3;
    // One bit for each layer: first all but layer 3, then layer 3 alone. The thing is switched on
    // again before this, so only the mask can hide it.
    world.camera.sees = ~(1U << 3);
    EXPECT_FALSE(isSeen());
    world.camera.sees = 1U << 3;
    EXPECT_TRUE(isSeen());
    thing.materials = {std::make_shared<Material>(FindShader("Quillmere/HiddenFrame"))};
    EXPECT_FALSE(isSeen());
}

TEST(World, MarksAndSparksJoinTheGroundInLight)
{
    const Pixel half{255, 0, 0, 128};
    const struct {
        const char* what;
        const char* shader;
        Pixel color;
        std::vector<std::pair<const char*, float>> values;
        // The expected values are worked out in light, not in stored numbers. Half of both for red
        // is 0.502 * 1 + 0.498 * 0.216 = 0.61, stored as 205; added it is 0.216 + 0.502 = 0.718,
        // stored as 220.
        Pixel expected;
    } cases[] = {
        // the light of 128 is 0.216, of 255 it is 1
        {"the ground's light twice", "Quillmere/GroundLighten", White8, {}, {176, 176, 176, 255}},
        {"the ground's light once", "Quillmere/GroundLighten", {128, 128, 128, 255}, {}, {128, 128, 128, 255}},
        {"half of both", "Engine/Sprite", half, {}, {205, 92, 92, 255}},
        {"added", "Quillmere/SpellGlow", half, {}, {220, 128, 128, 255}},
        {"laid over", "Quillmere/SpellGlow", half, {{"_DstBlend", 10.f}}, {205, 92, 92, 255}},
        {"a mark by itself", "Quillmere/LitMark", {200, 100, 50, 255}, {}, {200, 100, 50, 255}},
        {"a mark in the dark", "Quillmere/LitMark", {200, 100, 50, 255}, {{"_LightFollow", 1.f}}, {100, 50, 25, 255}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        World world(4, 4);
        // Set in all cases, but only the one with _LightFollow at 1 is expected to darken. It
        // halves the stored numbers, 200 to 100, not the light.
        Globals::Set(Name("_OrvLightDarken"), {0, 0, 0, 0.5f});
        const auto ground = Colored("Engine/Unlit");
        ground->Set(Name("_BaseColor"), Vec4{128 / 255.f, 128 / 255.f, 128 / 255.f, 1});
        world.Add(Upright(-9, -9, 9, 9), ground, 0, {0, 0, 5});
        const auto material = Colored(c.shader);
        for (const auto& [name, value] : c.values)
            material->Set(Name(name), value);
        // One unit nearer than the ground, so depth does not hide it.
        world.Add(Upright(-9, -9, 9, 9, c.color), material, 0, {0, 0, 4});
        const Pixel pixel = world.Draw().pixels[5];
        // One step of tolerance for rounding on the way to light and back.
        EXPECT_NEAR(pixel.r, c.expected.r, 1);
        EXPECT_NEAR(pixel.g, c.expected.g, 1);
        EXPECT_NEAR(pixel.b, c.expected.b, 1);
        EXPECT_EQ(pixel.a, 255);
    }
}

TEST(World, ALampWanesAndALitWindowShines)
{
    // Gives the green of a grey wall at a distance, drawn in a fresh World each time so that calls
    // do not affect each other.
    const auto brightness = [](float distance, float glow, Vec4 lamp) {
        World world(4, 4);
        Globals::Set(Name("_Ambient"), {1, 1, 1, 1});
        // Without a lamp the dark comes from here; with one it is left at 0, since the lamp brings
        // its own.
        Globals::Set(Name("_OrvLightDarken"), {0, 0, 0, lamp.x > 0 ? 0 : 0.75f});
        Globals::Set(Name("_OrvLamp"), lamp);
        const auto mesh = Upright(-900, -900, 900, 900, Grey);
        // Done before the first drawing, so the mesh need not be told that it changed.
        for (MeshVertex& vertex : mesh->vertices)
            vertex.uv1.y = glow;
        world.Add(mesh, Colored("Quillmere/EnhancedPolygon"), 0, {0, 0, distance});
        return world.Draw().pixels[5].g;
    };
    constexpr Vec4 torch{20, 0.75f, 0, 0};
    const int unlit = brightness(20, 0, {});
    EXPECT_EQ(brightness(20, 1, {}), Grey.g);
    // A glowing wall keeps its colour in the dark, whether or not a lamp is near.
    EXPECT_NEAR(brightness(900, 1, torch), Grey.g, 1);
    EXPECT_GT(brightness(2, 0, torch), brightness(20, 0, torch) + 20);
    EXPECT_GT(brightness(20, 0, torch), unlit + 20);
    // Far out of the lamp's reach the wall is as dark as without it, which ties the 0.75 in torch
    // to the 0.75 set when there is no lamp.
    EXPECT_NEAR(brightness(900, 0, torch), unlit, 2);
}

TEST(World, TheSunCastsShadowsOnEnhancedGroundOnly)
{
    // The same scene twice: the classic shader must show no shadow where the enhanced one does.
    for (const bool enhanced : {false, true}) {
        SCOPED_TRACE(enhanced);
        World world(64, 64);
        Globals::Set(Name("_Ambient"), {0.8f, 0.8f, 0.8f, 1});
        const auto material = Colored(enhanced ? "Quillmere/EnhancedPolygon" : "Quillmere/ClassicPolygon");
        world.Add(Flat({-50, -50, 100, 100}, Green), material);
        auto& roof = world.Add(Flat({-5, -5, 10, 10}, Green), material, 3, {0, 30, 0}); // out of sight, above the eye
        SceneObject& object = world.scene.Create("sun");
        // It moves one unit to the right for each unit down, so the roof, 30 up and reaching from
        // -5 to 5, throws its shadow on x = 25 to 35. That is right under the eye at x = 30.
        object.SetRotation(Quaternion::Looking({1, -1, 0})); // shines down and to the right
        object.Add<Sun>().shadow = 0.35f;
        world.lens.position = {30, 25, 0};
        world.lens.rotation = Quaternion::FromDegrees({90, 0, 0});
        const auto brightness = [&](int x) { return world.Draw().pixels[32 * 64 + x].g; };
        const int below = brightness(32);
        const int beside = brightness(10);
        // Compares two truths: the middle is clearly darker with the enhanced shader and must not
        // be with the classic one.
        EXPECT_EQ(below < beside - 20, enhanced);
        if (enhanced) {
            auto& ghost = world.Add(Upright(-5, -5, 5, 5), Colored("Quillmere/EnhancedSprite"), 4, {-20, 20, 0});
            ghost.seeThrough = 0; // nobody sees it, nor its shadow
            EXPECT_EQ(brightness(10), beside);
        }
        roof.castsShadow = false;
        // With the roof's shadow gone, the middle is as bright as the ground beside it.
        EXPECT_EQ(brightness(32), beside);
    }
}

TEST(World, ShadeFallsOnTheRightSideOfASprite)
{
    World world(64, 64);
    Globals::Set(Name("_Ambient"), {0.8f, 0.8f, 0.8f, 1});
    world.Add(Upright(-9, -9, 9, 9), Colored("Quillmere/EnhancedSprite"), 4, {0, 0, 20});
    // Its left edge is at x = 2 and the sun moves nothing sideways, so the shadow falls on the
    // sprite from x = 2 to the right. On the 40 units between them it sinks by 20, which still
    // leaves the sprite's whole height covered.
    world.Add(Upright(2, -20, 40, 60), Colored("Quillmere/EnhancedPolygon"), 3, {0, 0, -20}); // behind us
    SceneObject& object = world.scene.Create("sun");
    object.SetRotation(Quaternion::Looking({0, -0.5f, 1}));
    object.Add<Sun>().shadow = 0.35f;
    // Draws once, when the lambda is made, and reads both places from that picture.
    const auto brightness = [picture = world.Draw()](int x) { return picture.pixels[32 * 64 + x].g; };
    EXPECT_GT(brightness(20), brightness(44) + 20);
}

TEST(World, ASpriteShowsTheSideThatTheSunLights)
{
    const struct {
        const char* what;
        Vec3 towardsSun;
        bool mirrored;
        Pixel expected;
    } cases[] = {
        {"behind us", {0, 0.1f, -1}, false, {255, 0, 0, 255}},
        {"to the left", {-1, 0.1f, 0}, false, {0, 255, 0, 255}},
        {"to the right", {1, 0.1f, 0}, false, {0, 0, 255, 255}},
        {"behind it", {0, 0.1f, 1}, false, {255, 255, 0, 255}},
        {"to the left of a mirrored one", {-1, 0.1f, 0}, true, {0, 0, 255, 255}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        World world(4, 4);
        Globals::Set(Name("_Ambient"), {1, 1, 1, 1});
        const auto material = Colored("Quillmere/EnhancedSunnySprite");
        // The first pair is written out in full because the type of the whole list is taken from
        // it.
        for (const auto& [name, color] : {std::pair("_SunTexF", Pixel{255, 0, 0, 255}),
                                          {"_SunTexL", {0, 255, 0, 255}},
                                          {"_SunTexR", {0, 0, 255, 255}},
                                          {"_SunTexB", {255, 255, 0, 255}}})
            material->Set(Name(name), std::make_shared<Texture>(name, Image{1, 1, {color}}));
        world.Add(Upright(-9, -9, 9, 9), material, 4, {0, 0, 5}).Object().SetScale({c.mirrored ? -1.f : 1.f, 1, 1});
        SceneObject& object = world.scene.Create("sun");
        // The sun looks the way its light goes, which is away from where it stands.
        object.SetRotation(Quaternion::Looking(-c.towardsSun));
        object.Add<Sun>();
        const Pixel pixel = world.Draw().pixels[5];
        // Shading may change how bright a colour is, so only which parts of it are strong is
        // compared.
        const auto isLit = [](int part) { return part > 128; };
        EXPECT_EQ(isLit(pixel.r), isLit(c.expected.r));
        EXPECT_EQ(isLit(pixel.g), isLit(c.expected.g));
        EXPECT_EQ(isLit(pixel.b), isLit(c.expected.b));
    }
}

TEST(World, OnlyWhatIsTooBrightGlows)
{
    World world(64, 64);
    world.camera.glow = 1;
    const auto spark = Colored("Quillmere/SpellGlow");
    // Light is added here, so four white quads in one place reach 4 where white is 1. That surplus
    // is what should spill over the edge.
    for (int i = 0; i < 4; i++)
        world.Add(Upright(-1, -1, 1, 1), spark, 0, {0, 0, 10});
    const auto beside = [&] { return world.Draw().pixels[32 * 64 + 44].r; }; // some pixels away from the edge
    EXPECT_GT(beside(), 20);
    world.camera.glow = 0;
    EXPECT_EQ(beside(), 0);
}

TEST(World, EachChangeIsNewAndNothingElse)
{
    World world(16, 16);
    // DrawViews uses the camera's own target, unlike Draw, which passes the one of the World.
    world.camera.target = std::make_shared<Target>("seen", 16, 16, Target::For::World);
    const auto material = Colored("Quillmere/ClassicTexturedPolygon");
    const auto picture = std::make_shared<Texture>("picture", Image{1, 1, {Red}});
    const std::shared_ptr<Mesh> mesh = Upright(-1, -1, 1, 1);
    MeshRenderer& thing = world.Add(mesh, material);
    auto& line = world.scene.Create("line").Add<LineRenderer>();
    line.material = material;
    // Stands for the state of the interface, of which HasChanged only learns through this number.
    std::uint64_t looks = 1;
    // Runs one frame: it asks first whether anything changed, then hands the drawing and the
    // answer to Frame. Each call settles the changes so far, so a second one must say no.
    const auto isNew = [&] {
        const bool isNew = world.renderer.HasChanged(world.scene, looks);
        world.renderer.Frame([&] { world.renderer.DrawViews(world.scene); }, isNew);
        return isNew;
    };

    const struct {
        const char* what;
        std::function<void()> change;
        bool isInView = true; // else the view keeps its picture
    } changes[] = {
        {"the first frame", [] {}},
        {"the interface", [&] { looks++; }, false},
        {"the interface, and the GPU was taken away",
         [&] {
             // Raises the number as the case before does, but the view must be drawn again too,
             // because its picture went with the GPU.
             looks++;
             Gpu::Close();
         }},
        {"another target",
         [&] { world.camera.target = std::make_shared<Target>("wider", 20, 16, Target::For::World); }},
        {"the camera's place", [&] { world.camera.Object().SetPosition({0, 0, -3}); }},
        {"its lens", [&] { world.camera.SetLens({.position = {0, 0, -3}, .fieldOfView = 50}); }},
        {"its background", [&] { world.camera.background = White; }},
        {"a thing's place", [&] { thing.Object().SetPosition({1, 0, 0}); }},
        {"its flash", [&] { thing.flash = White; }},
        {"its material", [&] { thing.materials = {Colored("Quillmere/ClassicTexturedPolygon")}; }},
        {"a value of it", [&] { thing.materials[0]->Set(Name("_MainTex"), picture); }},
        {"the picture", [&] { picture->Edit()[0] = Green; }},
        {"which of its parts is hidden", [&] { thing.materials.insert(thing.materials.begin(), nullptr); }},
        {"the mesh",
         [&] {
             // Writing to the vertices gives no notice by itself, so Changed has to follow.
             mesh->vertices[0].color = Green;
             mesh->Changed();
         }},
        {"a value of all shaders", [] { Globals::Set(Name("_Fog"), {1, 2, 0, 0}); }},
        {"a line", [&] { line.points = {{0, 0, 0}, {1, 1, 0}}; }},
        {"a target", [&] { Canvas(world.target).Clear(White); }},
        {"a thing that goes", [&] { thing.shown = false; }},
        {"the camera that looks away", [&] { world.camera.enabled = false; }, false},
        {"the camera that looks back", [&] { world.camera.enabled = true; }},
    };
    // Looks up the target at each call, because one of the changes replaces it.
    const auto views = [&] { return DrawingsInto(*world.camera.target); };
    for (const auto& [what, change, isInView] : changes) {
        change();
        // Read after the change, so that a new target is measured from its own count.
        const long before = views();
        EXPECT_TRUE(isNew()) << what;
        EXPECT_EQ(views() > before, isInView) << what;
        // Writing the value that is already there must not count as a change.
        material->Set(Name("_PaintOrder"), 0); // as before
        EXPECT_FALSE(isNew()) << what;
    }
    const long before = views();
    world.renderer.ReadScreen();
    // The last frame was not new, so its drawing was put off. Reading the screen needs the picture
    // and makes up for it.
    EXPECT_GT(views(), before) << "a frame that is drawn later";
}
