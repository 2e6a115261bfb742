#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/core/session/GameSession.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tools/dev/GameAssets.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

/// What a monster decides and does in its turn, its pack and all that follows from blows included.
static void MonsterTakesTurn(benchmark::State& state)
{
    const LogLines silent;
    const Tools::GameAssets assets(SampleGame());
    const auto files = FightFiles::LoadAsync(std::make_shared<AddressableResourceProviderService>(assets)).Result();
    const auto session = std::make_shared<GameSession>();
    std::shared_ptr<CombatRuntime> fight;
    std::uint64_t seed = 0;
    for (auto _ : state) {
        if (!fight || fight->State.Encounter.IsOver()) {
            state.PauseTiming();
            BeginSampleGame(*session);
            fight = std::make_shared<CombatRuntime>(
                session, std::make_shared<IFightStage>(), files,
                FightOpening{.Encounter = static_cast<int>(state.range(0)), .Seed = seed++});
            state.ResumeTiming();
        }
        for (const CombatantPtr& enemy : fight->State.Encounter.Enemies)
            fight->Monsters.TakeTurn(*enemy);
    }
    state.SetItemsProcessed(state.iterations() * static_cast<std::int64_t>(fight->State.Encounter.Enemies.size()));
}
// Seven moths who sing, and a sleepwalker who goes wherever it likes
BENCHMARK(MonsterTakesTurn)->ArgName("encounter")->Arg(9)->Arg(35)->Unit(benchmark::kMicrosecond);
