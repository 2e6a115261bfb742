/*
 * Checks how shots, spells and thrown rocks cross the combat board: which cells a line touches,
 * what stops them or burns on the way, who is struck and where a miss ends. The single rules are
 * tested on bare cells and sketched boards, with callbacks that say what is in the way;
 * ProjectileFlight is then tried with combatants standing in one column. Where a roll matters the
 * test scripts it, so the end points are fixed numbers. A sketch lists its rows from the top, so
 * its last word is row 0.
 */
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"
#include "game/combat/rules/shots/ProjectileFlight.hpp"
#include "game/combat/rules/shots/SpellProjectileMiss.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"
#include "game/combat/view/BoardText.hpp"
#include "tests/support/Boards.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Cells = std::vector<BoardCell>;

namespace {

TEST(CombatLineOfFire, AsksWhatLiesBetween)
{
    const struct {
        const char* what;
        BoardCell to;
        // Neither end is asked about. From {2, 2} to {3, 4} the line between the centres crosses
        // row 3 at x 3.0, right on the border of columns 2 and 3, so both cells are asked.
        Cells asked;
    } cases[] = {
        {"the same cell", {2, 2}, {}},
        {"the next one", {3, 3}, {}},
        {"along a row", {5, 2}, {{3, 2}, {4, 2}}},
        {"both beside a corner", {3, 4}, {{2, 3}, {3, 3}}},
        {"backwards", {0, 1}, {{1, 2}, {1, 1}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Cells asked;
        // Answering false means that nothing is in the way, which keeps the walk going to its end
        // and collects the cells in their order.
        EXPECT_TRUE(CombatLineOfFire::IsClear({2, 2}, c.to, [&](BoardCell cell) {
            asked.push_back(cell);
            return false;
        }));
        EXPECT_EQ(asked, c.asked);
        // back() needs at least one cell, and between neighbours there is none.
        if (!asked.empty())
            EXPECT_EQ(
                CombatLineOfFire::FirstBetween({2, 2}, c.to, [&](BoardCell cell) { return cell == asked.back(); }),
                asked.back());
    }
}

TEST(CombatLineOfFire, TheLivingAreInTheWay)
{
    CombatEncounter fight;
    for (const int column : {1, 3, 5}) {
        fight.Enemies.push_back(std::make_shared<Combatant>());
        fight.Enemies.back()->Cell = {column, 4};
    }
    const auto clear = [&](const Combatant& shooter) {
        return CombatLineOfFire::IsClear({0, 4}, {5, 4}, CombatLineOfFire::BlockedByLivingActor(fight, shooter));
    };
    // The line runs along row 4 to column 5. Enemies[0] at column 1 is let through as the shooter,
    // and the one at column 5 stands on the goal, so only the one at column 3 blocks, until he is
    // dead.
    EXPECT_FALSE(clear(*fight.Enemies[0]));
    fight.Enemies[1]->Set(CombatantFlags::Dead);
    EXPECT_TRUE(clear(*fight.Enemies[0]));
    // Now the one at column 1 is no longer the shooter, and he blocks.
    EXPECT_FALSE(clear(*fight.Enemies[1]));
}

TEST(ProjectileInterception, WaysOverTheBoard)
{
    using namespace ProjectileInterception;
    // The start is left out and the goal kept. A way that is no row, column or diagonal, as from
    // {0, 0} to {2, 1}, goes to the goal at once, and standing still gives the goal too.
    EXPECT_EQ(StraightPath({0, 0}, {2, 2}), (Cells{{1, 1}, {2, 2}}));
    EXPECT_EQ(StraightPath({3, 5}, {3, 3}), (Cells{{3, 4}, {3, 3}}));
    EXPECT_EQ(StraightPath({0, 0}, {2, 1}), (Cells{{2, 1}}));
    EXPECT_EQ(StraightPath({2, 1}, {2, 1}), (Cells{{2, 1}}));

    EXPECT_EQ(FlightCells({1, 1}, {4, 1}, ShotSpeed, 300), (Cells{{2, 1}, {3, 1}, {4, 1}}));
    // Unlike StraightPath, this follows other slopes: the line is at x 1.9 in the middle of row 3
    // and at 2.1 in row 4, so it changes its column there.
    EXPECT_EQ(FlightCells({1, 1}, {2, 6}, SpellSpeed, 300), (Cells{{1, 2}, {1, 3}, {2, 4}, {2, 5}, {2, 6}}));
    EXPECT_EQ(FlightCells({1, 1}, {4, 1}, ShotSpeed, 0), Cells());
}

TEST(ProjectileInterception, WhatTheBoardDoesToThem)
{
    using enum ProjectileInterception::Fate;
    using namespace CombatEffectSprite;
    const struct {
        const char* what;
        const char* board;
        int shape;
        // An empty outcome means that nothing stopped it. The last list holds the cells of a beam,
        // with its crystals if it has some.
        ProjectileInterception::Outcome outcome; // from 0,1 to 7,1
        const char* after;                       // null: as before
    } cases[] = {
        {"open ground, walls and clear diamonds", "........ ..#d.@.. ........", Arrow, {}, nullptr},
        {"a solid diamond", "........ ..D..... ........", Arrow, {Stopped, {2, 1}, {}}, nullptr},
        {"the ground's end", "........ ...-.... ........", Arrow, {Stopped, {3, 1}, {}}, nullptr},
        {"a beam", "...R.... ........ ...R....", Arrow, {Zapped, {3, 1}, {{3, 2}, {3, 1}, {3, 0}}}, nullptr},
        {"a beam of no crystal", "........ ...*.... ........", GenericSpell, {Zapped, {3, 1}, {{3, 1}}}, nullptr},
        {"a crystal stops an arrow", "........ ..R..R.. ........", Arrow, {Stopped, {2, 1}, {}}, nullptr},
        {"and is brought down by fire",
         "........ ..R..R.. ........",
         Emberlash,
         {Collapsed, {2, 1}, {}},
         "........ ..x..x.. ........"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // Fly can change the board, so each row draws its own. Fire hits the crystal at {2, 1},
        // and its partner at {5, 1} collapses with it.
        TrapPuzzle board = Board(c.board);
        EXPECT_EQ(ProjectileInterception::Fly(board, ProjectileInterception::StraightPath({0, 1}, {7, 1}), c.shape),
                  c.outcome);
        EXPECT_EQ(BoardText::Write(board), BoardText::Write(Board(c.after ? c.after : c.board)));
    }
}

TEST(ProjectileInterception, FireBringsDownTheCrystalsOverWhichItFlies)
{
    constexpr auto crystals = "........ ..R..R.. ........";
    TrapPuzzle board = Board(crystals);
    // This burn runs from one crystal to its partner with only their beam between, and both stay.
    // The diagonal below crosses {2, 1}, and then both go, although nothing flew over {5, 1}.
    ProjectileInterception::BurnBetween(board, {2, 1}, {5, 1});
    EXPECT_EQ(BoardText::Write(board), BoardText::Write(Board(crystals))) << "a beam is no crystal";
    ProjectileInterception::BurnBetween(board, {1, 0}, {3, 2});
    EXPECT_EQ(BoardText::Write(board), BoardText::Write(Board("........ ..x..x.. ........")));

    board = Board(".R..R... ........ ........ ........ ........");
    // Between the centres the line enters {4, 4} on its left side at height 4.58 and leaves
    // through its top at x 4.36. It misses the middle, yet the crystal goes.
    ProjectileInterception::BurnBetween(board, {0, 0}, {6, 7});
    EXPECT_FALSE(board.ElementAt({4, 4})->IsCrystal()) << "over half of the cell";
}

TEST(ProjectileInterception, ACannonFiresThroughAClearDiamond)
{
    const struct {
        const char* what;
        const char* board;
        std::optional<BoardCell> victim;
        std::optional<BoardCell> stopped;
    } cases[] = {
        {"at who is behind it", "........ >.d.@... ........", BoardCell{4, 1}, {}},
        {"or before it", "........ >@d.@... ........", BoardCell{1, 1}, {}},
        {"at a solid one", "........ >.d.D@.. ........", {}, BoardCell{4, 1}},
        {"off the board", "........ >.d..... ........", {}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TrapPuzzle board = Board(c.board);
        // The second condition keeps the puzzle's own elements from counting as victims.
        const auto strikes = [&](BoardCell cell) { return board.Grid.IsOccupied(cell) && !board.ElementAt(cell); };
        // {2, 1} is the clear diamond. Whoever stands before it is struck first, and a solid one
        // at {4, 1} shields the person at {5, 1}.
        const auto struck = ProjectileInterception::FlyOnPast(board, {0, 1}, {2, 1}, strikes);
        EXPECT_EQ(struck.Victim, c.victim);
        EXPECT_EQ(struck.Stopped ? std::optional(struck.Stopped->Cell) : std::nullopt, c.stopped);
    }
}

TEST(ProjectileInterception, OneLooksThroughCrystals)
{
    const TrapPuzzle board = Board("........ .R*#-Dd@ ........");
    std::string blocked;
    // Column -1 lies off the board and blocks nothing. The two marks fall on columns 4 and 5, the
    // '-' and the 'D'.
    for (int column = -1; column < 8; column++)
        blocked += ProjectileInterception::BlocksSight(board, {column, 1}) ? 'x' : '.';
    EXPECT_EQ(blocked, ".....xx..");
}

TEST(SpellProjectileMiss, GoesPastTheTarget)
{
    const auto nobody = [](BoardCell) { return false; };
    const struct {
        const char* what;
        // The first roll picks the side, 1 for left and 0 for right. The second says how far it
        // strays, and 0 goes straight on over the target.
        std::vector<int> rolls;
        // Both may claim the same cell. Then stops wins: the flight ends at {3, 6} and nobody is
        // intercepted.
        CellTest strikes, stops;
        std::optional<BoardCell> intercepted, stopped;
        // Both wide misses end 12.5 cells from the start at (3.5, 1.5): 12.316 up and 2.136 to the
        // side, so x is 3.5 minus or plus 2.136.
        Vec2 end;
    } cases[] = {
        {"off the board on the left", {1, 767}, nobody, {}, {}, {}, {1.364f, 13.816f}},
        {"on the right", {0, 767}, nobody, {}, {}, {}, {5.636f, 13.816f}},
        {"into somebody",
         {1, 0},
         [](BoardCell cell) { return cell.Row == 6; },
         nobody,
         BoardCell{3, 6},
         {},
         {3.5f, 6.5f}},
        {"into something first",
         {1, 0},
         [](BoardCell cell) { return cell.Row == 6; },
         [](BoardCell cell) { return cell.Row == 6; },
         {},
         BoardCell{3, 6},
         {3.5f, 6.5f}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        ScriptedDice dice(c.rolls);
        const auto result =
            SpellProjectileMiss::Fly({3, 1}, {3, 4}, 300, ProjectileInterception::SpellSpeed, dice, c.strikes, c.stops);
        EXPECT_EQ(result.Intercepted, c.intercepted);
        EXPECT_EQ(result.StoppedAt, c.stopped);
        EXPECT_NEAR(result.End.x, c.end.x, 0.01);
        EXPECT_NEAR(result.End.y, c.end.y, 0.01);
    }
    // With 0 in place of 300 it ends at the centre of the target's cell.
    EXPECT_EQ(SpellProjectileMiss::Fly({3, 1}, {3, 4}, 0, 250, {}, nobody, {}).End, (Vec2{3.5f, 4.5f}));
}

TEST(ProjectileFlight, EndsAtSomebodyOrSomething)
{
    CombatEncounter fight;
    const auto add = [&](BoardCell cell) -> Combatant& {
        // Each combatant has its own allocation, so the references taken below stay good while the
        // vector grows.
        fight.Enemies.push_back(std::make_shared<Combatant>());
        fight.Enemies.back()->Cell = cell;
        return *fight.Enemies.back();
    };
    Combatant& shooter = add({3, 1});
    Combatant& target = add({3, 4});
    Combatant& bystander = add({3, 6});
    // A well aimed shot gets no rolls. A poor one takes the same two as a spell that misses: {1,
    // 0} passes the target and strikes the bystander two rows behind.
    const auto fly = [&](const char* sketch, bool isWellAimed, std::vector<int> rolls) {
        TrapPuzzle board = Board(sketch);
        ScriptedDice dice(std::move(rolls));
        return ProjectileFlight::Fly(board, fight, shooter, target,
                                     {ProjectileInterception::ShotSpeed, CombatEffectSprite::Arrow}, isWellAimed, 300,
                                     dice);
    };
    const char* const open = "........";
    const char* const behindADiamond = "........ ...D.... ........ ........ ........";
    EXPECT_EQ(fly(open, true, {}).Struck, &target);
    const auto stopped = fly(behindADiamond, true, {});
    EXPECT_EQ(stopped.Struck, nullptr);
    EXPECT_EQ(stopped.Stopped->Fate, ProjectileInterception::Fate::Stopped);
    // The diamond stands at {3, 3}, and this is the middle of its cell.
    EXPECT_EQ(stopped.End, (Vec2{3.5f, 3.5f}));
    EXPECT_EQ(fly(open, false, {1, 0}).Struck, &bystander);
    EXPECT_EQ(fly(open, false, {1, 767}).Struck, nullptr);
    EXPECT_TRUE(fly(open, false, {1, 767}).End) << "beside the board";
}

TEST(CombatEffectSprite, OfWhatFlies)
{
    using namespace CombatEffectSprite;
    EXPECT_EQ(ForShot(8, 26), 20);
    // Both arguments count: 8 and 5 differ at the same 26, and 26 and 24 differ at the same 5.
    EXPECT_EQ(ForShot(5, 26), 60);
    EXPECT_EQ(ForShot(5, 24), 1);
    EXPECT_EQ(ForSpell(4), 2);
    EXPECT_EQ(ForSpell(7), 50);
    EXPECT_EQ(ShadowFor(4), None);
    // 20 is the shape that ForShot(8, 26) gave above.
    EXPECT_EQ(ShadowFor(20), 6);
}

TEST(ThrownRockFlight, SkipsOverTheGround)
{
    using namespace ThrownRockFlight;
    ScriptedDice dice({19});
    EXPECT_EQ(Launch({3, 0}, 300, true, {}), (Start{10, 28}));
    // Only this launch is handed a scripted die; the other two come out without one.
    EXPECT_EQ(Launch({3, 0}, 300, false, dice), (Start{10, 14}));
    EXPECT_EQ(Launch({0, 0}, 300, false, {}), (Start{0, -5}));

    // The first argument sets the number of steps, so 3 gives three and -1 gives none.
    EXPECT_EQ(Arc(3, 0), (std::vector<Step>{{480, false}, {473, false}, {458, false}}));
    EXPECT_EQ(Arc(2, -400), (std::vector<Step>{{1, true}, {474, false}})) << "it comes up again";
    EXPECT_EQ(Arc(-1, 0), std::vector<Step>());
}

} // namespace
