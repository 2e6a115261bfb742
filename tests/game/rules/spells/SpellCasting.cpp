/*
 * Checks whether a spell can be cast, with how much power, and what the cast takes from the
 * caster. One SpellCastContext carries the circumstances, such as chapter, place, time and pack,
 * through IsCastable, GetPowerRange and ApplyCost. ApplyCost takes the points from the health and
 * stamina stats themselves. In chapter 8 a staff takes part as well: it must be held for casting,
 * and its Variable limits the power and is used up by the cost.
 */
#include "game/rules/spells/SpellCasting.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

RuntimeContainerPtr Pack(std::initializer_list<RuntimeItem> items)
{
    auto pack = std::make_shared<RuntimeContainer>();
    // Lets HasChanged tell later whether a cast has touched the pack.
    pack->ContentChanged = ChangeListener();
    for (const RuntimeItem& item : items)
        pack->Items.push_back(std::make_shared<RuntimeItem>(item));
    return pack;
}

constexpr int At(int hour, int minute)
{
    // Time runs in steps of two seconds, 1800 to the hour and 30 to the minute: 7:59 is 14370 and
    // 8:00 is 14400.
    return hour * 1800 + minute * 30;
}

TEST(SpellCasting, WhatCanBeCast)
{
    constexpr int rope = 82, lastChapter = 8;
    const Spell plain{.MinimumCost = 5, .ObjectId = -1};
    const Spell withRope{.MinimumCost = 5, .ObjectId = rope};
    const Spell summon{.MinimumCost = 5, .TargetingType = 6, .ObjectId = -1};
    // By the rule in the PowerRange test a Variable of 6 allows a power of 5, just the MinimumCost
    // of these spells. packed differs in the flag alone, so it is the flag that decides.
    const RuntimeItem held{.ObjectId = 1, .Variable = 6, .ItemFlags = ItemFlags::Equipped};
    const RuntimeItem packed{.ObjectId = 1, .Variable = 6};
    // The pool must exceed the MinimumCost of 5, so 6 is the least that works. Spell 26 can be
    // cast from 17:00 until just before 8:00. Seven actors in a fight leave no room for another,
    // which stops spell 22 and also spell 1, although the latter is given the same plain Spell as
    // 10.
    const struct {
        const char* what;
        int id;
        // Refers to the spells above, which have to outlive the table.
        const Spell& spell;
        SpellCastContext context;
        bool castable;
    } cases[] = {
        {"the last point is never spent", 10, plain, {.HealthStaminaPool = 5}, false},
        {"one more is enough", 10, plain, {.HealthStaminaPool = 6}, true},
        {"without a pack there is no rope", 10, withRope, {.HealthStaminaPool = 6}, false},
        {"with the rope", 10, withRope, {.Inventory = Pack({{rope, 1}}), .HealthStaminaPool = 6}, true},
        {"in the last chapter nothing goes without a staff",
         10,
         plain,
         {.Chapter = lastChapter, .HealthStaminaPool = 40},
         false},
        {"nor with one in the pack",
         10,
         plain,
         {.Chapter = lastChapter, .Inventory = Pack({packed}), .HealthStaminaPool = 40},
         false},
        {"it must be held",
         10,
         plain,
         {.Chapter = lastChapter, .Inventory = Pack({packed, held}), .HealthStaminaPool = 40},
         true},
        {"lightning needs a sky", 5, plain, {.IsUnderground = true, .HealthStaminaPool = 6}, false},
        {"and has one", 5, plain, {.HealthStaminaPool = 6}, true},
        {"a light for caves", 2, plain, {.IsUnderground = true, .HealthStaminaPool = 6}, true},
        {"only for caves", 2, plain, {.HealthStaminaPool = 6}, false},
        {"night light at 7:59", 26, plain, {.GameTimeIn2Seconds = At(7, 59), .HealthStaminaPool = 6}, true},
        {"at 8:00", 26, plain, {.GameTimeIn2Seconds = At(8, 0), .HealthStaminaPool = 6}, false},
        {"at 16:59", 26, plain, {.GameTimeIn2Seconds = At(16, 59), .HealthStaminaPool = 6}, false},
        {"at 17:00", 26, plain, {.GameTimeIn2Seconds = At(17, 0), .HealthStaminaPool = 6}, true},
        {"never in caves", 26, plain, {.IsUnderground = true, .HealthStaminaPool = 6}, false},
        {"no room for a creature", 22, summon, {.HealthStaminaPool = 6, .CombatActorCount = 7}, false},
        {"nor for a decoy", 1, plain, {.HealthStaminaPool = 6, .CombatActorCount = 7}, false},
        {"which doesn't matter to others", 10, plain, {.HealthStaminaPool = 6, .CombatActorCount = 7}, true},
        {"room for one more", 22, summon, {.HealthStaminaPool = 6, .CombatActorCount = 6}, true},
    };
    // Taken by value, because Learn writes into the context and the table is const.
    for (auto c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_FALSE(SpellCasting::IsCastable(c.id, c.spell, c.context)) << "not known yet";
        SpellBook::Learn(c.context.KnownSpells, c.id);
        EXPECT_EQ(SpellCasting::IsCastable(c.id, c.spell, c.context), c.castable);
    }
}

