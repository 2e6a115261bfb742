#include "game/combat/rules/board/ArenaLayout.hpp"

#include "engine/base/Random.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

// Turns a zone's ground into a board, which must fit into a frame while the screen is dark. The argument is how many of
// a hundred cells are closed; when two halves don't meet, all ways are searched.
static void BoardLaidOut(benchmark::State& state)
{
    Random random(32);
    std::vector<CombatGrid> grounds(20);
    for (CombatGrid& ground : grounds) {
        for (const BoardCell cell : CombatGrid::ByRow) {
            if (cell.Row == 6 || random.Next(100) < state.range(0))
                ground.SetTerrain(cell, CombatTerrain::OutOfBounds);
        }
    }
    std::size_t next = 0;
    for (auto _ : state) {
        const CombatGrid& ground = grounds[next++ % grounds.size()];
        CombatGrid grid;
        benchmark::DoNotOptimize(ArenaLayout::Build(grid, [&](BoardCell cell) { return !ground.IsBlocked(cell); }));
    }
}
BENCHMARK(BoardLaidOut)->Arg(0)->Arg(20)->Arg(40)->Unit(benchmark::kMillisecond);
