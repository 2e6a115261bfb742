/*
 * Checks what time does to an actor: hourly rest, illness and hunger, exhaustion, meals, recovery
 * from near death and growth of the maxima. UpkeepEngine works in place on the health and stamina
 * stats and on ActorConditions. The two stats count as one pool, which StatEngine::HealthPool adds
 * up, and NearDeath is set when that pool runs out.
 */
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/party/UpkeepEngine.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ActorCondition;

namespace {

constexpr int Walking = 0;
constexpr int Camp = 100;
constexpr int Inn = 133;

TEST(UpkeepEngine, AnHourPasses)
{
    // A camp lifts the pool from 79 to 80 but leaves 85 alone, while an inn still turns 90 into
    // 91. Poison of 10 costs 3 points and grows by 1; when it empties the pool, NearDeath becomes
    // 100 and Poisoned is cleared. Healing falls by 3 and stops at 0, so the last 2 are simply
    // used up.
    const struct {
        const char* what;
        int rest;
        SaveGameActorStatusEffectsData before;
        int pool;
        SaveGameActorStatusEffectsData after;
        int poolAfter;
    } cases[] = {
        {"on the road", Walking, {}, 50, {}, 50},
        {"at the inn", Inn, {}, 90, {}, 91},
        {"in a camp", Camp, {}, 79, {}, 80},
        {"which is no bed", Camp, {}, 85, {}, 85},
        {"poisoned", Walking, {.Poisoned = 10}, 50, {.Poisoned = 11}, 47},
        {"poison kills slowly", Walking, {.Poisoned = 10}, 3, {.NearDeath = 100}, 0},
        {"cured and resting", Inn, {.Sick = 10, .Healing = 20}, 50, {.Sick = 5, .Healing = 17}, 52},
        {"the last of the cure", Inn, {.Healing = 2}, 50, {}, 52},
        {"starving alone", Walking, {.Starving = 5}, 50, {.Starving = 5}, 48},
    };
    for (const auto& c : cases) {
        // Health takes the first 60 points and stamina the rest, so a pool of 90 becomes 60 and
        // 30.
        ActorStat health{.Base = static_cast<std::uint8_t>(std::min(c.pool, 60)), .Max = 60};
        ActorStat stamina{.Base = static_cast<std::uint8_t>(std::max(c.pool - 60, 0)), .Max = 40};
        ActorConditions conditions(c.before);
        UpkeepEngine::ApplyHour(health, stamina, conditions, 0, c.rest);
        EXPECT_EQ(StatEngine::HealthPool(health, stamina), c.poolAfter) << c.what;
        EXPECT_EQ(conditions.ToSaveData(), c.after) << c.what;
    }
}

TEST(UpkeepEngine, NobodyWalksForEver)
{
    EXPECT_EQ(UpkeepEngine::ExhaustionAfter(30599), ExhaustionLevel::Rested);
    EXPECT_EQ(UpkeepEngine::ExhaustionAfter(30600), ExhaustionLevel::Tired);
    EXPECT_EQ(UpkeepEngine::ExhaustionAfter(32400), ExhaustionLevel::Draining);

    ActorStat health{.Base = 6, .Max = 60};
    ActorStat stamina{.Max = 40};
    ActorConditions conditions;
    // Stamina is empty, so the first call takes 3 of the 6 health points and returns true. The
    // second takes the rest, returns false and sets NearDeath.
    EXPECT_TRUE(UpkeepEngine::ApplyExhaustion(health, stamina, 5, conditions));
    EXPECT_EQ(health.Base, 3);
    EXPECT_FALSE(UpkeepEngine::ApplyExhaustion(health, stamina, 5, conditions));
    EXPECT_TRUE(conditions.Has(NearDeath));
    EXPECT_EQ(UpkeepEngine::ExhaustionDrainFor(6), -2);
}

TEST(UpkeepEngine, EatsTheBestThatIsLeft)
{
    RuntimeContainer pack;
    // The numbers go in unsorted, yet the meals must come out from best to worst, and what is
    // eaten leaves the pack.
    for (const int food : {73, 74, 72})
        pack.Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{static_cast<std::uint8_t>(food), 1}));
    ActorConditions conditions;
    const auto eat = [&] { return UpkeepEngine::ConsumeRations(&pack, conditions, {}); };

    conditions.Set(Starving, 20);
    EXPECT_EQ(eat(), Meal::Rations);
    EXPECT_TRUE(conditions.None());
    EXPECT_EQ(eat(), Meal::SpoiledRations);
    EXPECT_EQ(conditions[Sick], 3);
    // The first meal cleared the hunger, so it is set again to show that poisoned food leaves it
    // at 20.
    conditions.Set(Starving, 20);
    EXPECT_EQ(eat(), Meal::PoisonedRations);
    EXPECT_EQ(conditions[Poisoned], 4);
    EXPECT_EQ(conditions[Starving], 20) << "it doesn't fill anybody";
    EXPECT_EQ(eat(), Meal::WentHungry);
    EXPECT_EQ(conditions[Starving], 25);
    EXPECT_EQ(UpkeepEngine::ConsumeRations(nullptr, conditions, {}), Meal::WentHungry);
}

TEST(UpkeepEngine, TheDyingComeBackFasterAndFaster)
{
    // The loss grows as the condition falls: 1 from 100, but 6 from 50. It ends at 0, and Healing
    // doubles the 6 to 12 further down.
    const std::pair<int, int> cases[] = {{100, 99}, {50, 44}, {5, 0}, {0, 0}};
    for (const auto& [before, after] : cases) {
        ActorConditions conditions;
        conditions.Set(NearDeath, before);
        UpkeepEngine::ApplyDailyNearDeathRecovery(conditions);
        EXPECT_EQ(conditions[NearDeath], after);
    }
    ActorConditions cared({.Healing = 9, .NearDeath = 50});
    UpkeepEngine::ApplyDailyNearDeathRecovery(cared);
    EXPECT_EQ(cared[NearDeath], 38);
}

TEST(UpkeepEngine, CharactersGrowEveryThirtyDays)
{
    EXPECT_TRUE(UpkeepEngine::IsGrowthDay(0));
    EXPECT_FALSE(UpkeepEngine::IsGrowthDay(29));
    EXPECT_TRUE(UpkeepEngine::IsGrowthDay(60));
    // A maximum stops at 250. Stamina has one point to gain, so the first call returns true, and
    // the second finds nothing to raise.
    ActorStat health{.Max = 250};
    ActorStat stamina{.Max = 249};
    EXPECT_TRUE(UpkeepEngine::ApplyPeriodicGrowth(health, stamina));
    EXPECT_FALSE(UpkeepEngine::ApplyPeriodicGrowth(health, stamina));
    EXPECT_EQ(health.Max, 250);
    EXPECT_EQ(stamina.Max, 250);
}

} // namespace
