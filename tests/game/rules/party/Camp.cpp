/*
 * Checks what a night in camp promises for given health, stamina and conditions, and when a
 * sickness is due to be cured.
 */
#include "game/rules/party/Camp.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CampOutlookRule, SaysWhetherANightIsWorthIt)
{
    using enum CampOutlook;
    // Health and stamina together reach 80 of 100 at 60 and 20, which is beyond what a camp gives;
    // 60 and 19 are not. Full values outrank even NearDeath.
    const struct {
        int health, stamina; // of 60 and 40
        SaveGameActorStatusEffectsData conditions;
        CampOutlook outlook;
    } cases[] = {
        {60, 40, {.NearDeath = 5}, FullyRested},
        {1, 0, {.NearDeath = 5}, NearDeath},
        {40, 0, {.Poisoned = 5}, LosesGround},
        {40, 0, {.Sick = 5}, NoGain},
        {40, 0, {.Sick = 5, .Healing = 5}, HealthFirst},
        {60, 20, {}, BeyondCamp},
        {60, 19, {}, StaminaNext},
        {59, 0, {}, HealthFirst},
    };
    for (const auto& c : cases) {
        const ActorStat health{.Base = static_cast<std::uint8_t>(c.health), .Max = 60};
        const ActorStat stamina{.Base = static_cast<std::uint8_t>(c.stamina), .Max = 40};
        EXPECT_EQ(CampOutlookRule::For(health, stamina, ActorConditions(c.conditions), 0), c.outlook)
            << c.health << " " << c.stamina;
    }
}

TEST(CampSickCure, CountsTheStrokesOfTheClock)
{
    // After 1799 and up to 23400 lie 13 multiples of 1800, after 1800 just 12.
    EXPECT_TRUE(CampSickCure::Due(true, 1799, 23400));
    EXPECT_FALSE(CampSickCure::Due(true, 1800, 23400));
    EXPECT_FALSE(CampSickCure::Due(false, 1799, 23400));
}

} // namespace
