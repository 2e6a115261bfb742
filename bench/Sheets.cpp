#include "game/core/saves/IGameStateLoader.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/ui/party/CharacterSheetScreen.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// A full sheet, its pictures loaded, is drawn anew, styled and laid out, as after every click. Must stay below 4 ms.
static void SheetRedrawn(benchmark::State& state)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    auto& screen = game.services.Get<CharacterSheetScreen>();
    Forget(screen.RunAsync(2));
    game.Play(1);
    for (auto _ : state) {
        screen.PrimaryAction(SkillEmphasis::FirstRowActionId);
        game.panel.Update();
    }
}
BENCHMARK(SheetRedrawn)->Unit(benchmark::kMillisecond);