TEST(SpellCasting, PowerRange)
{
    const RuntimeItem staff{.ObjectId = 1, .Variable = 4};
    // The upper end is the smallest of MaximumCost, the pool less its last point and, in chapter
    // 8, the staff's Variable less one: a pool of 7 gives 6, a Variable of 4 gives 3. A pool of 2
    // gives {2, 1}, and this reversed range is what IsEmpty recognises. A missing staff sets no
    // limit here; it is IsCastable that refuses the cast.
    const struct {
        const char* what;
        SpellCastContext context;
        PowerRange range;
    } cases[] = {
        {"all but the last point", {.HealthStaminaPool = 7}, {2, 6}},
        {"the spell's own limit", {.HealthStaminaPool = 30}, {2, 10}},
        {"one power only", {.HealthStaminaPool = 3}, {2, 2}},
        {"none", {.HealthStaminaPool = 2}, {2, 1}},
        {"a staff limits it, also in the pack",
         {.Chapter = 8, .Inventory = Pack({staff}), .HealthStaminaPool = 40},
         {2, 3}},
        {"but first the one that is held",
         {.Chapter = 8,
          .Inventory = Pack({{.ObjectId = 1}, {.ObjectId = 1, .Variable = 40, .ItemFlags = ItemFlags::Equipped}}),
          .HealthStaminaPool = 40},
         {2, 10}},
        {"who has no staff isn't limited", {.Chapter = 8, .HealthStaminaPool = 40}, {2, 10}},
        {"nor is anybody earlier", {.Chapter = 7, .Inventory = Pack({staff}), .HealthStaminaPool = 40}, {2, 10}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const PowerRange range = SpellCasting::GetPowerRange({.MinimumCost = 2, .MaximumCost = 10}, c.context);
        EXPECT_EQ(range, c.range);
        EXPECT_EQ(range.IsFixed(), c.range.Minimum == c.range.Maximum);
        EXPECT_EQ(range.IsEmpty(), c.range.Minimum > c.range.Maximum);
    }
}

TEST(SpellCasting, TheCasterPays)
{
    ActorStat health{.Base = 30, .Max = 30}, stamina{.Base = 10, .Max = 30};
    ActorConditions conditions;
    SpellCastContext context{
        .Chapter = 8, .Inventory = Pack({{1, 9}, {1, 3, ItemFlags::Equipped}}), .HealthStaminaPool = 40};

    // A cost of 0 answers with Pool 0, not with the 40 that are there, so this result doesn't tell
    // what the caster has left.
    EXPECT_EQ(SpellCasting::ApplyCost(context, 0, health, stamina, &conditions).Pool, 0) << "nothing to pay";
    EXPECT_EQ(StatEngine::HealthPool(health, stamina), 40);
    EXPECT_FALSE(HasChanged(*context.Inventory));

    const auto paid = SpellCasting::ApplyCost(context, 5, health, stamina, &conditions);
    EXPECT_EQ(paid.Pool, 35);
    EXPECT_FALSE(paid.Collapsed);
    EXPECT_EQ(StatEngine::HealthPool(health, stamina), 35);
    // The cost of 5 is more than its 3, so the Variable stops at 0 instead of going below.
    EXPECT_EQ(context.Inventory->Items[1]->Variable, 0) << "the staff that is held has no more to give";
    EXPECT_EQ(context.Inventory->Items[0]->Variable, 9);
    EXPECT_TRUE(HasChanged(*context.Inventory)) << "its screen must hear of it";

    // Paying all 35 takes the last point too, which GetPowerRange would not offer. ApplyCost
    // carries it out all the same and reports the collapse.
    EXPECT_TRUE(SpellCasting::ApplyCost(context, 35, health, stamina, &conditions).Collapsed);
    EXPECT_EQ(conditions[ActorCondition::NearDeath], 100);
}

} // namespace
