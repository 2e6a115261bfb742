/*
 * Checks the arithmetic of blows: chances from skill and gear, the bonus of what is on a weapon,
 * and how damage passes protection into stamina and health. The expected numbers depend on
 * whole-number rounding and on limits at both ends, so changing the order of two steps can shift a
 * result by a point. ApplyDamage changes its victim as well as returning an outcome, and both are
 * compared.
 */
#include "game/combat/rules/blows/CombatFormulas.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

TEST(CombatFormulas, Chances)
{
    using namespace CombatFormulas;
    EXPECT_EQ(DefenseRating(81, true, Blessed3), 23) << "a quarter, and 15% more";
    EXPECT_EQ(DefenseRating(81, false, Blessed3), 0) << "who is held can't evade";
    // A quarter of 250 is 62, and 15% more makes 71.3. Blessed1 adds nothing beside Blessed3.
    EXPECT_EQ(DefenseRating(250, true, Blessed3 | Blessed1), 71);

    EXPECT_EQ(ArmorRating(42, {}), 10);
    EXPECT_EQ(ArmorRating(42, CombatGear{.Rating = 45, .ClassGroupModifier = 10, .ConditionPercent = 50}), 35);
    // A quarter of 200 and the gear's 60 make 110, which is cut to 98.
    EXPECT_EQ(ArmorRating(200, CombatGear{.Rating = 60}), 98);

    const CombatGear sword{.Rating = 30, .ClassGroupModifier = -10, .ConditionPercent = 80, .Flags = Blessed2};
    // The 21 is the sword's 30, less 10 percent, at 80 percent condition: 21.6, rounded down.
    EXPECT_EQ(MeleeHitChance(40, sword, 10), 57) << "(40 + 21) * 1.1 - 10";
    EXPECT_EQ(MeleeHitChance(40, {}, 10), 30);
    EXPECT_EQ(MeleeHitChance(10, {}, 90), 2);
    EXPECT_EQ(MeleeHitChance(200, sword, 0), 98);

    EXPECT_EQ(RangedHitChance(50, 1, 5), 55);
    // Going from 1 to 7 costs 12 points. Unlike the melee chance, this one may fall to 0 and isn't
    // cut at 98.
    EXPECT_EQ(RangedHitChance(50, 7), 38);
    EXPECT_EQ(RangedHitChance(5, 12), 0);
    EXPECT_EQ(RangedHitChance(150, 1), 150);
}

// Bonuses don't add up: Enhanced2 with Frosted gives 15, just as much as if Frosted weren't there
// to add its 10. When protection cancels the bonus, nothing else on the weapon takes its place.
TEST(CombatFormulas, WhatIsOnAWeapon)
{
    const struct {
        ItemFlags on;
        int bonus; // for a base of 21
        ItemFlags protects;
        ItemFlags doesNot;
    } cases[] = {
        {Enhanced2 | Frosted, 15, Enhanced2, Frosted},
        {Enhanced1 | Poisoned, 42, Enhanced1, Poisoned},
        {Frosted, 10, Frosted, Flaming},
        {IronBlazed | Flaming, 21, Flaming, Frosted},
        {Flaming, 15, {}, Flaming | IronBlazed},
        {Poisoned, 10, Poisoned, Enhanced1},
        {Blessed1, 0, {}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(ToText(c.on));
        EXPECT_EQ(CombatFormulas::WeaponEnchantmentBonus(c.on, 21), c.bonus);
        EXPECT_EQ(CombatFormulas::EnchantmentAfterProtection(c.on, 21, c.doesNot), c.bonus);
        // An empty entry means the row names no protection that cancels the bonus, so there is
        // nothing to check.
        if (c.protects != ItemFlags{})
            EXPECT_EQ(CombatFormulas::EnchantmentAfterProtection(c.on, 21, c.protects), 0);
    }

    const CombatGear sword{.BaseDamage = 20, .ConditionPercent = 50, .Flags = Frosted};
    // Condition halves the base of 20 to 10, but Frosted adds half of the full 20: 7 + 10 + 10 =
    // 27. Protection takes away just the last 10.
    EXPECT_EQ(CombatFormulas::MeleeDamage(7, sword, {}), 27);
    EXPECT_EQ(CombatFormulas::MeleeDamage(7, sword, Frosted), 17);
    EXPECT_EQ(CombatFormulas::MeleeDamage(0, {}, {}), 1);
    EXPECT_EQ(CombatFormulas::MeleeDamage(250, sword, {}), 255);
}

// Stamina is used up before health: 8 points take 3 and then 5. The shield is subtracted before
// that, so 10 against a pool of 4 leaves 6. Weak and resistant both apply, and 10 becomes 7.
TEST(CombatFormulas, DamageComesThrough)
{
    const struct {
        const char* what;
        int damage;
        DamageProtection protection;
        std::vector<int> rolls;
        int stamina, health; // of 3 and 10
        DamageOutcome outcome;
    } cases[] = {
        {"stamina first", 8, {}, {}, 0, 5, {true, 8, 8, false, {}}},
        {"then all", 20, {}, {}, 0, 0, {true, 20, 13, true, {}}},
        {"nothing", 0, {.AbsorbPool = 4}, {}, 3, 10, {false, 0, 0, false, 4}},
        {"immune", 8, {.AbsorbPool = 4, .Immune = true}, {}, 3, 10, {false, 0, 0, false, 4}},
        {"armour", 8, {.ArmorRating = 50}, {}, 0, 9, {true, 4, 4, false, {}}},
        {"armour leaves a point or two", 1, {.ArmorRating = 98}, {1}, 1, 10, {true, 2, 2, false, {}}},
        {"a shield takes all", 10, {.AbsorbPool = 10}, {}, 3, 10, {false, 0, 0, false, 0}},
        {"a shield breaks", 10, {.AbsorbPool = 4}, {}, 0, 7, {true, 6, 6, false, {}}},
        {"negated, though the shield breaks",
         10,
         {.AbsorbPool = 4, .Negated = true},
         {},
         3,
         10,
         {true, 0, 0, false, {}}},
        {"weak", 5, {.WeakToDamageType = true}, {}, 0, 6, {true, 7, 7, false, {}}},
        {"weak and resistant",
         10,
         {.WeakToDamageType = true, .ResistsDamageType = true},
         {},
         0,
         6,
         {true, 7, 7, false, {}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The roll of 1 raises the point that armour lets through to 2.
        ScriptedDice dice(c.rolls);
        Combatant victim;
        victim.Stamina = 3;
        victim.Health = 10;
        EXPECT_EQ(CombatFormulas::ApplyDamage(victim, c.damage, c.protection, dice), c.outcome);
        EXPECT_EQ(victim.Stamina, c.stamina);
        EXPECT_EQ(victim.Health, c.health);
    }
}

} // namespace
