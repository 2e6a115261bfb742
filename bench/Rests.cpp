/*
 * Times the camp: first whole frames while the party rests, then the making of the shaded picture
 * alone. HourOfRest starts a new game through Journey, puts the party in a poor state, opens the
 * camp and clicks to rest before its loop, so that every pass is one more frame of the same
 * running game.
 */
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/locations/rest/RestArt.hpp"
#include "game/locations/rest/ShadedPicture.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {

struct Journey : HeadlessGame {
    // The scripted dialogs are handed over as a setup step of HeadlessGame, because the body below
    // already needs them in place when it starts the new game.
    Journey() : HeadlessGame([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); })
    {
        Finish(services.Get<IGameFlow>().StartNewGame(false));
        Play(1);
    }
};

/// A frame of a rest: an hour passes, dial and table are drawn anew, styled and laid out. Must stay below 5 ms.
void HourOfRest(benchmark::State& state)
{
    constexpr int rest = 193, ration = 72;
    Journey game;
    GameSession& session = game.services.Get<GameSession>();
    for (const auto& pack : session.Containers.ActivePartyPacks())
        pack->Items.push_back(std::make_shared<RuntimeItem>(ration, 200));
    session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0])->Set(ActorCondition::NearDeath, 100);
    session.Party.HurtActiveParty(60 * 256);
    auto& camp = game.services.Get<CampMenu>();
    Forget(game.services.Get<CampMenu>().OpenAsync());
    game.Play(1);
    camp.PrimaryAction(rest);
    // Read only after the click, so that the time played while the camp opened isn't counted.
    const std::int64_t start = session.Progress.GameTimeIn2Seconds;
    for (auto _ : state)
        game.Frames(1);
    // The clock counts in steps of two seconds, so an hour has 1800 of them: 5400 steps passed are
    // shown as 3 hours.
    state.counters["hours"] = static_cast<double>(session.Progress.GameTimeIn2Seconds - start) / 1800;
}
// The count is fixed because the passes build on each other; otherwise faster machines would go
// further into the rest.
BENCHMARK(HourOfRest)->Unit(benchmark::kMillisecond)->Iterations(300);

/// The camp's picture as the dial's shadow shows it, which is made once. Must stay below 20 ms.
void CampInTheShadow(benchmark::State& state)
{
    HeadlessGame game;
    // Loaded once outside the loop, which leaves only the building of the picture to be timed.
    const RestArt art = RestArt::Load(game.services.Get<IResourceProviderService>(), "OPTIONS.PAL", "CampMenu");
    for (auto _ : state)
        benchmark::DoNotOptimize(ShadedPicture::Build(*art.Picture, *art.Pens, *art.Dial));
}
BENCHMARK(CampInTheShadow)->Unit(benchmark::kMillisecond);

} // namespace
