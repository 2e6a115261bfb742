/*
 * Checks that a forecast stays rough: a hit chance becomes one to three pips, and damage becomes a
 * band.
 */
#include "game/combat/rules/CombatForecast.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatForecast, GuessesRoughly)
{
    const EnhancedCombatLayout layout;
    const std::pair<int, int> pips[] = {{67, 3}, {66, 2}, {34, 2}, {33, 1}, {0, 1}};
    for (const auto& [chance, shown] : pips)
        EXPECT_EQ(CombatForecast::HitPipsFor(chance, layout), shown) << chance;

    // A band includes its upper end: 100 still gives 71 to 100, while 0 shares the lowest band
    // with 2.
    const struct {
        int damage, low, high;
    } bands[] = {{0, 1, 2}, {2, 1, 2}, {3, 3, 5}, {12, 10, 14}, {100, 71, 100}, {150, 101, CombatForecast::NoLimit}};
    for (const auto& [damage, low, high] : bands)
        EXPECT_EQ(CombatForecast::DamageBandOf(damage, layout), std::pair(low, high)) << damage;
}

} // namespace
