/*
 * Checks the arithmetic of moving about: finding and following roads, the patterns roaming things
 * walk in, and the exact size of single steps. The road tests draw a few cells as text, which
 * Drawn turns into the predicate that the road functions ask. Headings are 16-bit turns that grow
 * counter-clockwise from north, so 0x4000 is west and 0xC000 is east. Expected values are exact
 * integers, so a change in rounding fails here.
 */
#include "game/world/model/rules/RoamingMovement.hpp"
#include "game/world/model/rules/Steps.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace RoadTravel;

namespace {

/// Cells with road, drawn as on a map: the last line is row 0.
IsRoad Drawn(std::vector<std::string_view> rows)
{
    // Takes the rows by value, since the predicate outlives the argument.
    return [rows](int x, int y) {
        // With three lines, a y in cell 0 gives row 2, the last line. Division rounds towards
        // zero, so a slightly negative x would still give column 0; hence the separate tests for
        // negative coordinates, which also come before the indexing. Lines must be as wide as the
        // first one.
        const int column = x / CellSize, row = static_cast<int>(rows.size()) - 1 - y / CellSize;
        return x >= 0 && y >= 0 && row >= 0 && column < static_cast<int>(rows[0].size()) && rows[row][column] == '#';
    };
}
constexpr int Centre(int cell)
{
    return cell * CellSize + HalfCell;
}

TEST(RoadTravel, FindsTheWayOn)
{
    constexpr std::uint16_t north = 0, west = 0x4000, south = 0x8000, northWest = 0x2000;
    const struct {
        const char* what;
        std::vector<std::string_view> map; // the party stands in the middle cell
        std::uint16_t heading;
        bool backward;
        RoadSweep sweep;
        std::uint16_t target;
    } cases[] = {
        {"straight on wins over side branches", {".#.", "###", ".#."}, north, false, RoadSweep::Turn, north},
        {"one bend", {"...", "##.", ".#."}, north, false, RoadSweep::Turn, west},
        {"two branches are a fork", {"...", "###", ".#."}, north, false, RoadSweep::Fork, west},
        {"a dead end", {"...", ".#.", ".#."}, north, false, RoadSweep::None, north},
        {"backwards one keeps one's back to the bend", {".#.", "##.", "..."}, north, true, RoadSweep::Turn, 0xC000},
        {"a slanting road needs both sides of its corner",
         {"##.", "##.", "..."},
         northWest,
         false,
         RoadSweep::Turn,
         northWest},
        {"and has none here", {"#..", ".#.", "..."}, northWest, false, RoadSweep::None, northWest},
        {"no heading of the compass", {".#.", ".#.", ".#."}, 100, false, RoadSweep::None, 100},
    };
    // Where no way is found, the target is the heading that went in. At a fork it is west, though
    // east is open too. Walking backwards while facing north means moving south; the bend leads
    // west, so the party ends up facing east, 0xC000.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto found = FindContinuation(Centre(1), Centre(1), c.heading, c.backward, Drawn(c.map));
        EXPECT_EQ(found.Sweep, c.sweep);
        EXPECT_EQ(found.Target, c.target);
    }
    EXPECT_TRUE(IsOnLatticeLine(northWest, 0, 0));
    EXPECT_TRUE(IsOnLatticeLine(northWest, 800, 800));
    EXPECT_FALSE(IsOnLatticeLine(south, 801, 0));
}

TEST(RoadTravel, FollowsALookThatIsFree)
{
    // Whole-number division makes a degree 182, so the looks fall slightly beside the compass
    // points: -90 wraps to 49156, not 0xC000, which is 49152. The way must be found all the same.
    constexpr int degree = 0x10000 / 360, beside = 600, step = 200;
    const IsRoad road = Drawn({".#.", "###", "..."}), slanting = Drawn({"..##", "####", "...."});
    const struct {
        const char* what;
        const IsRoad& road;
        int x, look; // east of the crossing, and degrees to the left of north
        std::optional<Offset> step;
    } cases[] = {
        {"along the road", road, beside, -90, Offset{step, 0}},
        {"also if one looks aside", road, beside, -60, Offset{step, 0}},
        {"back to the crossing, from where the side road leads", road, beside, 30, Offset{-step, 0}},
        {"and into it", road, 0, 30, Offset{0, step}},
        {"not across it", road, beside, 180, {}},
        {"what leads on from here comes first", slanting, CellSize + beside, -65, Offset{step, 0}},
    };
    // In the last case the look, 65 degrees to the right, is nearer to the slanting road at 45
    // than to the east at 90. East still wins, because the slanting road starts only at the middle
    // of the cell, which lies 600 behind.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto way = FollowFreely(Centre(1) + c.x, Centre(1), Wrap(c.look * degree), step, c.road);
        EXPECT_EQ(way ? std::optional(way->Step) : std::nullopt, c.step);
    }
}

