#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldPicker.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>

using namespace Quillmere;

// Mesa then does everything but draw: the time is the processor's cost of a frame.
static const int isWithoutDrawing = setenv("GALLIUM_NOOP", "1", 0);

namespace {

/// The journey's beginning, with all dialogues skipped.
struct Journey : HeadlessGame {
    Journey() : HeadlessGame([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); })
    {
        Finish(services.Get<IGameFlow>().StartNewGame(false));
        Play(1);
    }
};

/// The travel screen's part of a frame in which nothing changes. Must stay below 0.2 ms.
void TravelScreenIdle(benchmark::State& state)
{
    Journey game;
    auto& screen = game.services.Get<InGameScreen>();
    if (!screen.IsActiveAndEnabled())
        state.SkipWithError("The party isn't on its way.");
    for (auto _ : state) {
        screen.Update();
        game.panel.RunTimers(TestLoop::Step);
        game.panel.Update();
    }
}
BENCHMARK(TravelScreenIdle)->Unit(benchmark::kMillisecond);

/// What lies under the pointer. A fight asks in each frame.
void Pointing(benchmark::State& state)
{
    Journey game;
    const WorldPicker picker(*game.services.Get<WorldRuntime>().Camera(), game.services.Get<WorldViewport>(),
                             {0, 0, 1600, 1200});
    for (auto _ : state)
        benchmark::DoNotOptimize(picker.Under({800, 700}));
}
BENCHMARK(Pointing)->Unit(benchmark::kMicrosecond);

/// Turns the enhanced look on, and back at the end.
struct Enhanced {
    Enhanced() { GameOptions::Enhanced.Set(true); }
    ~Enhanced() { GameOptions::Enhanced.Set(false); }
};

/// A whole frame over the whole window, with sky, shadows and rings, while time goes on. Must stay below 6 ms.
void EnhancedTravel(benchmark::State& state)
{
    const Enhanced look;
    Journey game;
    auto& renderer = game.services.Get<Renderer>();
    auto& clock = game.services.Get<GameSession>().Clock;
    for (auto _ : state) {
        clock.Advance(1);
        game.Frames(1);
        renderer.BeginFrame();
        renderer.DrawViews(game.services.Get<Scene>());
        game.panel.Draw(renderer);
    }
    state.counters["things"] = renderer.LastFrame().things;
    state.counters["draws"] = renderer.LastFrame().draws;
}
BENCHMARK(EnhancedTravel)->Unit(benchmark::kMillisecond);

/// The sky while time stands still. Must cost nothing.
void SkyOfAMoment(benchmark::State& state)
{
    const Enhanced look;
    Journey game;
    auto& lighting = game.services.Get<WorldLightingService>();
    for (auto _ : state)
        lighting.Refresh();
}
BENCHMARK(SkyOfAMoment)->Unit(benchmark::kMicrosecond);

/// A frame of the map from its greatest height, with all that lies around the party. Must stay below 4 ms.
void MapFromAbove(benchmark::State& state)
{
    Journey game;
    GameSession& party = game.services.Get<GameSession>();
    party.Place.MapCameraZ = std::numeric_limits<int>::max();
    game.Finish(game.services.Get<IOverheadMapScreen>().OpenAsync());
    game.Play(1);
    auto& screen = game.services.Get<OverheadMapScreen>();
    auto& renderer = game.services.Get<Renderer>();
    for (auto _ : state) {
        screen.Update();
        game.panel.RunTimers(TestLoop::Step);
        game.panel.Update();
        renderer.BeginFrame();
        renderer.DrawViews(game.services.Get<Scene>());
        game.panel.Draw(renderer);
    }
    state.counters["things"] = renderer.LastFrame().things;
    state.counters["draws"] = renderer.LastFrame().draws;
}
BENCHMARK(MapFromAbove)->Unit(benchmark::kMillisecond);

} // namespace
