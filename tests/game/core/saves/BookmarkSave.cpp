/*
 * Checks the small rules of BookmarkSave that need no game: names of slots, compass icons and
 * confirming keys.
 */
#include "game/core/saves/BookmarkSave.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(BookmarkSave, NamesOfSlotsComeBack)
{
    EXPECT_EQ(BookmarkSave::FileNameForSlot(7), "SAVE07.GAM");
    EXPECT_EQ(BookmarkSave::FileNameForSlot(123), "SAVE123.GAM");
    for (int slot = 0; slot < 100; slot++)
        EXPECT_EQ(BookmarkSave::ParseSlot(BookmarkSave::FileNameForSlot(slot)), slot);
    // Case and blanks around a name are forgiven, but not three digits, even if FileNameForSlot
    // writes them.
    EXPECT_EQ(BookmarkSave::ParseSlot(" save07.gam "), 7);
    for (const char* name :
         {"", "  ", "SAVE7.GAM", "SAVE123.GAM", "SAVE+7.GAM", "SAVE 7.GAM", "GAME07.GAM", "SAVE07.BAK"})
        EXPECT_FALSE(BookmarkSave::ParseSlot(name)) << name;
}

TEST(BookmarkSave, TheMarkWalksInEightDirections)
{
    // Each eighth spans 8192 and adds four: 8191 gives 0, 8192 gives 4, 65535 gives 7 * 4 = 28.
    for (const auto& [yaw, icon] : {std::pair(0, 0), {2047, 0}, {6144, 0}, {8191, 0}, {8192, 4}, {65535, 28}})
        EXPECT_EQ(BookmarkSave::CompassIconFor(yaw), icon) << yaw;
}

TEST(BookmarkSave, ThreeKeysSayYes)
{
    for (const auto& [scanCode, accepts] : {std::pair(1, false), {28, true}, {76, true}, {77, false}, {82, true}})
        EXPECT_EQ(BookmarkSave::VerifyAccepts(scanCode), accepts) << scanCode;
}
