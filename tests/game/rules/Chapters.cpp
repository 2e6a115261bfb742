/*
 * Pins down the clock, flag and purse rules of a chapter change, then two chest rules that share
 * no state with them. Gold goes from one object into a byte buffer and from there into a second
 * object. What that one returns therefore comes from the saved bytes.
 */
#include "game/rules/ChapterTransition.hpp"
#include "game/rules/Chests.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ChapterTransition, BeginsAtTheNextMidnight)
{
    EXPECT_EQ(ChapterTransition::NextChapterStart(0), 43200);
    EXPECT_EQ(ChapterTransition::NextChapterStart(43199), 43200);
    // A time already on a boundary moves a whole 43200 on, so the result is later than the time
    // given.
    EXPECT_EQ(ChapterTransition::NextChapterStart(43200), 86400);
}

TEST(ChapterTransition, FlagsOfAChapterAreCleared)
{
    for (const auto& [key, isCleared] : {std::pair(399, false), {400, true}, {5199, true}, {5200, false}})
        EXPECT_EQ(ChapterTransition::IsCleared(key), isCleared) << key;
}

TEST(ChapterTransition, TheLastChapterEndsTheGame)
{
    EXPECT_FALSE(ChapterTransition::EndsTheGame(8));
    EXPECT_TRUE(ChapterTransition::EndsTheGame(ChapterTransition::NextChapter(8)));
}

TEST(ChapterFinishingGold, GivesTheOldPurseBack)
{
    ChapterFinishingGold gold;
    // Chapters 1 and 10 lie outside the range that is recorded, so their 500 is dropped and they
    // read back as 0.
    gold.RecordStartOf(1, 500);
    gold.RecordStartOf(10, 500);
    gold.RecordStartOf(4, 120);
    gold.RecordStartOf(9, -7);
    EXPECT_EQ(gold.AtStartOf(1), 0);
    EXPECT_EQ(gold.AtStartOf(10), 0);

    Data body(40);
    ASSERT_TRUE(gold.Save(body, 4));
    EXPECT_EQ(body[4 + ChapterTransition::FinishingGoldOffset(4)], std::byte{120});
    // From offset 4 the 36 bytes left are enough; from 5 there are 35, and Save refuses.
    EXPECT_FALSE(gold.Save(body, 5));
    EXPECT_FALSE(gold.Save(body, -1));
    ChapterFinishingGold loaded;
    loaded.Load(body, 4);
    EXPECT_EQ(loaded.AtStartOf(9), -7);
    EXPECT_EQ(loaded.PurseAfterRestore(4, 70), 70);
    // Chapter 5 gets the 120 recorded for 4. Nothing was recorded for 3 or 8, so asking for 4 or 9
    // leaves the current 70.
    EXPECT_EQ(loaded.PurseAfterRestore(5, 70), 120);
    EXPECT_EQ(loaded.PurseAfterRestore(9, 70), 70);
    // A load that runs past the end also wipes what was loaded before, hence 0 and not -7.
    loaded.Load(body, 5);
    EXPECT_EQ(loaded.AtStartOf(9), 0);
}

TEST(ChestTrap, IsDisarmedByWhoeverIsBetterThanItsLock)
{
    EXPECT_FALSE(ChestTrap::DisarmSucceeds(5, 5));
    EXPECT_TRUE(ChestTrap::DisarmSucceeds(6, 5));
}

TEST(ChestLock, ATrapComesBeforeARiddle)
{
    EXPECT_EQ(ChestLock::Resolve({}), ChestLockState::Open);
    // Absent lock data means Open, while data left at its defaults means Locked.
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData()), ChestLockState::Locked);
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData{.PuzzleChest = 1}), ChestLockState::Puzzle);
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData{.Flags = 4, .PuzzleChest = 1}), ChestLockState::Trapped);
}
