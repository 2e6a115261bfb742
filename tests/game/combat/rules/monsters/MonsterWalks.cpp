/*
 * Checks which cell a walking monster heads for: beside its target, out of the fight, away from an
 * opponent, or anywhere. The last three can come back without a cell, when nothing is free or the
 * rolls refuse, and a caller has to reckon with that.
 */
#include "game/combat/rules/monsters/MonsterWalks.hpp"
#include "tests/game/combat/rules/monsters/MonsterScene.hpp"

using namespace Quillmere;

namespace {

TEST(MonsterWalks, BesideItsTarget)
{
    CombatGrid grid;
    EXPECT_EQ(MonsterWalks::ApproachCell(grid, {6, 6}, {4, 6}), (BoardCell{5, 6}));
    // {3, 6} comes before {4, 7}, though the latter lies straight ahead.
    EXPECT_EQ(MonsterWalks::ApproachCell(grid, {4, 9}, {4, 6}), (BoardCell{3, 6}));
    grid.SetOccupied({3, 6}, true);
    EXPECT_EQ(MonsterWalks::ApproachCell(grid, {4, 9}, {4, 6}), (BoardCell{4, 7}));
    EXPECT_EQ(MonsterWalks::ApproachCell(grid, {3, 6}, {4, 6}), (BoardCell{3, 6})) << "it stands there itself";
}

TEST(MonsterWalks, TheDeepestCellToFleeTo)
{
    CombatGrid grid;
    grid.SetTerrain({0, 12}, CombatTerrain::Trap);
    grid.SetOccupied({1, 12}, true);
    // A 51 can take a cell and a 50 passes it by, so the next check, with nothing but 50, finds
    // none.
    ScriptedDice all({51, 51, 51, 51, 51, 51, 51, 51, 51, 51, 51, 50, 51});
    EXPECT_EQ(MonsterWalks::FleeCell(grid, all), (BoardCell{3, 12}));
    EXPECT_EQ(MonsterWalks::FleeCell(grid, [](int) { return 50; }), std::nullopt);
}

TEST(MonsterWalks, AwayFromWhoIsTooNear)
{
    MonsterScene scene;
    scene.AddMember({4, 8});
    const auto retreat = [&](int everyRoll) {
        return MonsterWalks::RetreatCell(scene.Fight, scene.Board.Grid, scene.Monster, [=](int) { return everyRoll; });
    };
    // Row 0 lies 8 rows from the opponent, farther than any other row. Its free cells are gone
    // through from column 6 down to 1.
    EXPECT_EQ(retreat(51), (BoardCell{6, 0})) << "the first of the farthest";
    EXPECT_EQ(retreat(50), (BoardCell{1, 0})) << "the last of them";
    EXPECT_EQ(retreat(14), std::nullopt) << "it would rather fight";
    for (const BoardCell cell : CombatGrid::ByRow)
        scene.Board.Grid.SetOccupied(cell, true);
    EXPECT_EQ(retreat(51), std::nullopt);
}

TEST(MonsterWalks, AWandererGoesWhereItCan)
{
    MonsterScene scene;
    // Rolls are taken in pairs, column then row. The first two pairs are turned down, and 1 and 12
    // make the cell.
    ScriptedDice dice({0, 0, 4, 0, 1, 12});
    EXPECT_EQ(MonsterWalks::WanderCell(scene.Board.Grid, scene.Monster, dice), (BoardCell{1, 12}));
    for (const BoardCell cell : CombatGrid::ByRow)
        scene.Board.Grid.SetOccupied(cell, true);
    int rolls = 0;
    EXPECT_EQ(MonsterWalks::WanderCell(scene.Board.Grid, scene.Monster, [&](int) { return rolls++, 0; }), std::nullopt);
    // That is two rolls for each of 200 tries, after which it gives up on the full board.
    EXPECT_EQ(rolls, 400);
}

} // namespace
