/*
 * Checks how a board of 8 by 13 cells is laid into the world before a fight. The placement turns
 * cells into world positions and back, given the party's position and heading; the facing picks
 * that heading in quarter turns. The layout then closes bad ground and what can't be reached, and
 * scenery walls off cells or is hidden. Last come the lines drawn around open cells, as offsets
 * from the party.
 */
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/rules/board/ArenaLayout.hpp"
#include "game/combat/rules/board/ArenaScenery.hpp"
#include "game/combat/view/BoardText.hpp"
#include "game/combat/view/CombatGridOutline.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Cells = std::vector<BoardCell>;

namespace {

constexpr int East = 0xC000; // a quarter turn to the right

TEST(CombatArenaPlacement, LiesBeforeTheParty)
{
    using Point = CombatArenaPlacement::Point;
    const CombatArenaPlacement north{.PartyX = 100000, .PartyY = 200000, .CellSize = 300};
    // The board is 8 * 300 = 2400 wide and centred on the party, so it begins 1200 to the left,
    // and its near edge is 3200 ahead. Half a cell more gives the centre: 100000 - 1200 + 150 and
    // 200000 + 3200 + 150.
    EXPECT_EQ(north.CentreOf({0, 0}), (Point{98950, 203350}));
    // The sample is taken in the middle of the cell's near edge, not at its centre: 203200 + 12 *
    // 300 = 206800.
    EXPECT_EQ(north.SampleOf({7, 12}), (Point{101050, 206800}));
    // A cell owns its near and left edges but not the opposite ones: 98800 is inside and 98799
    // isn't, while 101199 and 207099 are the last whole units inside.
    EXPECT_EQ(north.CellAt({98800, 203200}), (BoardCell{0, 0}));
    EXPECT_EQ(north.CellAt({98799, 203200}), std::nullopt);
    EXPECT_EQ(north.CellAt({101199, 207099}), (BoardCell{7, 12}));
    EXPECT_EQ(north.CellAt({100000, 200000}), std::nullopt) << "the party itself";
    EXPECT_EQ(north.CellAt({1e15, -1e15}), std::nullopt);

    CombatArenaPlacement east = north;
    east.Heading = East;
    EXPECT_EQ(east.CentreOf({0, 0}), (Point{103350, 201050}));
    for (const BoardCell cell : CombatGrid::ByRow)
        EXPECT_EQ(east.CellAt(east.CentreOf(cell)), cell);
    east.CellSize = 0;
    EXPECT_EQ(east.CellAt({103350, 201050}), std::nullopt);

    // The far corners are 1200 to the side and 3200 + 13 * 300 = 7100 ahead, about 7201 away, so
    // this reach takes in the whole board.
    EXPECT_EQ(CombatArenaPlacement::Reach(300), 7328);
}

TEST(ArenaFacing, Headings)
{
    using namespace ArenaFacing;
    EXPECT_EQ(HeadingTo(0, 0), 0);
    EXPECT_EQ(HeadingTo(0, 1), 0);
    EXPECT_EQ(HeadingTo(1, 0), East);
    EXPECT_EQ(SnapToQuadrant(8191), 0);
    EXPECT_EQ(SnapToQuadrant(8192), 16384);
    // A full turn is 65536, so 57344 is an eighth short of it and rounds up to a whole turn, which
    // is 0 again.
    EXPECT_EQ(SnapToQuadrant(57344), 0);
    const TileEventTrigger box{.StartX = 10, .EndY = 5, .EndX = 12, .StartY = 3};
    EXPECT_EQ(FacingFor(box, 64000 + 1600, 64000 + 8000), East);
    EXPECT_EQ(FacingFor(box, 64000 + 18400, 64000 + 60000), 0x8000) << "it lies behind";
}

TEST(ArenaLayout, ClosesPocketsAndBadGround)
{
    const TrapPuzzle ground = Board(R"(
        ........
        .###....
        .#.#....
        .###....
        ........)");
    CombatGrid grid;
    const int open =
        ArenaLayout::Build(grid, [&](BoardCell cell) { return ground.Grid.TerrainAt(cell) != CombatTerrain::Wall; });
    // Two corners of the nearest row are closed anyway. The other nine are the eight wall cells
    // and the good cell they enclose, which can't be reached.
    EXPECT_EQ(open, 104 - 2 - 9);
    TrapPuzzle board;
    board.Grid = grid;
    EXPECT_EQ(BoardText::Write(board), Sketch(R"(
        ........
        ........
        ........
        ........
        ........
        ........
        ........
        ........
        ........
        .---....
        .---....
        .---....
        -......-)"));
}

TEST(ArenaScenery, TakesPartOrGoesAway)
{
    using enum WorldEntityType;
    const CombatArenaPlacement arena{.CellSize = 300};
    const auto at = [&](WorldEntityType kind, BoardCell cell) {
        const auto [x, y] = arena.CentreOf(cell);
        return ArenaScenery::Placement{kind, x, y};
    };
    // The order matters, as the first thing in a cell takes it. The last pillar is at 65536, which
    // is 0 once cut to 16 bits; that would put it in {4, 5}, so the distance has to be worked out
    // in a wider type.
    const ArenaScenery::Placement things[] = {
        at(Bush, {1, 8}),      at(Well, {1, 8}),                                              // it is taken
        at(Grave, {5, 9}),                                                                    // one can step over it
        at(Bush, {3, 2}),                                                                     // the party needs room
        at(StoneSlab, {4, 2}), at(Road, {6, 10}), at(Pillar, {7, 12}), {Pillar, 65536, 4850}, // far away
    };
    TrapPuzzle board;
    EXPECT_EQ(ArenaScenery::Wall(board.Grid, things, arena), (Cells{{1, 8}, {4, 2}, {7, 12}}));
    EXPECT_EQ(BoardText::Write(board), Sketch(R"(
        .......-
        ........
        ........
        ........
        .-......
        ........
        ........
        ........
        ........
        ........
        ....-...
        ........
        -......-)"));

    const auto kept = ArenaScenery::Kept(things, arena);
    std::string hidden;
    for (const ArenaScenery::Placement& thing : things)
        hidden += ArenaScenery::HiddenInFight(thing, kept, arena) ? 'x' : '.';
    EXPECT_EQ(hidden, ".x.x....");
    EXPECT_TRUE(ArenaScenery::HiddenInFight({Bush, 0, -3999}, kept, arena)) << "behind the party";
    EXPECT_FALSE(ArenaScenery::HiddenInFight({Bush, 0, -4000}, kept, arena));

    std::vector<ArenaScenery::Placement> many;
    for (int column = 0; column < 8; column++)
        many.insert(many.end(), {at(Grave, {column, 5}), at(Grave, {column, 6})});
    // Sixteen graves lie in as many different cells, yet one is dropped: there is a limit to what
    // is kept.
    EXPECT_EQ(ArenaScenery::Kept(many, arena).size(), 15u);
}

TEST(CombatGridOutline, RunsAlongOpenCells)
{
    using Offset = CombatArenaPlacement::Offset;
    // A run of open cells in a row gets a far and a near line, and a run in a column one on either
    // side. The wall splits row 1 and column 3 into two runs, hence 13 + 1 and 8 + 1 runs with two
    // lines each.
    EXPECT_EQ(CombatGridOutline::Lines(Board("........ ...#.... ........").Grid, 300).size(), 2u * (13 + 1 + 8 + 1));
    CombatGrid grid;
    for (const BoardCell cell : CombatGrid::ByRow)
        grid.SetTerrain(cell, cell == BoardCell{0, 0} ? CombatTerrain::Open : CombatTerrain::OutOfBounds);
    using Lines = std::vector<CombatGridOutline::Line>;
    const Offset nearLeft{-1200, 3200}, nearRight{-900, 3200}, farLeft{-1200, 3500}, farRight{-900, 3500};
    EXPECT_EQ(CombatGridOutline::Lines(grid, 300),
              (Lines{{farLeft, farRight}, {nearLeft, nearRight}, {nearRight, farRight}, {nearLeft, farLeft}}));

    const GridData pens{.ZoneBorderPens = {5, 6}};
    // Zones count from 1, so zone 2 takes the second pen, and 0 has none.
    EXPECT_EQ(CombatGridOutline::PenFor(pens, 2), 6);
    EXPECT_EQ(CombatGridOutline::PenFor(pens, 0), std::nullopt);
    EXPECT_EQ(CombatGridOutline::PenFor(pens, 3), std::nullopt);
}

} // namespace
