/*
 * Times two requests to the arena of a headless game: how long the redraw of a crowded board takes
 * until the arena is quiet again, and how long it takes to count the floor cells for a fight below
 * ground. Both benchmarks build their own game before the timed loop and put scripted dialogs into
 * its services.
 */
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tools/dev/Duel.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// After a fighter has acted, a board with fourteen fighters is drawn anew. Must stay below 4 ms.
static void BoardIsDrawnAnew(benchmark::State& state)
{
    const LogLines silent;
    HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); });
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    const Tools::Duel fight(game.services);
    CombatEncounter& all = fight.Fight->State.Encounter;
    for (auto* const side : {&all.Party, &all.Enemies}) {
        while (side->size() < 7) {
            const auto another = std::make_shared<Combatant>();
            another->Creature = fight.Foe->Creature;
            another->Health = 1000;
            another->Cell = {static_cast<int>(side->size()), side == &all.Party ? 2 : 7};
            side->push_back(another);
        }
    }
    IArena& arena = game.services.Get<IArena>();
    game.Finish(arena.ShowArenaAsync(fight.Board));
    for (auto _ : state) {
        arena.Redraw();
        // The redraw goes on over later frames, so these are part of the measured time.
        while (arena.IsBusy())
            game.Frames(1);
    }
}
BENCHMARK(BoardIsDrawnAnew)->Unit(benchmark::kMillisecond);

/// Whether a fight has room in a mine. Must stay below 16 ms.
static void RoomUndergroundIsKnown(benchmark::State& state)
{
    const LogLines silent;
    HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); });
    GameSession& session = game.services.Get<GameSession>();
    BeginSampleGame(session);
    StandAt(session, "2/21,20:6,20");
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    const IArena& arena = game.services.Get<IArena>();
    for (auto _ : state)
        benchmark::DoNotOptimize(arena.UndergroundFloorCells());
    // Counted once more after the loop, so this call isn't in the time.
    state.counters["cells"] = arena.UndergroundFloorCells();
}
BENCHMARK(RoomUndergroundIsKnown)->Unit(benchmark::kMillisecond);
