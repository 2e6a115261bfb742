/*
 * Checks the stock and the numbers of quarrels: how many a pack holds, which kind a shooter ends
 * up with, and what accuracy, flags and damage a kind gives. SelectKind asks a counting callback
 * and not the pack, so a test can say what is in stock. Scripted dice are used up in the order of
 * the damage calls.
 */
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(Quarrels, AreChosenAndCounted)
{
    RuntimeContainer pack;
    for (const auto& [object, count] : {std::pair{36, 12}, {42, 5}, {36, 3}, {12, 9}})
        pack.Items.push_back(std::make_shared<RuntimeItem>(
            RuntimeItem{static_cast<std::uint8_t>(object), static_cast<std::uint8_t>(count)}));
    const auto count = [&](int kind) { return Quarrels::Count(&pack, kind); };
    // Both stacks of object 36 count, 12 and 3. Object 42 adds 5 to make 20, and the 9 of object
    // 12 are no quarrels.
    EXPECT_EQ(count(0), 15);
    EXPECT_EQ(count(Quarrels::AnyKind), 20);
    EXPECT_EQ(Quarrels::Count(nullptr, 0), 0);

    const struct {
        // A request for 7 gives creature 1 nothing, but a FenDrossik its InnateKind.
        int creature, requested, kind;
    } cases[] = {
        {1, Quarrels::AnyKind, 3}, // the last that there is
        {1, 0, 0},
        {1, 7, Quarrels::None}, // used up
        {1, 8, Quarrels::None},
        {1, -2, Quarrels::None},
        {CreatureIds::FenDrossik, 7, Quarrels::InnateKind},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Quarrels::SelectKind(c.creature, c.requested, count), c.kind) << c.creature << ' ' << c.requested;
    EXPECT_EQ(Quarrels::SelectKind(1, Quarrels::AnyKind, [](int) { return 0; }), Quarrels::None);
    EXPECT_FALSE(Quarrels::Spends(Quarrels::InnateKind));
}

TEST(Quarrels, TheirNumbers)
{
    EXPECT_EQ(Quarrels::EffectiveSkill(40, 30, 50), 55);
    ObjectInfoSet objects;
    // Each object's accuracy is its own number, so the result tells which object was looked up.
    for (int object = 36; object <= 43; object++)
        objects.Items.push_back({.SwingAccuracy_ArmorMod_BowAccuracy = object, .Number = object});
    for (const auto& [kind, accuracy] :
         {std::pair{2, 38}, {Quarrels::FlamingKind, 36}, {5, 0}, {Quarrels::ThrownRockKind, 37}})
        EXPECT_EQ(Quarrels::AccuracyOf(kind, objects), accuracy) << kind;
    for (const auto& [kind, knockback, flags] :
         {std::tuple{0, 1, 0x540}, {3, 1, 0x548}, {4, 2, 0x541}, {7, 1, 0x540}}) {
        EXPECT_EQ(Quarrels::KnockbackFor(kind), knockback);
        EXPECT_EQ(Quarrels::DamageFlagsFor(kind), flags);
    }

    ScriptedDice dice({6, 19});
    // Roll 6 makes 11 and roll 19 makes 34, so 5 and 15 are added and the 99s ignored. Kind 0 adds
    // 12 and 5 without a roll.
    EXPECT_EQ(Quarrels::RangedDamage(Quarrels::InnateKind, 99, 99, dice), 11);
    EXPECT_EQ(Quarrels::RangedDamage(Quarrels::ThrownRockKind, 99, 99, dice), 34);
    EXPECT_EQ(Quarrels::RangedDamage(0, 12, 5, dice), 17);
    EXPECT_EQ(Quarrels::RangedDamage(0, 12, {}, dice), std::nullopt);
}

} // namespace
