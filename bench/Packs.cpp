#include "bench/Opening.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/PackPlace.hpp"

using namespace Quillmere;

/// A full pack, its pictures loaded, is drawn anew, styled and laid out, as after every move. Must stay below 4 ms.
static void PackRedrawn(benchmark::State& state)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    const RuntimeContainerPtr pack = game.services.Get<GameSession>().Containers.ActivePartyPacks().at(0);
    pack->Items.resize(2); // leaves what is worn
    for (std::uint8_t object = 84; pack->Items.size() < 22; object++)
        pack->Items.push_back(std::make_shared<RuntimeItem>(object, 2, ItemFlags::Poisoned));
    auto& menu = game.services.Get<InventoryMenu>();
    Forget(game.services.Get<IPackVisits>().OpenMemberAsync(0));
    game.Play(1);
    for (auto _ : state) {
        menu.PrimaryAction(PackPlace::FirstMember);
        game.panel.Update();
    }
}
BENCHMARK(PackRedrawn)->Unit(benchmark::kMillisecond);

/// In the enhanced look: a chest and a pack side by side, all pictures loaded, from the click to the first whole frame.
/// Must stay below 16 ms.
static void EnhancedPackOpened(benchmark::State& state)
{
    HeadlessGame game;
    GameOptions::Enhanced.Set(true);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    const RuntimeContainerPtr chest =
        game.services.Get<GameSession>().Containers.GetRuntimeContainerAt(2, 1364000, 1300000);
    const auto open = [&] {
        Forget(game.services.Get<IPackVisits>().OpenContainerAsync({.Container = chest, .Kind = {}}));
        game.Frames(3);
    };
    const auto close = [&] { game.Finish(game.services.Get<ScreenNavigator>().Clear()); };
    MeasureOpening(state, game, open, close);
}
BENCHMARK(EnhancedPackOpened)->Unit(benchmark::kMillisecond);
