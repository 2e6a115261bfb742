/*
 * Checks that the first share is capped at one and the second at what remains, 60 and 80 of 100
 * giving 0.6 and 0.4, and that a whole of zero gives no shares.
 */
#include "game/ui/travel/pieces/PortraitRing.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(PortraitRing, ItsArcsNeverMeet)
{
    using PortraitRing::Shares;
    EXPECT_EQ(PortraitRing::Fractions(60, 80, 100), (Shares{0.6, 0.4}));
    EXPECT_EQ(PortraitRing::Fractions(120, 10, 100), (Shares{1, 0}));
    EXPECT_EQ(PortraitRing::Fractions(20, 30, 100), (Shares{0.2, 0.3}));
    EXPECT_EQ(PortraitRing::Fractions(20, 30, 0), (Shares{0, 0}));
}
