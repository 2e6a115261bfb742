/*
 * Checks how a walk is found on a road map and how it is then played back in time. Maps written as
 * strings answer the question whether a point is road, so a case can list the exact poses it
 * expects. The first test looks at the path alone; the second gives a hand-written path and a pace
 * to the timing functions and so doesn't depend on the search.
 */
#include "game/ui/travel/map/TownApproach.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

using TownApproach::Pace, TownApproach::Pose;

static constexpr int North = 0, West = 0x4000;

/// A road in letters: the first line is the north, each letter a cell.
static RoadTravel::IsRoad Roads(std::vector<std::string> rows)
{
    return [rows = std::move(rows)](int x, int y) {
        // Strings run from north to south while y grows northwards, so rows are counted from the
        // end: of three strings, y = 800 takes index 3 - 1 - 0 = 2, the last. Division rounds
        // towards zero, which would put -1 into cell 0, hence the separate sign checks below.
        const int column = x / RoadTravel::CellSize, row = static_cast<int>(rows.size()) - 1 - y / RoadTravel::CellSize;
        return x >= 0 && y >= 0 && row >= 0 && column < std::ssize(rows[0]) && rows[row][column] == '#';
    };
}

static Pose Cell(int column, int row, int heading)
{
    // The middle of the cell: column 2, row 1 gives 4000, 2400.
    return {column * 1600 + 800, row * 1600 + 800, static_cast<std::uint16_t>(heading)};
}

TEST(TownApproach, FollowsTheRoadToItsEnd)
{
    const auto bend = Roads({"###..", "..#..", "..#.."});
    EXPECT_EQ(TownApproach::WalkPath(Cell(2, 0, North), bend),
              (TownApproach::Path{Cell(2, 0, North), Cell(2, 1, North), Cell(2, 2, West), Cell(1, 2, West),
                                  Cell(0, 2, West)}));
    const auto fork = Roads({"#####", "..#..", "..#.."});
    // With road on both sides and none ahead the walk ends at the junction, still facing north.
    EXPECT_EQ(TownApproach::WalkPath(Cell(2, 0, North), fork).back(), Cell(2, 2, North));
    EXPECT_EQ(TownApproach::WalkPath(Cell(2, 0, 0x1234), bend).size(), 1u) << "no road leads there";
    // 3200 / 1600 is still column 2, which is road: standing on a road cell is not enough for a
    // walk.
    EXPECT_EQ(TownApproach::WalkPath({2 * 1600, 800, North}, bend).size(), 1u) << "beside the road";
    // Where everything is road the walk would never end, so this shows its cap: the start and 1000
    // poses more.
    EXPECT_EQ(TownApproach::WalkPath(Cell(0, 0, North), [](int, int) { return true; }).size(), 1001u);
}

TEST(TownApproach, WalksInBeats)
{
    const TownApproach::Path path{Cell(2, 0, North), Cell(2, 1, West), Cell(1, 1, West)};
    const Pace pace{.Step = 800, .Turn = 0x1000};
    // Two cells of 1600 at 800 a beat take 2 * 2 beats. The quarter turn is 0x4000 / 0x1000 = 4
    // units and goes twice as fast, so 2 beats. One beat of standing at each end makes 8, which is
    // why the pose at beat 1 is still the first.
    EXPECT_EQ(TownApproach::BeatsFor(path, pace), 2 * 2 + 2 + 4 / 2.0);
    const struct {
        double beats;
        Pose pose;
    } moments[] = {
        {0, path[0]},
        {1, path[0]},
        {2, {2 * 1600 + 800, 1600, North}},
        {4, Cell(2, 1, West / 2)}, // half of the turn
        {5, path[1]},
        {6, {2 * 1600, 1600 + 800, West}},
        {8, path[2]},
        {99, path[2]},
    };
    for (const auto& [beats, pose] : moments)
        EXPECT_EQ(TownApproach::PoseAt(path, pace, beats), pose) << beats;
    EXPECT_EQ(TownApproach::PoseAt({path[0]}, pace, 3), path[0]);
    EXPECT_DOUBLE_EQ(TownApproach::SecondsPerBeat(20), 0.0645);
    EXPECT_DOUBLE_EQ(TownApproach::SecondsPerBeat(100), 0.03);
}

} // namespace Quillmere
