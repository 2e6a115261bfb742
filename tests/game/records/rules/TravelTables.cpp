/*
 * Checks that the travel tables give a usable answer even for numbers outside them: no range, no
 * pointer or the nearest entry.
 */
#include "game/records/rules/TravelTables.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(TravelTables, AnswerForAnyNumber)
{
    DetectData detect;
    EXPECT_EQ(detect.GetRange(6, false), 0);
    detect.Locations.resize(2);
    detect.Locations[0].DetectRanges[6] = 100;
    detect.Locations[1].DetectRanges[6] = 50;
    // The flag picks the location, false the first and true the second.
    EXPECT_EQ(detect.GetRange(6, false), 100);
    EXPECT_EQ(detect.GetRange(6, true), 50);
    EXPECT_EQ(detect.GetRange(200, false), 0);
    EXPECT_FALSE(detect.IsInteractable(7, false));

    FilterData filter;
    EXPECT_EQ(filter.DrawDistancesFor(DetailLevel::High), nullptr);
    filter.DetailLevels.resize(4);
    // Levels past the end take the last entry and negative ones the first, but an empty table
    // gives null.
    EXPECT_EQ(filter.DrawDistancesFor(static_cast<DetailLevel>(7)), &filter.DetailLevels[3].DrawDistances);
    EXPECT_EQ(filter.DrawDistancesFor(static_cast<DetailLevel>(-1)), &filter.DetailLevels[0].DrawDistances);

    const MovementData movement{.StepDistances = {1, 2, 3}, .TurnAngles = {4, 5, 6}, .SecondsPerStep = {7, 8, 9}};
    EXPECT_EQ(movement.StepDistanceFor(StepSize::Medium), 2);
    EXPECT_EQ(movement.TurnAngleFor(TurnSize::Large), 6);
    // Step sizes are held to the last entry in the same way.
    EXPECT_EQ(movement.SecondsPerStepFor(static_cast<StepSize>(99)), 9);
}
