/*
 * Measures how long a page of topics takes to appear. One dialogue is resolved so that there are
 * topics to ask about, then the page is shown and cleared once as a trial, and after that again
 * and again with only the showing timed.
 */
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
/// A page with sixteen topics whose pictures are loaded already is built, styled and laid out. Must stay below 10 ms.
void TopicsShown(benchmark::State& state)
{
    constexpr int learnsThem = 100148, asks = 100149;
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    IDialogManager& dialogs = game.services.Get<IDialogManager>();
    dialogs.ResolveById(learnsThem);
    const auto show = [&] {
        // Stays unfinished while the page is open; `clear` closes the dialog and then runs the
        // game until the task is done.
        Task<int> talk = dialogs.ShowById(asks);
        game.panel.Update();
        return talk;
    };
    const auto clear = [&](const Task<int>& talk) {
        dialogs.ClearDialog();
        game.Finish(talk);
    };
    const Task<int> first = show();
    if (!game.hand.Sees("Farewell"))
        state.SkipWithError("there is nothing to ask about");
    clear(first);
    for (auto _ : state) {
        const Task<int> talk = show();
        state.PauseTiming();
        clear(talk);
        state.ResumeTiming();
    }
}
BENCHMARK(TopicsShown)->Unit(benchmark::kMillisecond);
} // namespace
