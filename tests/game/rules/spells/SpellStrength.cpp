/*
 * Checks what a spell costs, how strong it comes out and how its targeting type steers the cast,
 * mostly by tables of inputs and expected results. The first three tests follow the numbers: a
 * cost becomes a power, and a power with the spell's own factor becomes a magnitude or a duration.
 * The last one sends the types 0 to 9 through the rules for aim, delivery, skill, missing and
 * billing, which take the same type number and have to agree on it.
 */
#include "game/rules/spells/SpellStrength.hpp"

#include "game/rules/spells/SpellCastTail.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(SpellStrength, PowerOfACast)
{
    // The surcharge adds half the cost before the doubling for weak: 5 + 2 = 7, then 14. The other
    // way round 5 would end at 15. For -5 it is -5 - 3 = -8, doubled to -16, and the result comes
    // out without its sign.
    const struct {
        int cost;
        bool surcharged, weak;
        int effective;
    } cases[] = {
        {5, false, false, 5},  {5, true, false, 7},  {5, true, true, 14},
        {-5, false, true, 10}, {-5, true, true, 16}, // halves go down, so a half of -5 is -3
    };
    for (const auto& c : cases)
        EXPECT_EQ(SpellCostModifiers::Effective(c.cost, c.surcharged, c.weak), c.effective) << c.cost;
}

TEST(SpellStrength, Magnitude)
{
    using enum SpellCalculation;
    constexpr int plain = 10, lightning = 5, tempest = 21;
    // For CostTimesDamage a positive damage multiplies the cost, 4 * 10 = 40, and a negative one
    // divides it, 10 / 3 = 3. Dividing 32767 by 32768 would round down to 0, yet 1 is expected
    // there. CombatGridElement multiplies by a negative damage as well, so -3 gives -30.
    const struct {
        const char* what;
        int spell;
        SpellCalculation calculation;
        int damage, cost;
        bool metal;
        int magnitude;
    } cases[] = {
        {"a fixed amount", plain, FixedAmount, 12, 3, false, 12},
        {"lightning finds metal", lightning, FixedAmount, 12, 3, true, 12},
        {"or nothing", lightning, FixedAmount, 12, 3, false, 0},
        {"times the power", plain, CostTimesDamage, 4, 10, false, 40},
        {"nothing of nothing", plain, CostTimesDamage, 0, 10, false, 0},
        {"a part of the power", plain, CostTimesDamage, -3, 10, false, 3},
        {"the lowest factor", plain, CostTimesDamage, -32768, 32767, false, 1},
        {"on the board", plain, CombatGridElement, -3, 10, false, -30},
        {"lasting effects do no damage", plain, CostTimesDuration, 4, 10, false, 0},
        {"no figure to show", tempest, Special2, 4, 10, false, 1000},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const Spell spell{.Calculation = c.calculation, .Damage = c.damage};
        EXPECT_EQ(SpellEffectMagnitude::Calculate(spell, c.spell, c.cost, c.metal), c.magnitude);
    }
}

TEST(SpellStrength, Duration)
{
    EXPECT_EQ(SpellEffectApplication::DurationMagnitude(7, 3), 21);
    EXPECT_EQ(SpellEffectApplication::DurationMagnitude(7, 0), 0);
    // A negative factor divides here too, and 7 / 2 is rounded down to 3. Unlike the magnitude, a
    // duration may shrink to 0 this way.
    EXPECT_EQ(SpellEffectApplication::DurationMagnitude(7, -2), 3);
    EXPECT_EQ(SpellEffectApplication::DurationMagnitude(7, -32768), 0);
    EXPECT_EQ(SpellEffectApplication::AdjustDurationForTarget(3, true), 3);
    EXPECT_EQ(SpellEffectApplication::AdjustDurationForTarget(3, false), 4) << "has acted already";
}

TEST(SpellStrength, ByTargetingType)
{
    using enum SpellTargetingRules::Aim;
    using enum SpellCastTail::Delivery;
    const struct {
        int type;
        SpellTargetingRules::Aim aim;
        SpellCastTail::Delivery delivery;
        bool teaches, needsNobody;
        int billed; // of 4, grown to 6
    } cases[] = {
        {0, LivingActor, DamageTarget, true, false, 4},  {1, LivingActor, DamageTarget, false, false, 4},
        {2, NamedCharacter, Heal, true, false, 6},       {3, NamedCharacter, DamageTarget, true, false, 4},
        {4, LivingActor, DamageTarget, false, false, 4}, {5, ClearGround, ChargeOnly, false, true, 4},
        {6, ClearGround, ChargeOnly, false, true, 4},    {7, DownedActor, DamageTarget, true, false, 4},
        {8, Crystal, ChargeOnly, true, true, 4},         {9, LivingActor, DamageTarget, false, false, 4},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.type);
        EXPECT_EQ(SpellTargetingRules::AimOf(c.type), c.aim);
        EXPECT_EQ(SpellTargetingRules::CastsWithoutATarget(c.type), c.needsNobody);
        EXPECT_EQ(SpellCastTail::DeliveryFor(c.type), c.delivery);
        EXPECT_EQ(SpellEffectApplication::AwardsCastingSkill(c.type), c.teaches);
        EXPECT_EQ(SpellHitResolution::CanMiss(c.type, false, true), c.type == 0);
        // Type 2, the one that heals, is billed the grown amount of 6 instead of 4. It is also the
        // one type for which the caster pays when the first flag of CasterPays is set.
        EXPECT_EQ(SpellCastTail::AmountBilled(4, 6, c.type), c.billed);
        EXPECT_TRUE(SpellCastTail::CasterPays(false, c.type));
        EXPECT_EQ(SpellCastTail::CasterPays(true, c.type), c.type == 2);
    }
    EXPECT_FALSE(SpellHitResolution::CanMiss(0, true, true)) << "thrown back at its caster";
    EXPECT_FALSE(SpellHitResolution::CanMiss(0, false, false));
}

} // namespace
