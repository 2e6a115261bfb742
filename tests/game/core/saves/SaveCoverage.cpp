/*
 * Checks that written byte ranges are merged and counted, and that a save reports what share of
 * its body they cover.
 */
#include "game/core/saves/SaveCoverage.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ByteCoverage, MergesWhatTouches)
{
    ByteCoverage coverage;
    EXPECT_EQ(coverage.AuthoredBytes(), 0);
    coverage.Add(100, 0);
    coverage.Add(100, -3);
    coverage.Add(16, 2);
    coverage.Add(10, 4);
    // Bytes 13 to 15 close the gap between 10..13 and 16..17, giving {10, 8}; byte 18 stays
    // unwritten, so 19 remains a range of its own.
    coverage.Add(12, 1);
    coverage.Add(13, 3);
    coverage.Add(19, 1);
    const std::vector<ByteCoverage::Range> expected{{10, 8}, {19, 1}};
    EXPECT_EQ(coverage.Ranges(), expected);
    EXPECT_EQ(coverage.AuthoredBytes(), 9);
}

TEST(SaveCoverage, TellsHowMuchWasPassedThrough)
{
    const SaveCoverage save{1000, 25, {{0, 25}}};
    EXPECT_EQ(ToText(save), "SaveCoverage { TotalBodyBytes = 1000, AuthoredBytes = 25, "
                            "AuthoredRanges = [Range { Start = 0, Length = 25 }], PassthroughBytes = 975, "
                            "PercentAuthored = 2.5 }");
    EXPECT_EQ(SaveCoverage().PercentAuthored(), 0);
}
