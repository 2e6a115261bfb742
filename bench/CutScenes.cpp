/*
 * Measures the main thread's work for animated scenes in two ways. SceneStep repeats one small
 * change on a scene of twenty pictures that is already drawn, and keeps the wait for the GPU out
 * of the time. SceneLoaded starts a new game for each pass and looks for the longest single step
 * from loading the animation to its first picture; its result is the counter and not the time of
 * the pass.
 */
#include "game/options/GameOptions.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SceneFrames.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
using namespace FrameCommands;

// Makes a command and fills its fields in the order in which Values lists them. All of them must
// be of type int, or std::get throws, and there must be at least as many values as fields.
template <class C>
FrameCommandPtr Do(std::initializer_list<int> values)
{
    const auto command = std::make_shared<C>();
    auto value = values.begin();
    for (const FrameCommand::Value& field : command->Values())
        *std::get<int*>(field) = *value++;
    return command;
}

std::shared_ptr<AnimationResource> TwentyPeople()
{
    const auto animation = std::make_shared<AnimationResource>();
    auto& commands = animation->Frames.emplace_back().Commands;
    const auto people = std::make_shared<LoadImageResource>();
    people->Filename = "PEOPLE.BMX";
    commands.push_back(people);
    // The first value runs from 0 to 1140 in steps of 60, the third from 0 to 19.
    for (int i = 0; i < 20; i++)
        commands.push_back(Do<DrawImage>({60 * i, 300, i, 0}));
    return animation;
}

/// The main thread's time for a frame of an animation. Each must stay below 1 ms.
template <class Step>
void SceneStep(benchmark::State& state, Step step)
{
    HeadlessGame game;
    SceneFrames scene(game.services, TwentyPeople(), 1600, 1200);
    const auto draw = [&] { scene.Frames->DrawAsync(0, [] { return Task<>(); }).Result(); };
    // Drawn once beforehand, so that the cost of a first drawing isn't timed.
    draw();
    for (auto _ : state) {
        step(scene, draw);
        // The wait stands outside the time and keeps the work of one pass from running into the
        // next.
        state.PauseTiming();
        benchmark::DoNotOptimize(scene.View->Canvas()->Read(Rect{0, 0, 1, 1})); // waits for the GPU
        state.ResumeTiming();
    }
}

/// The main thread's processor time in milliseconds.
double Work()
{
    // This clock counts only while the calling thread runs, so waiting costs nothing. 1 s and
    // 500,000,000 ns give 1500.
    timespec time = {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// The longest frame until a scene shows its first picture, which nobody has seen before. Must stay below 20 ms.
void SceneLoaded(benchmark::State& state, const char* name, bool isEnhanced)
{
    GameOptions::Enhanced.Set(isEnhanced);
    double longest = 0;
    for (auto _ : state) {
        // A game kept from the last pass could have the pictures already.
        HeadlessGame game;
        benchmark::DoNotOptimize(game.Picture()); // in the game, too, something has been drawn before
        game.services.Get<IBookSpreadBackdrop>().Preload();
        const auto measure = [&](auto&& frame) {
            const double start = Work();
            frame();
            longest = std::max(longest, Work() - start);
        };
        // Optional, so that the scene can be made within a measured step and live on after it. The
        // same goes for `load`.
        std::optional<SceneFrames> scene;
        measure([&] {
            auto& cache = game.services.Get<IResourceProviderService>();
            scene.emplace(game.services, cache.Load<const AnimationResource>(name), 1600, 1200);
        });
        std::optional<Task<>> load;
        measure([&] { load = scene->Frames->PreloadAsync(0, {}); });
        while (!load->IsDone())
            measure([&] { game.Frames(1); });
        measure([&] { scene->Frames->DrawAsync(0, [] { return Task<>(); }).Result(); });
    }
    state.counters["longest ms"] = longest;
}
} // namespace

BENCHMARK_CAPTURE(SceneStep, twenty_pictures, [](SceneFrames&, auto& draw) { draw(); })
    -> Unit(benchmark::kMillisecond);
// This step and the next two don't call `draw`: they work on what was drawn before the loop.
BENCHMARK_CAPTURE(SceneStep, fade, [](SceneFrames& scene, auto&) {
    scene.State->Palettes.ShowInstead(scene.State->CurrentPalette());
    scene.State->ShowPens(SceneLayers::Previous);
}) -> Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneStep, wipe, [](SceneFrames& scene, auto&) {
    scene.State->Layers.CopyArea(SceneLayers::Drawn, SceneLayers::Background, {400, 300, 800, 600});
    scene.State->ShowPicture(SceneLayers::Background);
}) -> Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneStep, cycle, [](SceneFrames& scene, auto&) {
    scene.State->Palettes.Turn();
    scene.State->ShowPicture(SceneLayers::Drawn);
}) -> Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneLoaded, intro, "INTRO.TTM", false)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneLoaded, card, "CHAPTER.TTM", true)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneLoaded, supper, "C21.TTM", true)->Iterations(3)->Unit(benchmark::kMillisecond);
