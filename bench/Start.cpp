/*
 * Times a single launch, from a fresh folder and unbuilt services to a title menu that is current
 * while the flow is no longer busy. The sound bank starts loading first, then the window and game
 * are made, the services built and the opening sequence started, after which frames run until the
 * menu is reached.
 */
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/core/Game.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// From the program's start until the title can be clicked. Must stay below a second.
static void StartToTitle(benchmark::State& state)
{
    OrvResourceSettings::SetGamePath(SampleGame().string());
    for (auto _ : state) {
        const TestFolder own;
        const auto bank = SoundBank::LoadAsync();
        const auto window = std::make_shared<HiddenWindow>(1280, 960);
        auto game = std::make_unique<Game>(Folders::Under(own), window);
        Services& services = game->services;
        services.Build();
        Forget(services.Share<StartSequence>()->RunAsync({.State = "MainMenuState"}));
        // Either condition alone would end too early or too late: the flow may be idle before the
        // menu is current, or the menu current while the flow is still busy.
        FrameLoop::Current().Run([&] {
            return services.Get<IGameFlow>().Busy() ||
                   services.Get<ScreenNavigator>().Current() != services.Share<MainMenu>();
        });
        // Taking the game down is kept out of the measured time.
        state.PauseTiming();
        game.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(StartToTitle)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);
