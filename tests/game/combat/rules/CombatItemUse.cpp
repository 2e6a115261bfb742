/*
 * Checks which things from a pack can be used in a fight, given the place and the chapter, and
 * which message comes back for some that can't.
 */
#include "game/combat/rules/CombatItemUse.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatItemUse, WorksWhereItCan)
{
    // Number 3 has no use in a fight and gives null, so a caller must check before following the
    // pointer.
    EXPECT_EQ(CombatItemUse::For(3), nullptr);
    EXPECT_EQ(CombatItemUse::For(11)->Count, 2);
    EXPECT_TRUE(CombatItemUse::For(12)->Works(true, 7));
    EXPECT_FALSE(CombatItemUse::For(12)->Works(false, 8));
    EXPECT_FALSE(CombatItemUse::For(2)->Works(true, 1));
    EXPECT_TRUE(CombatItemUse::For(2)->Works(false, 8));
}

// A staff must be held and have something left in it. Underground in chapter 8 the missing sky is
// named first: 1800048 comes back, and 1800051 only above ground.
TEST(CombatItemPick, OfAPackInAFight)
{
    using enum ObjectType;
    const struct {
        const char* what;
        CombatItemPick::Picked item;
        bool underground;
        int chapter;
        CombatItemPick pick;
    } cases[] = {
        {"a thing for fights, whether it is held or not", {CombatItem, 15}, true, 8, {15}},
        {"a staff", {Staff, 4, true, 9}, true, 1, {4}},
        {"one that nobody holds", {Staff, 4, false, 9}, false, 1, {}},
        {"an empty one", {Staff, 4, true, 0}, false, 1, {}},
        {"one that needs the sky", {Staff, 2, true, 9}, true, 8, {0, 1800048}},
        {"where magic has run dry", {Staff, 2, true, 9}, false, 8, {0, 1800051}},
        {"one that is only a stick", {Staff, 1, true, 9}, false, 8, {0, 0}},
        {"bread", {Misc, 72}, false, 1, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CombatItemPick::Of(c.item, c.underground, c.chapter), c.pick) << c.what;
}

} // namespace
