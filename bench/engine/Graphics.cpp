/*
 * Measures the renderer and scene on artificial content: views of a crowded zone, shadows, uploads
 * of textures, turning sprites, switching tiles, hit tests, flat interface batches and shader
 * compilation. The Zone class builds a scene with one active tile among sixteen, and several
 * benchmarks share that setup while changing only the camera, a light or the active tile. Scenes
 * are made before the loops, so their construction isn't timed.
 */
#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/Sun.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>

using namespace Quillmere;

// Mesa then does everything but draw: what is left is the processor's cost of a frame.
// Run with GALLIUM_NOOP=0 to see what drawing costs without a GPU.
static const int isWithoutDrawing = setenv("GALLIUM_NOOP", "1", 0);

namespace {
constexpr int Side = 90; // things along each side of a tile

/// A zone of nine tiles with 43,200 things, most of them asleep.
class Zone {
public:
    Zone()
    {
        // Every fifth of the 130 meshes has two parts, which makes 26 with two and 104 with one,
        // and so 156 materials in all.
        for (int i = 0; i < 130; i++) {
            auto mesh = std::make_shared<Mesh>();
            const int parts = i % 5 == 0 ? 2 : 1; // houses have walls and a roof
            for (int part = 0; part < parts; part++) {
                // Indices count from the start of the whole mesh, so a second part must add the
                // vertices that are already there.
                const auto first = static_cast<std::uint32_t>(mesh->vertices.size());
                for (const Vec2 corner : {Vec2{-1, 0}, Vec2{-1, 3}, Vec2{1, 3}, Vec2{1, 0}})
                    mesh->vertices.push_back({.place = {corner.x, corner.y, static_cast<float>(part)}});
                for (const std::uint32_t index : {0, 1, 2, 0, 2, 3})
                    mesh->indices.push_back(first + index);
                // Four vertices go with six indices: the second part has first = 4, and its
                // indices start at 4 / 4 * 6 = 6.
                mesh->parts.push_back({first / 4 * 6, 6});
                // Each part gets a material and a picture of its own, so the parts of different
                // meshes can't simply share one.
                _materials.push_back(std::make_shared<Material>(FindShader("Quillmere/ClassicSprite")));
                _materials.back()->Set(Name("_MainTex"),
                                       std::make_shared<Texture>("picture", Image{8, 8, std::vector<Pixel>(64)}));
            }
            mesh->MeasureBounds();
            _meshes.push_back(std::move(mesh));
        }
        // Sixteen tiles with 2,700 things each make the 43,200.
        for (int tile = 0; tile < 16; tile++) {
            tiles.push_back(&scene.Create("tile"));
            // Switched off while still empty, so its things are added to a sleeping tile.
            tiles.back()->SetActive(false);
            std::size_t material = 0;
            for (int i = 0; i < 2700; i++) {
                SceneObject& object = scene.Create("thing", tiles.back());
                // Fills rows of 90 from x = -45 to 44, with 5 between the rows: thing 100 stands
                // at x = 10 - 45 = -35 and z = 1 * 5 = 5. The last row is at z = 145.
                object.SetPosition({static_cast<float>(i % Side - Side / 2), 0, static_cast<float>(i / Side * 5)});
                auto& shown = object.Add<MeshRenderer>();
                shown.mesh = _meshes[static_cast<std::size_t>(i) % _meshes.size()];
                // The materials lie in the order of the meshes, and the meshes begin again after
                // 130 things. The counter must do so too, or it would run past the 156 materials.
                // Thing 0 takes materials 0 and 1, thing 1 takes 2, and thing 5 takes 6 and 7.
                if (i % 130 == 0)
                    material = 0;
                for (std::size_t part = 0; part < shown.mesh->parts.size(); part++)
                    shown.materials.push_back(_materials[material++]);
                object.Add<ClickBox>().box = shown.mesh->bounds;
            }
        }
        tiles[0]->SetActive(true);
        Camera lens;
        lens.position = {0, 12, -100};
        camera.SetLens(lens);
        camera.target = std::make_shared<Target>("view", 1600, 1200, Target::For::World);
    }

