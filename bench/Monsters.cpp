/*
 * Times how one monster decides its turn, wanders or retreats on a board with seven fighters on
 * each side. Each benchmark builds its own CrowdedFight before the timed loop and asks about
 * Enemies[3], the middle of its row. Neither the fight nor the dice are set up again between
 * passes, so the rolls run on from one pass to the next.
 */
#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/rules/monsters/MonsterWalks.hpp"
#include "game/records/spells/Spells.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

// While monsters decide, the picture stands still. Each has a seventh part of a crowded board to think about.

namespace {

struct CrowdedFight {
    CombatEncounter Fight;
    TrapPuzzle Board;
    SpellList Spells;

    CrowdedFight()
    {
        for (int i = 0; i < 7; i++) {
            Add(Fight.Party, {i, 4}).PartySlot = i + 1;
            Add(Fight.Enemies, {i, 9});
        }
        // Targeting types alternate: spell 0 gets 0, spell 1 gets 1, spell 2 gets 0 again.
        for (int i = 0; i < 48; i++)
            Spells.Spells[i] = {.IsMartial = true, .TargetingType = i % 2};
    }
    // Keeps the list of fighters and the grid in step, since a cell must be marked as occupied
    // separately. The returned reference outlasts later growth of the list, because the list holds
    // pointers.
    Combatant& Add(std::vector<CombatantPtr>& side, BoardCell cell)
    {
        side.push_back(std::make_shared<Combatant>());
        Combatant& added = *side.back();
        added.Cell = cell;
        added.Health = added.Stamina = 50;
        added.Speed = 5;
        Board.Grid.SetOccupied(cell, true);
        return added;
    }
};

} // namespace

static void MonsterDecides(benchmark::State& state)
{
    CrowdedFight fight;
    const MonsterProfile profile{.PoolPercent = 100,
                                 .CanCastSpells = state.range(0) == 1,
                                 .CanShoot = state.range(0) == 2,
                                 .Patterns = {3, 3, 3}};
    // The resolver is handed the fight and the board, a pointer to the spells and a lambda that
    // refers to the profile, so these are declared before it and outlive it.
    const MonsterTurnResolver resolver(fight.Fight, fight.Board,
                                       {.ProfileOf = [&](const Combatant&) { return profile; },
                                        .CanCast = [](const Combatant&, int) { return false; }, // so it tries them all
                                        .Spells = &fight.Spells});
    Random random(33);
    const Dice dice = random.AsDice();
    for (auto _ : state)
        benchmark::DoNotOptimize(resolver.Resolve(*fight.Fight.Enemies[3], dice));
}
BENCHMARK(MonsterDecides)->ArgName("casts:1,shoots:2")->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);

// The monster always wants to go too far, and so tries 200 times.
static void MonsterWanders(benchmark::State& state)
{
    CrowdedFight fight;
    const Combatant& monster = *fight.Fight.Enemies[3];
    // The counter n is shared by both kinds of roll: with n at 10, a roll below the grid's width
    // gives 2, another gives 1.
    const Dice dice = [n = 0](int below) mutable { return n++ % (below == CombatGrid::Width ? 8 : 3); };
    for (auto _ : state)
        benchmark::DoNotOptimize(MonsterWalks::WanderCell(fight.Board.Grid, monster, dice));
}
BENCHMARK(MonsterWanders)->Unit(benchmark::kMicrosecond);

static void MonsterRetreats(benchmark::State& state)
{
    CrowdedFight fight;
    Random random(33);
    const Dice dice = random.AsDice();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            MonsterWalks::RetreatCell(fight.Fight, fight.Board.Grid, *fight.Fight.Enemies[3], dice));
}
BENCHMARK(MonsterRetreats)->Unit(benchmark::kMicrosecond);
