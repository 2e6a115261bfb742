/*
 * Pins the numbers that seed 7 gives and checks that seed 1 spreads its faces and reals evenly.
 */
#include "engine/base/Random.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Random, TheSameSeedRollsTheSameOnEveryMachine)
{
    Random random(7);
    const Dice dice = random.AsDice();
    std::vector<int> rolls(8);
    for (int& roll : rolls)
        roll = dice(100);
    EXPECT_EQ(rolls, (std::vector{38, 1, 90, 58, 45, 24, 46, 32}));
    // A die without faces gives 0 instead of failing.
    EXPECT_EQ(dice(0), 0);
    EXPECT_EQ(dice(-5), 0);
}

TEST(Random, EachFaceComesUpAboutAsOften)
{
    Random random(1);
    std::array<int, 6> faces{};
    double sum = 0;
    for (int i = 0; i < 60000; i++) {
        faces.at(static_cast<std::size_t>(random.Next(6)))++;
        sum += random.NextReal();
    }
    // With 10000 expected, the standard deviation is about 91, so 400 leaves room for more than
    // four of them.
    for (const int count : faces)
        EXPECT_NEAR(count, 10000, 400);
    EXPECT_NEAR(sum / 60000, 0.5, 0.01);
}
