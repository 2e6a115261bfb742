/*
 * Checks movement from a single step up to a whole walk. Step picks the next cell towards a goal,
 * ShortestPath and ShortestApproach plan ahead, and Probe foretells a walk without making it. Walk
 * then moves the combatant, keeps the board's occupied cells in line and reports hazards and
 * pushes through callbacks. Random boards compare the paths with a plain exhaustive search and the
 * probe with the real walk, which must come last because it changes the board.
 */
#include "game/combat/rules/board/CombatWalk.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatMovement.hpp"
#include "game/combat/rules/board/CombatPaths.hpp"
#include "game/combat/view/BoardText.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatMovement, PrefersStraightOnAndThenItsSides)
{
    const struct {
        const char* what;
        const char* board;
        BoardCell to;
        // Empty when no step will do. From {3, 1} towards {7, 1} the choice is {4, 1}, then {4,
        // 2}, then {4, 0}, and nothing after that. A diagonal is refused between two beams even if
        // its own cell is open, so the step goes into the beam at {4, 1}.
        std::optional<BoardCell> step;
    } cases[] = {
        {"there already", "........ ........ ........", {3, 1}, BoardCell{3, 1}},
        {"beside the board", "........ ........ ........", {8, 1}, {}},
        {"straight on", "........ ........ ........", {7, 1}, BoardCell{4, 1}},
        {"a diagonal for every way that isn't straight", "........ ........ ........", {7, 0}, BoardCell{4, 0}},
        {"past a wall on the far side", "........ ....#... ........", {7, 1}, BoardCell{4, 2}},
        {"or else on the near one", "....#... ....#... ........", {7, 1}, BoardCell{4, 0}},
        {"but never back", "....#... ....#... ....#...", {7, 1}, {}},
        {"along the rows to the right first", "...#.... ........ ........", {3, 7}, BoardCell{4, 2}},
        {"from a diagonal to the rows first", "....#... ........ ........", {7, 5}, BoardCell{3, 2}},
        {"between two beams it goes across", "...*.... ....*... ........", {7, 5}, BoardCell{4, 1}},
        {"unless a crystal stands there", "...*.... ....R... ........", {7, 5}, BoardCell{3, 2}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(CombatMovement::Step(Board(c.board).Grid, {3, 1}, c.to), c.step);
    }
}

TEST(CombatPaths, LeadRoundAWall)
{
    const TrapPuzzle board = Board(R"(
        ........
        .#####..
        .#...#..
        .#.@.#..
        .###.#..
        ........)");
    // The path leaves out the start and includes the goal. Nine steps are just enough, and the one
    // from {4, 1} to {5, 0} shows that a wall at the corner doesn't stop a diagonal.
    const auto path = CombatPaths::ShortestPath(board.Grid, {3, 2}, {3, 5}, 9);
    ASSERT_TRUE(path);
    EXPECT_EQ(BoardText::Write(board, *path), Sketch(R"(
        ........
        ........
        ........
        ........
        ........
        ........
        ........
        ...+++..
        .#####+.
        .#...#+.
        .#.@.#+.
        .###+#+.
        -....+.-)"));
    EXPECT_EQ(CombatPaths::ShortestPath(board.Grid, {3, 2}, {3, 5}, 8), std::nullopt) << "it is too far";
    EXPECT_EQ(CombatPaths::ShortestPath(board.Grid, {3, 2}, {3, 4}, 20), std::nullopt) << "that is the wall";
    // Being there already is an empty path, not a missing one, even with no steps allowed.
    EXPECT_EQ(CombatPaths::ShortestPath(board.Grid, {3, 2}, {3, 2}, 0)->size(), 0u);
}

/// The number of steps by trying everything, or a great one.
int PlainSearch(const CombatGrid& grid, BoardCell from, BoardCell to)
{
    std::map<BoardCell, int> steps{{from, 0}};
    // The exchange reads the flag and clears it at once, so another round follows only if the last
    // one found a new cell or a shorter way. Step counts can only fall and don't go below 0, so
    // this comes to an end.
    for (bool better = true; std::exchange(better, false);) {
        // Goes over a copy, since the body adds to the map and lowers its counts.
        for (const auto& [cell, taken] : std::map(steps)) {
            for (const BoardStep by : CombatMovement::Directions) {
                if (!CombatMovement::CanStep(grid, cell, by))
                    continue;
                const auto [next, isNew] = steps.try_emplace(cell + by, taken + 1);
                better |= isNew || next->second > taken + 1;
                next->second = std::min(next->second, taken + 1);
            }
        }
    }
    // 1000 stands for no way at all; a real one can't come near it, as 104 cells allow 103 steps
    // at most.
    return steps.contains(to) ? steps[to] : 1000;
}

TEST(CombatPaths, HoldOnAThousandBoards)
{
    using enum CombatTerrain;
    constexpr CombatTerrain terrains[] = {Open, Open,    Open, Open,     Open, Open,
                                          Wall, Crystal, Trap, Pushable, Exit, OutOfBounds};
    // A fixed seed, so a board that fails comes up again on the next run.
    Random dice(32);
    const auto anyCell = [&] { return CombatGrid::ByRow[dice.Next(CombatGrid::ByRow.size())]; };
    int found = 0;
    for (int i = 0; i < 1000; i++) {
        TrapPuzzle board;
        for (const BoardCell cell : CombatGrid::ByRow) {
            board.Grid.SetTerrain(cell, terrains[dice.Next(std::size(terrains))]);
            board.Grid.SetOccupied(cell, dice.Next(10) == 0);
        }
        const BoardCell from = anyCell(), to = anyCell();
        board.Grid.SetOccupied(from, true);
        SCOPED_TRACE(
            fmt::format("from {},{} to {},{}\n{}", from.Column, from.Row, to.Column, to.Row, BoardText::Write(board)));

        const auto stepsWithout = [&](std::initializer_list<CombatTerrain> harmful) {
            CombatGrid safe = board.Grid;
            // Harmful cells are closed by calling them occupied, which leaves their terrain as it
            // was. The start may be among them, but the search begins there and needn't step onto
            // it.
            for (const BoardCell cell : CombatGrid::ByRow)
                safe.SetOccupied(cell, safe.IsOccupied(cell) ||
                                           std::ranges::find(harmful, safe.TerrainAt(cell)) != harmful.end());
            return PlainSearch(safe, from, to);
        };
        // A way without harm wins however long it is. If there is none, traps are allowed, and
        // only then crystal ground as well, so the shortest way over a trap may be shorter than
        // the path expected here.
        int shortest = stepsWithout({Crystal, Trap});
        for (const auto& harmful : {std::initializer_list<CombatTerrain>{Crystal}, {}})
            shortest = shortest < 1000 ? shortest : stepsWithout(harmful);
        // 104 is the number of cells, so the limit can't cut off a path.
        const auto path = CombatPaths::ShortestPath(board.Grid, from, to, 104);
        ASSERT_EQ(path ? static_cast<int>(path->size()) : 1000, shortest);
        BoardCell cell = from;
        for (const BoardCell next : path.value_or(CombatPaths::Path())) {
            ASSERT_TRUE(CombatMovement::CanStep(board.Grid, cell, next - cell));
            cell = next;
        }
        found += path.has_value();

        // A look ahead tells what a walk does, but for its pushes.
        const CombatWalk::ProbeResult probe = CombatWalk::Probe(board.Grid, from, to, 21);
        // Read this as "if the probe arrives, there is a path". The reverse needn't hold, since a
        // walk goes step by step and may get stuck where planning finds a way round.
        ASSERT_LE(probe.Arrived, path.has_value() || from == to);
        Combatant walker;
        walker.Cell = from;
        // The walk changes the board, so the path and the probe had to be taken before it. An
        // arrival that took a push isn't foreseen by the probe and doesn't count.
        const CombatWalk::WalkResult walked = CombatWalk(board).Walk(walker, to, 21);
        ASSERT_EQ(walked.Arrived && !walked.Shoved, probe.Arrived);
    }
    // Makes sure that enough boards had a path; otherwise the comparison could pass on 1000
    // against 1000 alone.
    EXPECT_GT(found, 200);
}

TEST(CombatPaths, AttackersTryTheNearestSideFirst)
{
    using Cells = std::array<BoardCell, 4>;
    // The four cells are those straight beside the target, without the diagonal ones, and the side
    // turned away comes last.
    EXPECT_EQ(CombatPaths::ApproachOrder({7, 4}, {3, 4}), (Cells{{{4, 4}, {3, 5}, {3, 3}, {2, 4}}}));
    EXPECT_EQ(CombatPaths::ApproachOrder({3, 0}, {3, 4}), (Cells{{{3, 3}, {2, 4}, {4, 4}, {3, 5}}}));
    EXPECT_EQ(CombatPaths::ApproachOrder({5, 6}, {3, 4}), (Cells{{{4, 4}, {3, 5}, {3, 3}, {2, 4}}}))
        << "two are as near";

    const TrapPuzzle board = Board(R"(
        ........
        ....#...
        ...@#.@.
        ....#...
        ........)");
    // The nearest side, {4, 2}, is a wall, so the way leads over its end to {3, 3}. It stops
    // beside the target, whose own cell is occupied.
    EXPECT_EQ(CombatPaths::ShortestApproach(board.Grid, {6, 2}, {3, 2}, 9),
              (CombatPaths::Path{{5, 3}, {4, 4}, {3, 3}}));
}

/// Somebody walks, and all that happens is written down.
struct Walker {
    Walker(const char* sketch, BoardCell from) : board(Board(sketch)), walk(board)
    {
        hero.Cell = from;
        hero.Health = 150;
        board.Grid.SetOccupied(from, true);
        // The handlers hold on to this object, so a Walker must stay where it was made and not be
        // copied or moved.
        walk.OnHazard = [this](Combatant& hurt, const CombatWalk::Hazard& hazard) {
            hazards.push_back(hazard.Kind);
            damage += hazard.Damage;
            // Damage adds up here while Health is left alone, so the hero falls once the sum
            // reaches 150. Kill gets the grid so that it can free the cell.
            if (damage >= hurt.Health)
                fight.Kill(hurt, CombatEncounter::Fall::Shown, &board.Grid);
        };
        walk.OnShove = [this](Combatant&, const CombatWalk::Shove& shove) { shoves.push_back(shove); };
    }

    // Must be declared before walk, which is built on it and goes on changing this very board.
    TrapPuzzle board;
    CombatEncounter fight;
    CombatWalk walk;
    Combatant hero;
    std::vector<CombatWalk::HazardKind> hazards;
    std::vector<CombatWalk::Shove> shoves;
    int damage = 0;
};

TEST(CombatWalk, TheBoardFollowsTheWalker)
{
    Walker w("........ ....#... ........ ........", {1, 2});
    const CombatWalk::WalkResult result = w.walk.Walk(w.hero, {6, 2}, 3);
    EXPECT_TRUE(result.PathClear);
    EXPECT_FALSE(result.Arrived);
    EXPECT_EQ(w.hero.Cell, (BoardCell{4, 3}));
    // The starting cell is part of the way, so three steps give four cells. The second walk adds
    // its two steps without repeating where it began, which makes six.
    EXPECT_EQ(w.hero.Staging.WalkedCells, (std::vector<BoardCell>{{1, 2}, {2, 2}, {3, 2}, {4, 3}}));
    EXPECT_FALSE(w.board.Grid.IsOccupied({1, 2}));
    EXPECT_TRUE(w.board.Grid.IsOccupied({4, 3}));

    EXPECT_TRUE(w.walk.Walk(w.hero, {6, 2}, 3).Arrived);
    EXPECT_EQ(w.hero.Staging.WalkedCells.size(), 6u) << "one way, though it was walked in two turns";
}

TEST(CombatWalk, PushesADiamondOnlyFromBesideIt)
{
    const struct {
        const char* what;
        const char* board;
        BoardCell from, to;
        BoardCell ends;
        std::optional<PushResult> push;
        std::size_t cannonShots;
        const char* after;
    } cases[] = {
        {"it moves", "........ .@D.....", {1, 0}, {2, 0}, {2, 0}, PushResult::Moved, 0, "........ ..@D...."},
        {"into a cannon's line",
         "...v.... ........ .@D.....",
         {1, 0},
         {2, 0},
         {2, 0},
         PushResult::Moved,
         1,
         "...v.... ........ ..@D...."},
        {"into a beam",
         "...R.... ........ .@D..... ...R....",
         {1, 1},
         {2, 1},
         {2, 1},
         PushResult::CrystalFired,
         0,
         "...R.... ...*.... ..@*.... ...R...."},
        {"a wall holds it", "........ .@D#....", {1, 0}, {2, 0}, {1, 0}, PushResult::Blocked, 0, "........ .@D#...."},
        {"from afar one walks round it", ".......# .@.D....", {1, 0}, {4, 0}, {4, 0}, {}, 0, ".......# ...D@..."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Walker w(c.board, c.from);
        const CombatWalk::ProbeResult probe = CombatWalk::Probe(w.board.Grid, c.from, c.to, 3);
        EXPECT_TRUE(probe.PathClear);
        // The probe treats a push as not arriving, even where the walk then does move the diamond
        // and gets there. It has to run before the walk shifts anything.
        EXPECT_EQ(probe.Arrived, !c.push);

        const CombatWalk::WalkResult result = w.walk.Walk(w.hero, c.to, 3);
        EXPECT_EQ(w.hero.Cell, c.ends);
        EXPECT_EQ(result.Arrived, c.ends == c.to);
        EXPECT_EQ(result.PathClear, !c.push);
        // A push that is blocked counts as a shove too, though the walker stays where he was.
        EXPECT_EQ(result.Shoved, c.push.has_value());
        // Stops the test here if the number is wrong, as the first shove is read next.
        ASSERT_EQ(w.shoves.size(), c.push.has_value());
        if (c.push) {
            EXPECT_EQ(w.shoves[0].Result, *c.push);
            EXPECT_EQ(w.shoves[0].CannonShots.size(), c.cannonShots);
        }
        EXPECT_EQ(BoardText::Write(w.board), BoardText::Write(Board(c.after)));
    }
}

TEST(CombatWalk, MeetsWhatHurts)
{
    using enum CombatWalk::HazardKind;
    const struct {
        const char* what;
        const char* board;
        BoardCell to;
        // A standing hero is hurt at each step: by "<" at {1, 0} and {2, 0}, and there by "v" as
        // well, which makes three shots. Caught between two crystals he can't move, but is hurt a
        // second time. Over the traps he goes straight on, though a way round them is no longer.
        std::vector<CombatWalk::HazardKind> hazards;
        BoardCell ends;
    } cases[] = {
        {"a trap goes off once", "........ @!!.....", {3, 0}, {TileTrap, TileTrap}, {3, 0}},
        {"a beam", "..R..... ........ @....... ..R.....", {5, 1}, {CrystalGround}, {5, 1}},
        {"two cannons", "..v..... ........ @......<", {2, 0}, {CannonShot, CannonShot, CannonShot}, {2, 0}},
        {"who can't get out of a beam dies there",
         ".###.... .R@R.... .###....",
         {7, 1},
         {CrystalGround, CrystalGround},
         {2, 1}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TrapPuzzle sketch = Board(c.board);
        // The sketch is read once just to find the "@", because Walker wants the starting cell
        // when it is made.
        const auto start = std::ranges::find_if(
            CombatGrid::ByRow, [&](BoardCell cell) { return sketch.Grid.IsOccupied(cell) && !sketch.ElementAt(cell); });
        Walker w(c.board, *start);
        for (const BoardCell cell : CombatGrid::ByRow) {
            // Gives the traps a timer, as a tile effect has in a fight. It has to be done on the
            // Walker's own board, since the sketch is a separate one.
            if (w.board.Grid.TerrainAt(cell) == CombatTerrain::Trap)
                w.board.Grid.SetTileEffect(cell, CombatTerrain::Trap, 20);
        }
        w.walk.Walk(w.hero, c.to, 5);
        EXPECT_EQ(w.hazards, c.hazards);
        EXPECT_EQ(w.hero.Cell, c.ends);
        EXPECT_EQ(w.board.Grid.IsOccupied(w.hero.Cell), !w.hero.IsDead()) << "the dead take no room";
    }
}

} // namespace
