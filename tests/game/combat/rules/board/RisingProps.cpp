/*
 * Checks how the props of a trap puzzle come up out of the ground. Begin takes a finished board
 * and dice, Advance moves the props on by a span of time until it returns false, and Finish ends
 * it at once. Either way the board must read just as it did before Begin.
 */
#include "game/combat/rules/board/RisingProps.hpp"
#include "game/combat/view/BoardText.hpp"
#include "tests/support/Boards.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

const TrapElement Crystals[] = {{7, 0, 3}, {7, 5, 3}, {9, 2, 6}, {-6, 4, 12}, {9, 2, 6}, {-10, 7, 9}};

TEST(RisingProps, StandWhereTheyBelongInTheEnd)
{
    TrapPuzzle board(Crystals, false);
    const std::string asBuilt = BoardText::Write(board);
    RisingProps props;
    // The dice give 0, 60, 120 and so on, so the props come up apart: after 2.4 in all the first
    // crystal stands while the cell at {2, 6} is still rising.
    props.Begin(board, [n = 0](int) mutable { return 60 * n++; });
    EXPECT_TRUE(props.Running());
    EXPECT_EQ(props.BurialAt(board.Grid, {0, 3}), 480);
    EXPECT_EQ(props.BurialAt(board.Grid, {1, 3}), 0) << "only a beam";
    EXPECT_EQ(props.TerrainUnder(board.Grid, {0, 3}), CombatTerrain::Crystal);
    EXPECT_EQ(props.TerrainUnder(board.Grid, {2, 6}), CombatTerrain::Pushable);

    EXPECT_TRUE(props.Advance(board.Grid, 0.05f));
    EXPECT_EQ(props.BurialAt(board.Grid, {0, 3}), 480);
    EXPECT_TRUE(props.Advance(board.Grid, 0.05f));
    EXPECT_EQ(props.BurialAt(board.Grid, {0, 3}), 462);
    EXPECT_TRUE(props.Advance(board.Grid, 2.3f));
    EXPECT_EQ(board.Grid.TerrainAt({0, 3}), CombatTerrain::Crystal) << "the first is up";
    EXPECT_EQ(board.Grid.TerrainAt({2, 6}), CombatTerrain::Rising);
    EXPECT_FALSE(props.Advance(board.Grid, 60));
    EXPECT_EQ(BoardText::Write(board), asBuilt);
    EXPECT_FALSE(props.Advance(board.Grid, 1));
}

TEST(RisingProps, CanBeCutShort)
{
    TrapPuzzle board(Crystals, false);
    const std::string asBuilt = BoardText::Write(board);
    RisingProps props;
    props.Begin(board, [](int) { return 0; });
    props.Finish(board.Grid);
    EXPECT_EQ(BoardText::Write(board), asBuilt);
    EXPECT_FALSE(props.Running());

    // Without an exit nothing starts, so dice with no rolls will do.
    TrapPuzzle noTrap(std::span(Crystals).first(3), false);
    ScriptedDice none({});
    props.Begin(noTrap, none);
    EXPECT_FALSE(props.Running()) << "there is no exit";
}

} // namespace
