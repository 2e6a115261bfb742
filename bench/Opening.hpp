#pragma once

#include "tests/support/HeadlessGame.hpp"

#include <benchmark/benchmark.h>

namespace Quillmere {

/// Measures how long an enhanced screen takes to open when its pictures are loaded. Closing it isn't counted.
template <class Open, class Close>
void MeasureOpening(benchmark::State& state, const HeadlessGame& game, const Open& open, const Close& close)
{
    open();
    close();
    bool hasOpened = true;
    for (auto _ : state) {
        open();
        state.PauseTiming();
        hasOpened &= game.hand.Sees("#enhanced_stone_frame");
        close();
        state.ResumeTiming();
    }
    if (!hasOpened)
        state.SkipWithError("Nothing has opened.");
}

} // namespace Quillmere
