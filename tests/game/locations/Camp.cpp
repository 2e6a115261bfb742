/*
 * Checks the calculations behind the camp screen without running a game: the party's figures, the
 * icons and shadow of the dial, the darkened palette, and which stone a pointer hits or chooses.
 * Apart from the latch, which remembers earlier frames, each check is a plain call with its
 * expected result.
 */
#include "game/locations/CampDial.hpp"
#include "game/locations/CampPartyStats.hpp"
#include "game/records/rules/EncampData.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(CampPartyStats, ShowsHowThePartyIs)
{
    EXPECT_EQ(CampPartyStats::NameColour(ActorConditions({.Healing = 5})), 0);
    EXPECT_EQ(CampPartyStats::NameColour(ActorConditions({.Drunk = 5})), 107);
    EXPECT_EQ(CampPartyStats::HealthStaminaText(40, 100), "40 of 100");
    // The callback gives the count for an object number; 5 of object 72 and 2 of object 74 make 7.
    EXPECT_EQ(CampPartyStats::RationsFor([](int object) { return object == 72 ? 5 : object == 74 ? 2 : 0; }), 7);
    EXPECT_EQ(CampPartyStats::CentreX(1), 1390);
}

TEST(EncampDial, MarksHoursPastMidnight)
{
    // Collects the stones with icon 3 in rising order, which is why a rest from 22 to 3 lists the
    // hours after midnight first. Both ends are marked, and a start of -1 marks nothing.
    const auto marked = [](int from, int to) {
        std::vector<int> hours;
        for (int stone = 0; stone < EncampDial::Stones; stone++) {
            if (EncampDial::IconFor(stone, -1, -1, from, to, -1) == 3)
                hours.push_back(stone);
        }
        return hours;
    };
    EXPECT_EQ(marked(22, 3), (std::vector{0, 1, 2, 3, 22, 23}));
    EXPECT_EQ(marked(5, 5), (std::vector{5}));
    EXPECT_EQ(marked(5, 7), (std::vector{5, 6, 7}));
    EXPECT_EQ(marked(-1, 7), (std::vector<int>{}));
    EXPECT_EQ(EncampDial::IconFor(5, 5, 5, 5, 7, 5), 2) << "the pointer wins";
    // Stone 9 lies outside the hours 5 to 7 and is marked because the last argument names it.
    EXPECT_EQ(EncampDial::IconFor(9, -1, 5, 5, 7, 9), 3);
    EXPECT_EQ(EncampDial::TargetTicksFor(EncampDial::HourFor(9)), 9 * 1800);
}

TEST(EncampDial, ThrowsAShadowByDay)
{
    // An hour has 1800 ticks, so the shadow runs from 6 to 18 o'clock, with a gap of 900 ticks
    // from noon on. The ends fit one entry for every 900 ticks: 21599 is 10799 after six, which
    // makes 11 whole steps, and 3 + 11 = 14.
    const std::pair<int, int> cases[] = {{10799, -1}, {10800, 3},  {21599, 14}, {21600, -1},
                                         {22499, -1}, {22500, 15}, {32400, 26}, {32401, -1}};
    for (const auto& [ticks, entry] : cases)
        EXPECT_EQ(EncampDial::ShadowArcPointFor(ticks), entry) << ticks;
}

TEST(EncampShadow, FindsTheNearestDarkerColour)
{
    // Entries 2 and 3 are equally far from 10, half of colour 1. Entry 150 is exactly 10 and still
    // isn't chosen, and it maps to itself.
    std::vector<EncampShadow::Rgb> palette(256, {63, 63, 63});
    palette[1] = {20, 20, 20};
    palette[2] = {9, 9, 9};
    palette[3] = {11, 11, 11};
    palette[4] = {0, 0, 0};
    palette[150] = {10, 10, 10};
    const auto table = EncampShadow::Table(palette, EncampShadow::DarkeningFor(63));
    EXPECT_EQ(table[1], 2) << "the earlier of two equals";
    EXPECT_EQ(table[2], 4);
    EXPECT_EQ(table[150], 150);
    // Without a table the entry comes back unchanged.
    EXPECT_EQ(EncampShadow::ShadedEntry({}, 1, 10), 1);
}

TEST(EncampStoneLatch, FollowsThePointer)
{
    EncampStoneLatch latch;
    // A stone is reported in the frame of the release, and it is the one under the pointer then:
    // pressed on 4 and let go on 5 gives 5.
    EXPECT_EQ(latch.Frame(4, true), -1);
    EXPECT_EQ(latch.Frame(5, true), -1);
    EXPECT_EQ(latch.Frame(5, false), 5);
    EXPECT_EQ(latch.Frame(5, false), -1) << "once";

    // A press that is let go off the stones is used up, so coming back to stone 4 later chooses
    // nothing.
    latch.Frame(4, true);
    latch.Frame(-1, true);
    latch.Frame(-1, false);
    EXPECT_EQ(latch.Frame(4, false), -1);
}

TEST(EncampData, FindsTheStoneUnderThePointer)
{
    // With these sizes a stone reaches from 4 before its entry to 12 past it, both included. The
    // first covers x from 96 to 112, so 112 hits it although the second begins at 106, and 95
    // misses. The bounds start at 60 - 4 = 56 and are 122 - 56 + 1 = 67 wide.
    const EncampData dial{.IconAnchorX = 8,
                          .IconAnchorY = 8,
                          .IconWidth = 16,
                          .IconHeight = 16,
                          .ClockEntries = {{100, 50}, {110, 50}, {60, 90}}};
    EXPECT_EQ(dial.ClockEntryAt(112, 62), 0);
    EXPECT_EQ(dial.ClockEntryAt(113, 62), 1);
    EXPECT_EQ(dial.ClockEntryAt(95, 46), EncampData::NoEntry);
    EXPECT_EQ(dial.ClockEntryNear(104, 40), 0) << "a finger lands above it";
    // The stones' middles are at x 104 and 114, so the second is nearer to 111, whereas the exact
    // test prefers the earlier entry.
    EXPECT_EQ(dial.ClockEntryNear(111, 54), 1) << "on both";
    EXPECT_EQ(dial.ClockEntryNear(104, 30), EncampData::NoEntry);
    EXPECT_EQ(dial.ClockHitBounds(), (EncampArea{56, 46, 67, 57}));
    EXPECT_EQ(EncampData().ClockHitBounds(), EncampArea());
}