TEST(RoadTravel, IsEngagedFromBesideTheRoad)
{
    const IsRoad road = Drawn({"#..", "...", "..."});
    EXPECT_EQ(TryEngage(1700, 3100, road), (Offset{Centre(0), Centre(2)})); // north-west of the cell
    EXPECT_EQ(TryEngage(1700, 1700, road), std::nullopt);
    // 0xF000 is seven and a half strides of 8192; the half rounds up to eight, which is a full
    // turn and wraps to 0.
    EXPECT_EQ(SnapToStride(0xF000, 8192), 0);
    EXPECT_EQ(SnapToStride(0x1000, 8192), 0x2000);
}

TEST(RoamingMovement, GoesRoundsAndFollowsRoads)
{
    using enum RoamingMovement::Pattern;
    // Two points 1200 apart take three ticks of 400 each way. Each end is touched once and the way
    // back starts with the very next tick.
    const std::int64_t xs[] = {0, 0}, ys[] = {1200, 0};
    RoamingMovement::Pose pose{0, 0, 0};
    std::vector<std::int64_t> visited;
    for (int i = 0; i < 8; i++) {
        pose = RoamingMovement::Tick(pose, BackAndForth, xs, ys, {});
        visited.push_back(pose.Y);
    }
    EXPECT_EQ(visited, (std::vector<std::int64_t>{400, 800, 1200, 800, 400, 0, 400, 800}));

    // A bend to the west, then a dead end.
    const IsRoad road = Drawn({"...", "##.", ".#."});
    const auto step = [&](const RoamingMovement::Pose& at) { return RoamingMovement::RoadStepFor(at, road); };
    // Eight ticks lead up one cell to the bend and one cell west to the dead end. The pose still
    // faces west there; the next tick turns it round to 0xC000.
    pose = {Centre(1), Centre(0), 0};
    const std::int64_t none[] = {-1, -1};
    for (int i = 0; i < 8; i++)
        pose = RoamingMovement::Tick(pose, RoadFollowing, none, none, step);
    EXPECT_EQ(pose, (RoamingMovement::Pose{Centre(0), Centre(1), 0x4000}));
    EXPECT_EQ(RoamingMovement::Tick(pose, RoadFollowing, none, none, step).Heading, 0xC000);
    // An unknown pattern leaves the pose as it was.
    EXPECT_EQ(RoamingMovement::Tick(pose, static_cast<RoamingMovement::Pattern>(7), none, none, step), pose);
}

TEST(Steps, AreExact)
{
    using MovementMath::StepDelta;
    EXPECT_EQ(StepDelta(0, 400), (MovementMath::Delta{0, 400}));
    EXPECT_EQ(StepDelta(0x4000, 400), (MovementMath::Delta{-400, 0}));
    // 400 times 0.7071 is 282.84. Both parts round down, so west becomes -283 and north 282.
    EXPECT_EQ(StepDelta(0x2000, 400), (MovementMath::Delta{-283, 282}));
    EXPECT_EQ(StepDelta(0xC000, 400), (MovementMath::Delta{400, 0}));

    auto count = WorldStepTick::Reset;
    std::vector<int> boundaries;
    for (int i = 0; i < 8; i++) {
        // Only the step count is handed on. With steps of 400, each fourth one reports a boundary.
        count = WorldStepTick::Advance(count.Steps, 400);
        boundaries.push_back(count.Boundary);
    }
    EXPECT_EQ(boundaries, (std::vector<int>{0, 0, 0, 1, 0, 0, 0, 1}));
    EXPECT_EQ(WorldStepTick::Advance(9, 400).Boundary, 1) << "a larger step must not lose the count";

    // Half a stride rounds up, one unit less rounds down, and 0xF800 rounds up past the full turn
    // to 0. With a stride of 5000, 65100 comes back unchanged and not as 65000, the nearest
    // multiple.
    EXPECT_EQ(StepSizeChange::AlignedHeading(0x1000, 0x2000), 0x2000);
    EXPECT_EQ(StepSizeChange::AlignedHeading(0x0FFF, 0x2000), 0);
    EXPECT_EQ(StepSizeChange::AlignedHeading(0xF800, 0x2000), 0);
    EXPECT_EQ(StepSizeChange::AlignedHeading(65100, 5000), 65100);
}

} // namespace
