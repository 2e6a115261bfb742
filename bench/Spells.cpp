#include "bench/Opening.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

using namespace Quillmere;

/// The pointer moves to another power in the ring: all is drawn anew and laid out. Must stay below 3 ms.
static void CastingRingPointedAt(benchmark::State& state)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    game.services.Get<GameSession>().Spells.CastMenuSchool = 0;
    Forget(game.services.Get<ISpellScreens>().CastInWorldAsync());
    game.Play(1);
    Hand hand(game.panel);
    hand.PointAt("#spell_symbol_0");
    hand.Press();
    hand.Release();
    game.Play(1);
    const Vec2 places[] = {game.hand.Find("#ring_5")->Bound().Centre(), game.hand.Find("#ring_9")->Bound().Centre()};
    int moves = 0;
    for (auto _ : state) {
        hand.Move(places[moves++ % 2]);
        game.panel.Update();
    }
    if (!game.hand.Sees("Cost: 6 Health+Stamina") && !game.hand.Sees("Cost: 10 Health+Stamina"))
        state.SkipWithError("Nothing was pointed at.");
}
BENCHMARK(CastingRingPointedAt)->Unit(benchmark::kMillisecond);

/// Opens the enhanced ring with its pictures loaded, from the click to the first whole frame. Must stay below 16 ms.
static void EnhancedCastingOpened(benchmark::State& state)
{
    HeadlessGame game;
    GameOptions::Enhanced.Set(true);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    const auto open = [&] {
        Forget(game.services.Get<ISpellScreens>().CastInWorldAsync());
        game.Play(0.3); // waits while it opens
    };
    const auto close = [&] {
        game.Finish(game.services.Get<ScreenNavigator>().Clear());
        game.Frames(2);
    };
    MeasureOpening(state, game, open, close);
}
BENCHMARK(EnhancedCastingOpened)->Unit(benchmark::kMillisecond);
