/*
 * Checks which cannons fire at a given cell and from where. The sketches place cannons around {3,
 * 1}, and ShotsOn has to name the cannon and its cell for each shot, in the order east, west,
 * north, south. What lies between decides whether the shot arrives.
 */
#include "game/combat/rules/board/CannonLine.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CannonLine, FiresAtWhatComesIntoItsLine)
{
    using enum CombatTerrain;
    const struct {
        const char* what;
        const char* board;
        std::vector<CannonLine::Shot> shots; // at 3,1
    } cases[] = {
        {"from all sides",
         "...v.... >......< ...^....",
         {{CannonEast, {0, 1}}, {CannonWest, {7, 1}}, {CannonNorth, {3, 0}}, {CannonSouth, {3, 2}}}},
        {"only forwards", "...^.... <......> ...v....", {}},
        {"through clear diamonds and over walls", "........ >d#..... ........", {{CannonEast, {0, 1}}}},
        {"not through solid ones", "........ >.D..... ........", {}},
        {"not through the living", "........ >.@..... ........", {}},
        {"not through another cannon", "........ >>...... ........", {{CannonEast, {1, 1}}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const TrapPuzzle board = Board(c.board);
        // Diamonds and cannons take up their cells too, so being occupied isn't enough to count as
        // living; a cell with an element on it is left out.
        const auto lives = [&](BoardCell cell) { return board.Grid.IsOccupied(cell) && !board.ElementAt(cell); };
        EXPECT_EQ(CannonLine::ShotsOn(board, {3, 1}, lives), c.shots);
    }
    EXPECT_EQ(CannonLine::FiringDirection(CannonSouth), (BoardStep{0, -1}));
    // Terrain that is no cannon gives a step of zero.
    EXPECT_EQ(CannonLine::FiringDirection(Exit), BoardStep());
}

} // namespace
