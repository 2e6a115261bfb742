#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/rules/ChapterTransition.hpp"
#include "game/rules/Chests.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ChapterTransition, BeginsAtTheNextMidnight)
{
    EXPECT_EQ(ChapterTransition::NextChapterStart(0), 43200);
    EXPECT_EQ(ChapterTransition::NextChapterStart(43199), 43200);
    EXPECT_EQ(ChapterTransition::NextChapterStart(43200), 86400);
}

TEST(ChapterFinishingGold, GivesTheOldPurseBack)
{
    ChapterFinishingGold gold;
    gold.RecordStartOf(1, 500);
    gold.RecordStartOf(10, 500);
    gold.RecordStartOf(4, 120);
    gold.RecordStartOf(9, -7);
    EXPECT_EQ(gold.AtStartOf(1), 0);
    EXPECT_EQ(gold.AtStartOf(10), 0);

    Data body(40);
    ASSERT_TRUE(gold.Save(body, 4));
    EXPECT_FALSE(gold.Save(body, 5));
    EXPECT_FALSE(gold.Save(body, -1));
    ChapterFinishingGold loaded;
    loaded.Load(body, 4);
    EXPECT_EQ(loaded.AtStartOf(9), -7);
    EXPECT_EQ(loaded.PurseAfterRestore(4, 70), 70);
    EXPECT_EQ(loaded.PurseAfterRestore(5, 70), 120);
    EXPECT_EQ(loaded.PurseAfterRestore(9, 70), 70);
    loaded.Load(body, 5);
    EXPECT_EQ(loaded.AtStartOf(9), 0);
}

TEST(ChestLock, ATrapComesBeforeARiddle)
{
    EXPECT_EQ(ChestLock::Resolve({}), ChestLockState::Open);
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData()), ChestLockState::Locked);
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData{.PuzzleChest = 1}), ChestLockState::Puzzle);
    EXPECT_EQ(ChestLock::Resolve(SaveGameContainerLockData{.Flags = 4, .PuzzleChest = 1}), ChestLockState::Trapped);
}

TEST(ContainerLocator, TheSaveWinsOverWhatTheWorldBeganWith)
{
    const auto at = [](int zone, int minChapter, int maxChapter, int items) {
        SaveGameContainerData container;
        container.Location = {.Zone = static_cast<std::uint8_t>(zone),
                              .MinChapter = static_cast<std::uint8_t>(minChapter),
                              .MaxChapter = static_cast<std::uint8_t>(maxChapter),
                              .X = 100,
                              .Y = 200};
        container.NumberOfItems = static_cast<std::uint8_t>(items);
        return container;
    };
    const SaveGameZoneContainerStateData state{{{1, 0, {at(1, 1, 3, 10)}}, {2, 0, {at(1, 1, 9, 11)}}}};
    const FixedObjectSet shipped{"OBJFIXED.DAT", {at(2, 0, 15, 20), at(1, 0, 15, 21)}};
    const auto itemsAt = [&](int zone, int chapter, int x = 100) {
        const auto* found = ContainerLocator::FindContainerAtLocation(&state, &shipped, zone, x, 200, chapter);
        return found ? found->NumberOfItems : -1;
    };
    EXPECT_EQ(itemsAt(1, 3), 10);
    EXPECT_EQ(itemsAt(1, 4), 21); // the save's chest has gone; one in another zone's table doesn't count
    EXPECT_EQ(itemsAt(2, 4), 20);
    EXPECT_EQ(itemsAt(1, 3, 101), -1);
    EXPECT_EQ(ContainerLocator::FindContainerAtLocation(nullptr, nullptr, 1, 100, 200, 3), nullptr);
}
