/*
 * Measures a fight from its rules to its picture: the monsters' turns, the marks for what a
 * fighter can reach, the camera's fit and whole frames with many effects. The first two run a
 * CombatRuntime without a game around it, the third is calculation alone, and the last needs a
 * headless game with an arena. For the marks and the camera each pass first changes something, so
 * that there is a new result to find.
 */
#include "engine/graphics/Renderer.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/staging/BoardFraming.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tools/dev/Duel.hpp"
#include "tools/dev/GameAssets.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>

using namespace Quillmere;

/// A monster's turn, with its decision and all that follows from blows.
static void MonsterTakesTurn(benchmark::State& state)
{
    const LogLines silent;
    const Tools::GameAssets assets(SampleGame());
    AddressableResourceProviderService resources(assets);
    const auto files = FightFiles::Load(resources);
    const auto session = std::make_shared<GameSession>();
    std::shared_ptr<CombatRuntime> fight;
    std::uint64_t seed = 0;
    for (auto _ : state) {
        // A finished fight is replaced while the clock stands, so each pass begins with one that
        // is still going on. The same branch makes the fight of the first pass.
        if (!fight || fight->State.Encounter.IsOver()) {
            state.PauseTiming();
            BeginSampleGame(*session);
            // Seeds count up from 0, so the fights differ from each other but come in the same
            // order whenever the benchmark is run.
            fight = std::make_shared<CombatRuntime>(
                session, std::make_shared<IFightHost>(), files,
                FightOpening{.Encounter = static_cast<int>(state.range(0)), .Seed = seed++});
            state.ResumeTiming();
        }
        for (const CombatantPtr& enemy : fight->State.Encounter.Enemies)
            fight->Monsters.TakeTurn(*enemy);
    }
    // One item is one monster's turn: 100 passes with seven enemies are 700 items. At least one
    // pass has run, so there is a fight to ask.
    state.SetItemsProcessed(state.iterations() * static_cast<std::int64_t>(fight->State.Encounter.Enemies.size()));
}
// Encounter 9 has seven moths who sing, 35 a sleepwalker who goes anywhere.
BENCHMARK(MonsterTakesTurn)->ArgName("encounter")->Arg(9)->Arg(35)->Unit(benchmark::kMicrosecond);

/// Marks all that a fighter can reach, in an open field with as many enemies as there can be.
static void MarksAreMade(benchmark::State& state)
{
    const LogLines silent;
    const Tools::GameAssets assets(SampleGame());
    AddressableResourceProviderService resources(assets);
    const auto files = FightFiles::Load(resources);
    const auto session = std::make_shared<GameSession>();
    BeginSampleGame(*session);
    constexpr int sevenMoths = 9;
    const auto fight = std::make_shared<CombatRuntime>(session, std::make_shared<IFightHost>(), files,
                                                       FightOpening{.Encounter = sevenMoths});
    fight->Orders.ShortestRoutes = state.range(0) != 0;
    Combatant& acting = *fight->State.Encounter.Party[0];
    // Set before the board is made, since the marks belong to the fighter whose turn it is.
    fight->State.Encounter.Current = &acting;
    const FightBoard board(fight);
    TurnMarks& marks = *board.Marks;
    for (auto _ : state) {
        // Flips the lowest bit, 40 to 41 and back, so the health doesn't drift however many passes
        // there are.
        acting.Health ^= 1; // a change, so that the marks are made anew
        benchmark::DoNotOptimize(marks.Marks());
    }
}
BENCHMARK(MarksAreMade)->ArgName("shortest")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// Drags the camera once, which finds anew from where it sees the whole board.
static void CameraIsDragged(benchmark::State& state)
{
    const EnhancedCombatLayout layout;
    const auto tall = static_cast<float>(state.range(0));
    BoardFraming framing{{640000, 320000, 0x2345, 300}, layout.BandHeight, 1, 1 - layout.SentenceHeight};
    const ArenaBounds bounds = ArenaBounds::Of(300, false, {});
    const Camera lens{.fieldOfView = 35, .aspect = 16.f / 9};
    ArenaOrbit orbit(layout, bounds.Middle(), {0, layout.StartPitchDegrees, 1}, 5000, false);
    for (auto _ : state) {
        orbit.Drag({3, 0});
        // Taken after the drag, so that the fit looks from the new angles.
        const auto view = orbit.View();
        orbit.Refit(framing.FitWholeBoard(
            lens, bounds.Corners(), {layout.BoardFitMarginX, layout.BoardFitMarginY}, tall, [&](float distance) {
                // The fit tries a distance by building an orbit for it with these angles. The real
                // orbit stays as it is until Refit takes the result.
                return ArenaOrbit(layout, bounds.Middle(), {view.YawDegrees, view.PitchDegrees, 1}, distance, false);
            }));
        benchmark::DoNotOptimize(framing.Pose(lens, orbit));
    }
}
BENCHMARK(CameraIsDragged)->ArgName("tall")->Arg(330)->Arg(1000)->Unit(benchmark::kMicrosecond);