    Scene scene{FrameLoop::Current()};
    Renderer renderer{1600, 1200};
    // The camera and the tiles belong to the scene and are only referred to here, so the scene
    // must be declared first.
    WorldCamera& camera = scene.Create("camera").Add<WorldCamera>();
    std::vector<SceneObject*> tiles;

private:
    std::vector<std::shared_ptr<Mesh>> _meshes;
    std::vector<std::shared_ptr<Material>> _materials;
};
} // namespace

static void ViewOfAZone(benchmark::State& state, float turned)
{
    Zone zone;
    // Only the camera turns; the zone is the same in all three variants, so their difference shows
    // what leaving out unseen things saves.
    zone.camera.Object().SetRotation(Quaternion::FromDegrees({0, turned, 0}));
    for (auto _ : state) {
        zone.renderer.BeginFrame();
        zone.renderer.DrawViews(zone.scene);
    }
    state.counters["things"] = zone.renderer.LastFrame().things;
    state.counters["draws"] = zone.renderer.LastFrame().draws;
}
// The camera stands at z = -100, in front of the rows. Unturned it faces them, and after half a
// turn they are all behind it.
BENCHMARK_CAPTURE(ViewOfAZone, EverythingInSight, 0.f)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ViewOfAZone, APartInSight, 45.f)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ViewOfAZone, NothingInSight, 180.f)->Unit(benchmark::kMillisecond);

static void ViewWithShadows(benchmark::State& state)
{
    Zone zone;
    SceneObject& object = zone.scene.Create("sun");
    // The light falls at a slant, halfway between straight down and sideways.
    object.SetRotation(Quaternion::Looking({1, -1, 0}));
    object.Add<Sun>().shadow = 0.35f;
    for (auto _ : state) {
        zone.renderer.BeginFrame();
        zone.renderer.DrawViews(zone.scene);
    }
}
BENCHMARK(ViewWithShadows)->Unit(benchmark::kMillisecond);

/// Prepares the pens of a whole screen for a shader, and sends them to the GPU.
static void IndexPicture(benchmark::State& state)
{
    constexpr int width = 1600, height = 1200;
    const std::vector<std::uint8_t> pens(std::size_t{width} * height, 7);
    // The target is tiny, so filling it costs little beside preparing and sending 1,600 by 1,200
    // pixels.
    Target target("screen", 16, 16);
    for (auto _ : state) {
        Image image{width, height, {}};
        image.pixels.reserve(pens.size());
        for (const std::uint8_t pen : pens)
            image.pixels.push_back({pen, 0, 0, static_cast<std::uint8_t>(pen ? 255 : 0)});
        // The pen's number sits in the red channel and pen 0 would be transparent. The texture is
        // new in each round, so every round has to send its pixels again.
        Canvas(target).Draw(std::make_shared<Texture>("pens", std::move(image), TextureKind{.holds = Holds::Data}),
                            Rect{0, 0, 16, 16});
    }
}
BENCHMARK(IndexPicture)->Unit(benchmark::kMillisecond);

static void SpritesTurnedToTheCamera(benchmark::State& state)
{
    Scene scene(FrameLoop::Current());
    std::vector<SceneObject*> sprites;
    for (int i = 0; i < 1620; i++) {
        sprites.push_back(&scene.Create("sprite"));
        sprites.back()->Add<MeshRenderer>();
    }
    float turn = 0;
    for (auto _ : state) {
        // The angle grows by a degree each round, so no sprite is given the rotation it already
        // has.
        const Quaternion towardsEye = Quaternion::FromDegrees({0, turn += 1, 0});
        for (SceneObject* sprite : sprites)
            sprite->SetRotation(towardsEye);
    }
}
BENCHMARK(SpritesTurnedToTheCamera)->Unit(benchmark::kMicrosecond);

