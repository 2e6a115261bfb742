/*
 * Checks a trap puzzle as a board of crystals, beams and things that can be pushed. Boards are
 * drawn as text, with the last line as row 0 and the rows counted upwards from there, and results
 * are written back as text to compare them with a second drawing. Beams are worked out from the
 * crystals, so a drawing handed to Board needn't show them.
 */
#include "game/combat/view/BoardText.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// The crystals at {1, 4} and {1, 2} get a beam at {1, 3}, and the pair in row 2 gets {2, 2} and
// {3, 2}. The lone G gets none. The short drawing fills rows 0 to 5, and the rows above come out
// empty.
TEST(TrapPuzzle, CrystalsOfOneColourInLineHaveABeam)
{
    const TrapPuzzle board = Board(R"(
        ......E.
        .R...G..
        ........
        .R..R...
        ..<...D.
        -1.2..d-)");
    EXPECT_EQ(BoardText::Write(board), Sketch(R"(
        ........
        ........
        ........
        ........
        ........
        ........
        ........
        ......E.
        .R...G..
        .*......
        .R**R...
        ..<...D.
        -1.2..d-)"));
    EXPECT_EQ(board.PartyStarts[0], (BoardCell{1, 0}));
    EXPECT_EQ(board.PartyStarts[2], std::nullopt);
    EXPECT_EQ(board.ExitRow(), 5);
    EXPECT_TRUE(board.AllowsRetreat);
}

TEST(TrapPuzzle, TakesDamagedData)
{
    const TrapElement elements[] = {
        {.Type = 7, .GridX = 200, .GridY = 3}, // beside the board: no beam comes from there
        {.Type = 7, .GridX = 3, .GridY = 3},       {.Type = 7, .GridX = 3, .GridY = 3}, // two on one cell
        {.Type = -17, .GridX = 2, .GridY = 0},                                          // a member that isn't there
        {.Type = 12, .GridX = 1, .GridY = 1},                                           // nothing that there is
        {.Type = -18, .GridX = 255, .GridY = 255},
    };
    // Six elements go in and two are kept, yet only one R is drawn, at {3, 3}. No exit is among
    // them, and rows 7 to 12 stay blocked.
    const TrapPuzzle board(elements, true, 2);
    EXPECT_EQ(board.Elements.size(), 2u);
    EXPECT_FALSE(board.AllowsRetreat);
    EXPECT_EQ(board.ExitRow(), std::nullopt);
    EXPECT_EQ(BoardText::Write(board), Sketch(R"(
        --------
        --------
        --------
        --------
        --------
        --------
        ........
        ........
        ........
        ...R....
        ........
        ........
        -......-)"));
}

TEST(TrapPuzzle, CanBeLeftUnderground)
{
    // With the exit in row 9 the cell in row 8 is open, which is blocked on the board above that
    // has no exit. Row 10, beyond it, stays shut.
    const TrapElement exit[] = {{.Type = -6, .GridX = 3, .GridY = 9}, {.Type = -18, .GridX = 0, .GridY = 12}};
    const TrapPuzzle board(exit, true);
    EXPECT_FALSE(board.Grid.IsBlocked({3, 8}));
    EXPECT_TRUE(board.Grid.IsBlocked({3, 10}));
}

TEST(TrapPuzzle, Pushes)
{
    // The first group of a drawing is row 1 and the second is row 0, so a diamond at {2, 0} moved
    // by {1, 1} ends at column 3 of the first group. Pushed into a beam it vanishes while the beam
    // stays, and the run lists five cells from {5, 1} down to {1, 1}, both crystals included.
    const struct {
        const char* what;
        const char* before;
        BoardCell from;
        BoardStep by;
        PushResult result;
        std::vector<BoardCell> firedRun;
        const char* after;
    } cases[] = {
        {"over open ground", "........ ..D.....", {2, 0}, {1, 1}, PushResult::Moved, {}, "...D.... ........"},
        {"against a wall", "..#..... ..D.....", {2, 0}, {0, 1}, PushResult::Blocked, {}, "..#..... ..D....."},
        {"against a crystal", "........ ..DR....", {2, 0}, {1, 0}, PushResult::Blocked, {}, "........ ..DR...."},
        {"off the board", "D....... ........", {0, 1}, {-1, 0}, PushResult::Blocked, {}, "D....... ........"},
        {"nothing", "........ ........", {2, 0}, {1, 0}, PushResult::NoElement, {}, "........ ........"},
        {"into a beam, which it sets off",
         ".R...R.. ...D....",
         {3, 0},
         {0, 1},
         PushResult::CrystalFired,
         {{5, 1}, {4, 1}, {3, 1}, {2, 1}, {1, 1}},
         ".R***R.. ........"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TrapPuzzle board = Board(c.before);
        const TrapPuzzle::Push push = board.TryPush(c.from, c.by);
        EXPECT_EQ(push.Result, c.result);
        EXPECT_EQ(push.FiredRun, c.firedRun);
        EXPECT_EQ(BoardText::Write(board), BoardText::Write(Board(c.after)));
    }
}

TEST(TrapPuzzle, ADiamondOverASpellsTrapCanStillBePushedWhenTheSpellHasEnded)
{
    TrapPuzzle board = Board("........ ..D.....");
    // The effect covers the cell without taking the place of what is below it. The diamond moves
    // in underneath, and once a tick has ended the effect the cell must read as pushable, not as
    // the open ground from before the push.
    board.Grid.SetTileEffect({3, 0}, CombatTerrain::Trap, 0);
    EXPECT_EQ(board.TryPush({2, 0}, {1, 0}).Result, PushResult::Moved);
    board.Grid.TickTileEffects();
    EXPECT_EQ(board.Grid.TerrainAt({3, 0}), CombatTerrain::Pushable);
}

TEST(TrapPuzzle, Collapses)
{
    // The struck crystal needs one round for each of its beams: 1 with a single beam, 2 with two,
    // 0 with none. In the second case {4, 0} survives because its beam to {4, 2} still stands.
    // Touching crystals have no cells between them to clear, so that board doesn't change and the
    // count ends at 104.
    const struct {
        const char* what;
        const char* before;
        BoardCell struck;
        int rounds;
        const char* after;
    } cases[] = {
        {"a crystal with its only beam, and the one at the other end",
         "........ .R..R...",
         {1, 0},
         1,
         "........ .x..x..."},
        {"the other end has another beam", "....R... ........ .R..R...", {1, 0}, 1, "....R... ....*... .x..R..."},
        {"all beams of one that has two", "....R... ........ .R..R...", {4, 0}, 2, "....x... ........ .x..x..."},
        {"the whole beam, though a crystal of the other colour stands in it",
         "........ .R.G..R.",
         {6, 0},
         1,
         "........ .R.G..x."},
        {"a crystal without a beam stays", "........ .R..G...", {1, 0}, 0, "........ .R..G..."},
        {"crystals that touch open nothing else",
         "...E.... ........ ...RR...",
         {3, 0},
         104,
         "...E.... ........ ...RR..."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TrapPuzzle board = Board(c.before);
        EXPECT_EQ(board.CollapseUntilIsolated(c.struck), c.rounds);
        EXPECT_EQ(BoardText::Write(board), Sketch(BoardText::Write(Board(c.after))));
    }
}

} // namespace
