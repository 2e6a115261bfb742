/*
 * Checks that a part that can't be read is left out with a note in the log, while its caller
 * learns of it from the result and goes on. Repeated notes are dropped, and the notes for one file
 * are limited.
 */
#include "game/resources/LeaveOut.hpp"
#include "engine/base/Errors.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(LeaveOut, TellsOfEachThingOnce)
{
    const LogLines log;
    const auto fail = [] { throw Errors::InvalidData("It is torn."); };
    for (int evening = 0; evening < 2; evening++) {
        EXPECT_FALSE(ReadOrLeaveOut("A.DAT", "page 1", fail));
        EXPECT_TRUE(ReadOrLeaveOut("A.DAT", "page 2", [] {}));
        // The same page of another file is a thing of its own, so it gets its own line.
        EXPECT_FALSE(ReadOrLeaveOut("B.DAT", "page 1", fail));
    }
    EXPECT_EQ(log.Text(), "Information Copy: A.DAT is read without page 1: It is torn.\n"
                          "Information Copy: B.DAT is read without page 1: It is torn.");
}

TEST(LeaveOut, ADamagedFileDoesntFillTheLog)
{
    const LogLines log;
    for (int entry = 0; entry < 1000; entry++)
        LeaveOut("A.DAT", std::to_string(entry), "It is torn.");
    // Twenty entries are named, then one line stands for the other 980.
    EXPECT_EQ(log.All().size(), 21U);
    EXPECT_EQ(log.All().back(), "Information Copy: A.DAT is read without others, too.");
}
