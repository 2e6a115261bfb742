/*
 * Checks how a combatant gets a cell when the wanted one may be taken. Place searches on from
 * there, writes the cell it finds into the combatant and marks it as occupied, so that the next
 * one placed goes elsewhere.
 */
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatPlacement, TakesTheNextFreeCell)
{
    const struct {
        const char* what;
        const char* board;
        BoardCell wanted;
        // The search runs right along the row and goes on at column 0 of the row below. Once row 0
        // is full it turns to {0, 1}, not to the open rows farther up. A cell beside the board
        // starts it at {0, 12}.
        BoardCell given;
    } cases[] = {
        {"as wanted", "........ ........ ........", {2, 1}, {2, 1}},
        {"to the right of it", "........ ..@#.... ........", {2, 1}, {4, 1}},
        {"then nearer to the party's side", "........ ..###### #....... ", {2, 1}, {1, 0}},
        {"then from there", "........ ..###### ########", {2, 1}, {0, 1}},
        {"from beside the board", "........ ........ ........", {200, 200}, {0, 12}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TrapPuzzle board = Board(c.board);
        Combatant placed;
        placed.Cell = c.wanted;
        EXPECT_TRUE(CombatPlacement::Place(board.Grid, placed));
        EXPECT_EQ(placed.Cell, c.given);
        EXPECT_TRUE(board.Grid.IsOccupied(c.given));
    }
}

TEST(CombatPlacement, LeavesThemWhereTheyAreOnAFullBoard)
{
    CombatGrid grid;
    for (const BoardCell cell : CombatGrid::ByRow)
        grid.SetOccupied(cell, true);
    Combatant late;
    late.Cell = {4, 4};
    EXPECT_FALSE(CombatPlacement::Place(grid, late));
    EXPECT_EQ(late.Cell, (BoardCell{4, 4}));
}

} // namespace
