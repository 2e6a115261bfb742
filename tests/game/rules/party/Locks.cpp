/*
 * Checks the rules for opening locks with picks and keys, and what becomes of a tool that breaks.
 * PicklockAttempt settles a try from the lock's score, the skill and the dice, and its result goes
 * to PicklockDrop, which takes the broken tool from whoever holds it. The dice are scripted, so
 * the order and number of rolls are checked too.
 */
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "game/ui/inventory/PicklockWorkingSet.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum PicklockAttempt::AttemptResult;

namespace {

TEST(KeyLocks, SayWhetherATryIsWorthIt)
{
    using enum KeyLocks::Assessment;
    // The lock's score comes first, the skill second. A score of 106 still has a key, 107 has
    // none, and NumberFor answers 0 where there is no key.
    EXPECT_EQ(KeyLocks::Assess(100, 100), WithinSkill);
    EXPECT_EQ(KeyLocks::Assess(100, 99), BeyondSkill);
    EXPECT_EQ(KeyLocks::Assess(106, 100), KeyOnly);
    EXPECT_EQ(KeyLocks::Assess(107, 0), BeyondEveryKey);
    EXPECT_EQ(KeyLocks::NumberFor(70), 7);
    EXPECT_EQ(KeyLocks::NumberFor(0), 0);
    EXPECT_EQ(KeyLocks::NumberFor(107), 0);
    EXPECT_EQ(KeyLocks::OpenedGlobal(7), 7267);
    const std::pair<int, int> tiers[] = {{50, 1}, {51, 2}, {81, 3}, {100, 3}, {101, 4}};
    for (const auto& [score, tier] : tiers)
        EXPECT_EQ(LockPicking::DifficultyTier(score), tier);
}

TEST(PicklockAttempt, WithLockpicks)
{
    // The first roll decides whether a failure teaches: at skill 60, 40 does and 41 doesn't. The
    // second decides whether the pick breaks: at 90 against 30, 40 breaks it and 41 doesn't. A
    // lock of 101 stays shut even for a skill of 150.
    const struct {
        const char* what;
        int lockScore, skill;
        std::vector<int> rolls;
        PicklockAttempt::Try expected;
    } cases[] = {
        {"skill above the score opens without a roll", 60, 61, {}, {Opened, 2}},
        {"skill equal to the score does not open", 60, 60, {41, 1}, {Failed, 0}},
        {"a failure can teach", 60, 60, {40, 1}, {Failed, 1}},
        {"only bad luck breaks a pick in an easy lock", 60, 60, {99, 0}, {ToolBroke, 0}},
        {"a hard lock breaks the pick", 90, 30, {99, 40}, {ToolBroke, 0}},
        {"or not", 90, 30, {99, 41}, {Failed, 0}},
        {"far more skill than the lock asks never breaks it", 101, 150, {0, 0}, {Failed, 1}},
    };
    for (const auto& c : cases) {
        std::size_t used = 0;
        // A roll too many makes at throw, and the check of used catches one too few.
        const Dice rnd = [&](int) { return c.rolls.at(used++); };
        EXPECT_EQ(PicklockAttempt::WithLockpicks(c.lockScore, c.skill, rnd), c.expected) << c.what;
        EXPECT_EQ(used, c.rolls.size()) << c.what;
    }
    EXPECT_EQ(PicklockAttempt::WithLockpicks(60, 60, {}), (PicklockAttempt::Try{Failed, 0}));
}

TEST(PicklockAttempt, AKeyOpensItsOwnLockOnly)
{
    constexpr int key = 68 - PicklockDrop::KeyObjectIdBase;
    const auto roll = [](int result) { return [=](int) { return result; }; };
    EXPECT_EQ(PicklockAttempt::WithKey(key, 60, 30, {}), Opened);
    EXPECT_EQ(PicklockAttempt::WithKey(key, 70, 30, {}), Failed);
    EXPECT_EQ(PicklockAttempt::WithKey(key, 70, 30, roll(20)), ToolBroke);
    EXPECT_EQ(PicklockAttempt::WithKey(key, 70, 30, roll(21)), Failed);
    constexpr int keyOnly = 63 - PicklockDrop::KeyObjectIdBase;
    EXPECT_EQ(PicklockAttempt::WithKey(keyOnly, 70, 0, roll(0)), Failed) << "no pick could take its place";
}

TEST(PicklockDrop, TakesWhatBrokeFromWhoeverHasIt)
{
    const auto with = [](std::vector<RuntimeItem> items) {
        auto container = std::make_shared<RuntimeContainer>();
        for (const RuntimeItem& item : items)
            container->Items.push_back(std::make_shared<RuntimeItem>(item));
        return container;
    };
    const auto panel = with({{80, 3}, {61, 2}});
    const auto ring = with({{61, 1}});
    const RuntimeContainerPtr packs[] = {with({{72, 1}}), with({{80, 2}}), with({{80, 1}, {61, 1}})};
    const auto breaks = [&](bool picks, PicklockAttempt::AttemptResult result) {
        return PicklockDrop::ApplyBreakage(result, picks ? 80 : 61, panel.get(), ring.get(), packs, {});
    };

    EXPECT_FALSE(breaks(true, Failed));
    EXPECT_TRUE(breaks(true, ToolBroke));
    // The break is taken off twice: from the stack shown in the panel, 3 to 2, and from the first
    // pack that has picks, 2 to 1.
    EXPECT_EQ(panel->Items[0]->Variable, 2);
    EXPECT_EQ(packs[1]->Items[0]->Variable, 1);
    EXPECT_EQ(packs[2]->Items[0]->Variable, 1);
    // The ring is searched before the packs. Its last key leaves the list altogether, so the next
    // break reaches the third pack.
    EXPECT_TRUE(breaks(false, ToolBroke));
    EXPECT_TRUE(ring->Items.empty());
    EXPECT_TRUE(breaks(false, ToolBroke));
    EXPECT_EQ(packs[2]->Items.size(), 1u) << "this one had found no room on the ring";
    EXPECT_FALSE(breaks(false, ToolBroke)) << "there is no other";
    ring->Items = {std::make_shared<RuntimeItem>(RuntimeItem{61, 3})};
    // Copying the vector shares the pointers, so both lists hold one object. It must be counted
    // down once, from 3 to 2, and not to 1.
    panel->Items = ring->Items; // the panel may show the very same key
    EXPECT_TRUE(breaks(false, ToolBroke));
    EXPECT_EQ(ring->Items[0]->Variable, 2);
    EXPECT_EQ(PicklockDrop::DialogFor(false, ToolBroke), 245);
    EXPECT_NEAR(PicklockDrop::VerdictDelaySeconds, 0.7393465540043346, 1e-15);
}

TEST(PicklockWorkingSet, ShowsTheLockAndOneStackOfPicks)
{
    using namespace PicklockWorkingSet;
    // Picks take one entry however many there are, so 3 and 7 make 4.
    EXPECT_EQ(EntryCount(3, 0), 3);
    EXPECT_EQ(EntryCount(3, 7), 4);
    EXPECT_EQ(LatchY(0), 204);
    EXPECT_EQ(LatchY(OpeningLatchOffsets.back()), 72);
}

} // namespace