static void CrossingATileBorder(benchmark::State& state)
{
    Zone zone;
    std::size_t tile = 0;
    for (auto _ : state) { // 2,700 things are switched off, and as many on
        zone.tiles[tile]->SetActive(false);
        // After the sixteenth tile it goes back to the first. Tile 0 is on at the start, so
        // exactly one tile is on after each round.
        tile = (tile + 1) % zone.tiles.size();
        zone.tiles[tile]->SetActive(true);
    }
}
BENCHMARK(CrossingATileBorder)->Unit(benchmark::kMillisecond);

static void RaysAgainstTriangles(benchmark::State& state)
{
    Mesh mesh; // 100 such meshes stand in a row
    for (std::uint32_t i = 0; i < 500; i++) {
        // The 500 triangles form a grid 20 wide and 25 deep, each covering half of a unit square.
        // None share vertices: triangle 2 uses 6, 7 and 8.
        const auto x = static_cast<float>(i % 20);
        const auto z = static_cast<float>(i / 20);
        for (const Vec3 corner : {Vec3{x, 0, z}, Vec3{x, 0, z + 1}, Vec3{x + 1, 0, z}})
            mesh.vertices.push_back({.place = corner});
        mesh.indices.insert(mesh.indices.end(), {i * 3, i * 3 + 1, i * 3 + 2});
    }
    mesh.MeasureBounds();
    for (auto _ : state) {
        // Each of 104 rays is tried against each of 100 meshes, which is 10,400 tests a round. The
        // rays start at height 5 and lean slightly along x, so the first, from x = 0.3, reaches
        // the ground near 0.8.
        for (int ray = 0; ray < 104; ray++) {
            for (int thing = 0; thing < 100; thing++)
                benchmark::DoNotOptimize(HitMesh({{static_cast<float>(ray) + 0.3f, 5, 3}, {0.1f, -0.995f, 0}},
                                                 {.place = {static_cast<float>(thing * 10), 0, 0}}, mesh, 100));
        }
    }
}
BENCHMARK(RaysAgainstTriangles)->Unit(benchmark::kMillisecond);

static void Interface(benchmark::State& state)
{
    Renderer renderer(1600, 1200);
    // Four corners for each of the 3,200 quads. With six indices a quad that gives 19,200 indices,
    // which the 400 batches below share out as 48 each, or eight quads.
    std::vector<FlatVertex> vertices(12'800);
    std::vector<std::uint32_t> indices;
    for (std::uint32_t quad = 0; quad < 3200; quad++) {
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
            indices.push_back(quad * 4 + corner);
    }
    // The batches hold bare pointers to these textures. Each texture is allocated by itself, so it
    // stays where it is while the list grows.
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<FlatBatch> batches;
    for (std::uint32_t i = 0; i < 400; i++) {
        textures.push_back(std::make_unique<Texture>("icon", Image{8, 8, std::vector<Pixel>(64)}));
        batches.push_back({.texture = textures.back().get(), .first = i * 48, .count = 48});
    }
    for (auto _ : state) {
        renderer.BeginFrame();
        renderer.DrawFlat(vertices, indices, batches);
    }
}
BENCHMARK(Interface)->Unit(benchmark::kMillisecond);

static void AllShaders(benchmark::State& state)
{
    for (auto _ : state) {
        // The renderer is a temporary and is gone at the end of this statement, before the
        // process-wide state is reset. Both its making and its end are timed.
        Renderer(16, 16).CompileShaders();
        state.PauseTiming();
        // Done with the clock stopped, so that every round starts anew without the reset being
        // counted.
        ResetProcess();
        state.ResumeTiming();
    }
}
BENCHMARK(AllShaders)->Unit(benchmark::kMillisecond);
