/*
 * Times how long a menu takes to be shown again, for three screens that differ only in the name
 * passed in. The menu is shown once through the navigator first, so that the loop doesn't pay for
 * the first showing.
 */
#include "game/ui/framework/ScreenNavigator.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/PlainMenu.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
struct Menu final : PlainMenu {};

/// A menu whose pictures are loaded already is built, styled and laid out. Must stay below 10 ms.
void OldScreenShown(benchmark::State& state, const char* name)
{
    HeadlessGame game([&](Services& services) { PlainMenu::Add<Menu>(services, {name}); });
    const auto menu = game.services.Share<Menu>();
    // A long list of 500 equal rows makes the menu heavier than an empty one.
    menu->items[196] = std::vector<std::string>(500, "Saltcellar, with the key");
    game.Finish(game.services.Get<ScreenNavigator>().ResetTo(menu));
    for (auto _ : state) {
        menu->Object().SetActive(false);
        menu->Object().SetActive(true);
        menu->Template().Build();
        game.panel.Update();
    }
}
BENCHMARK_CAPTURE(OldScreenShown, preferences, "PreferencesMenu")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OldScreenShown, save, "SaveGameMenu")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OldScreenShown, travel, "InGameScreen")->Unit(benchmark::kMillisecond);
} // namespace
