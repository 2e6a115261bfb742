/*
 * Times work on a scene of 3000 small objects: creating, destroying, switching, searching and
 * running frames. Most functions build a Zone, which puts the objects below one root and a single
 * camera beside it. Each scene is made for the current frame loop, so a benchmark reaches it with
 * Frame alone. Where only one phase counts, the clock is paused around the others.
 */
#include "engine/scene/Scene.hpp"

#include "engine/tasks/FrameLoop.hpp"

#include <benchmark/benchmark.h>

#include <optional>

using namespace Quillmere;

namespace {

constexpr int Many = 3000;

class Mesh : public Component {};
class Sprite : public Component {
public:
    void LateUpdate() override { ++frames; }

    int frames = 0;
};
class Camera : public Component {};

struct Zone {
    Zone()
    {
        // Created outside the root, so the scene has one Camera beside 3000 things, which is what
        // makes it rare for AllOfARareKind.
        scene.Create("camera").Add<Camera>();
        for (int i = 0; i < Many; ++i) {
            SceneObject& thing = scene.Create("thing", root);
            thing.SetPosition({static_cast<float>(i), 0, 1});
            thing.Add<Mesh>();
            thing.Add<Sprite>();
        }
    }

    // Has to stay above root, whose initializer already creates an object in it. Both are ready
    // when the constructor's body runs.
    Scene scene{FrameLoop::Current()};
    SceneObject* root = &scene.Create("zone");
};

void ReadThroughAHandle(benchmark::State& state)
{
    Zone zone;
    const Handle<SceneObject> handle = zone.root;
    for (auto _ : state) {
        // Hands out the handle's address, which keeps the compiler from reading the layer once and
        // reusing it in later rounds.
        benchmark::DoNotOptimize(&handle);
        benchmark::DoNotOptimize(handle->layer);
    }
}
BENCHMARK(ReadThroughAHandle);

void CreateObjects(benchmark::State& state)
{
    for (auto _ : state) {
        // The optional lets reset end the zone while the clock is paused. A plain local would be
        // destroyed at the end of the round, within the timing.
        std::optional<Zone> zone(std::in_place);
        state.PauseTiming();
        zone.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(CreateObjects)->Unit(benchmark::kMicrosecond);

void DestroyObjects(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        std::optional<Zone> zone(std::in_place);
        state.ResumeTiming();
        zone->scene.Destroy(zone->root);
        state.PauseTiming();
        zone.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(DestroyObjects)->Unit(benchmark::kMicrosecond);

void FreeObjects(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        std::optional<Zone> zone(std::in_place);
        // Not timed here: only the frame that follows the call counts, while DestroyObjects times
        // the call itself.
        zone->scene.Destroy(zone->root);
        state.ResumeTiming();
        FrameLoop::Current().Frame(0.01);
        state.PauseTiming();
        zone.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(FreeObjects)->Unit(benchmark::kMicrosecond);

void SwitchOffAndOn(benchmark::State& state)
{
    Zone zone;
    for (auto _ : state) {
        // The pair leaves the root active, so every round starts from the same state.
        zone.root->SetActive(false);
        zone.root->SetActive(true);
    }
}
BENCHMARK(SwitchOffAndOn)->Unit(benchmark::kMicrosecond);

void LateUpdates(benchmark::State& state)
{
    Zone zone;
    for (auto _ : state)
        FrameLoop::Current().Frame(0.01);
}
BENCHMARK(LateUpdates)->Unit(benchmark::kMicrosecond);

/// As many objects as a world of zones has; none of them is active.
void FrameOfSleepers(benchmark::State& state)
{
    Scene scene(FrameLoop::Current());
    SceneObject& zone = scene.Create("zone");
    // Switched off before it has children, so that each thing is created below an inactive parent.
    zone.SetActive(false);
    for (int i = 0; i < 43'200; ++i)
        scene.Create("thing", &zone).Add<Sprite>();
    for (auto _ : state)
        FrameLoop::Current().Frame(0.01);
}
BENCHMARK(FrameOfSleepers)->Unit(benchmark::kMicrosecond);

void WorldUnderAMovedParent(benchmark::State& state)
{
    Zone zone;
    for (auto _ : state) {
        zone.root->SetPosition({1, 2, 3});
        // Reading every child puts the whole cost of new world places into the timing, whether the
        // move or the read works them out.
        for (const auto& thing : zone.root->Children())
            benchmark::DoNotOptimize(thing->World().place);
    }
}
BENCHMARK(WorldUnderAMovedParent)->Unit(benchmark::kMicrosecond);

void FindAllBelow(benchmark::State& state)
{
    Zone zone;
    for (auto _ : state)
        benchmark::DoNotOptimize(zone.root->FindAll<Sprite>());
}
BENCHMARK(FindAllBelow)->Unit(benchmark::kMicrosecond);

void AllOfARareKind(benchmark::State& state)
{
    Zone zone;
    for (auto _ : state)
        benchmark::DoNotOptimize(zone.scene.All<Camera>());
}
BENCHMARK(AllOfARareKind)->Unit(benchmark::kMicrosecond);

} // namespace
