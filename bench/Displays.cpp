#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/dev/FightDisplay.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// An enhanced display of a fight against seven is filled anew, styled and laid out. Must stay below 2 ms, and cost
/// next to nothing when nothing has changed.
static void FightDisplayFilled(benchmark::State& state)
{
    HeadlessGame game;
    game.services.Get<GameFonts>().Install();
    const auto display = MakeCombatHud(game.services, game.panel.Open("fight", 0), state.range(0) != 0);
    const bool changes = state.range(1) != 0;
    const std::shared_ptr<const CombatHudModel> moments[] = {
        std::make_shared<const CombatHudModel>(Tools::MomentOfFight("swing")),
        std::make_shared<const CombatHudModel>(Tools::MomentOfFight(changes ? "theirs" : "swing"))};
    std::size_t next = 0;
    for (auto _ : state) {
        display->Show(moments[next++ % 2]);
        game.panel.Update();
    }
}
BENCHMARK(FightDisplayFilled)
    ->ArgNames({"phone", "changes"})
    ->ArgsProduct({{0, 1}, {1, 0}})
    ->Unit(benchmark::kMicrosecond);