// Mesa then does everything but draw: the time is the processor's cost of a frame.
static const int isWithoutDrawing = setenv("GALLIUM_NOOP", "1", 0);

/// A frame with fourteen fighters, three flights, a vortex and all effects that last. Must stay below 6 ms.
static void FightIsSeen(benchmark::State& state)
{
    const LogLines silent;
    HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); });
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    GameOptions::Enhanced.Set(state.range(0) != 0);
    Tools::Duel fight(game.services);
    CombatEncounter& all = fight.Fight->State.Encounter;
    // Only the enemies are counted, while both sides get one fighter a pass: a duel of one against
    // one ends with seven on each side.
    while (all.Enemies.size() < 7) {
        for (auto* const side : {&all.Party, &all.Enemies}) {
            const auto another = std::make_shared<Combatant>();
            another->Creature = fight.Foe->Creature;
            another->Health = 1000;
            // The size before the push serves as the first coordinate, so each newcomer of a side
            // gets a cell of its own.
            another->Cell = {static_cast<int>(side->size()), side == &all.Party ? 2 : 7};
            side->push_back(another);
        }
    }
    // None is put in first so that spells without a lasting look are left out.
    std::set<LingeringVisualKind> looks{LingeringVisualKind::None};
    for (const auto& [number, spell] : fight.Fight->State.Files->Spells.Spells) {
        // Registers one spell for each new look, each on another enemy. With the first find the
        // set already holds two, so that spell goes to index 2 and the next to 3. Index 6 is the
        // last of seven enemies, which leaves room for five looks.
        if (looks.insert(SpellVisuals::Lingering(spell).Kind).second)
            all.Effects.Register(*all.Enemies[looks.size()], number, 1, 1000);
    }
    IArena& arena = game.services.Get<IArena>();
    game.Finish(arena.ShowArenaAsync(fight.Board));
    game.Play(1); // lasting effects show when all is quiet
    auto& renderer = game.services.Get<Renderer>();
    for (auto _ : state) {
        // As soon as the arena is quiet, new missiles and a vortex are started while the clock
        // stands. What is timed is one frame a pass.
        if (!arena.IsBusy()) {
            state.PauseTiming();
            for (int i = 0; i < 3; i++)
                fight.Fight->Shots.ShowMissile(*all.Party[i], *all.Enemies[0], 1);
            arena.PlaySpellVisual({.Kind = SpellVisualKind::FluxVortex, .Colour = 175}, nullptr, fight.Foe);
            arena.Redraw();
            state.ResumeTiming();
        }
        game.Frames(1);
        renderer.BeginFrame();
        // The views come before the panel, which is drawn over them.
        renderer.DrawViews(game.services.Get<Scene>());
        game.panel.Draw(renderer);
    }
    // Read once after the loop. These counters show whether the scene was as full as the time
    // limit assumes.
    state.counters["things"] = renderer.LastFrame().things;
    state.counters["looks"] = static_cast<double>(game.services.Get<Scene>().All<LingeringSpellVfx>().size());
    state.counters["fighters"] = static_cast<double>(game.services.Get<Scene>().All<CreatureFigure>().size());
    // The option belongs to the whole process, so it is put back for what runs next.
    GameOptions::Enhanced.Set(false);
}
BENCHMARK(FightIsSeen)->ArgName("enhanced")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
