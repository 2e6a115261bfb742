/*
 * Checks the grid that a fight is played on: timed tile effects, cells beside the board and which
 * terrain blocks a step. Effects count down with each tick and leave other terrain behind when
 * they end.
 */
#include "game/combat/rules/board/CombatGrid.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatGrid, EffectsLastForTheirRoundsAndEnd)
{
    CombatGrid grid;
    grid.SetTileEffect({3, 4}, CombatTerrain::Rising, 2);
    grid.SetTileEffect({4, 4}, CombatTerrain::Burning, 0);
    // An effect ends on the tick that finds its timer at 0, so 0 rounds end on the first tick and
    // 2 rounds on the third. Burning leaves open ground, but Rising leaves a crystal.
    EXPECT_EQ(grid.TickTileEffects(), 1);
    EXPECT_EQ(grid.TerrainAt({4, 4}), CombatTerrain::Open);
    EXPECT_EQ(grid.TickTileEffects(), 0);
    EXPECT_EQ(grid.TerrainAt({3, 4}), CombatTerrain::Rising);
    EXPECT_EQ(grid.TickTileEffects(), 1);
    EXPECT_EQ(grid.TerrainAt({3, 4}), CombatTerrain::Crystal);
    EXPECT_EQ(grid.TickTileEffects(), 0);
    EXPECT_EQ(grid.EffectTimerAt({3, 4}), CombatGrid::NoEffect);
}

TEST(CombatGrid, NothingIsBesideIt)
{
    const CombatGrid fresh;
    CombatGrid grid;
    for (const BoardCell cell : {BoardCell{-1, 5}, {8, 0}, {0, 13}, {3, -1}}) {
        grid.SetTileEffect(cell, CombatTerrain::Trap, 5);
        grid.SetOccupied(cell, true);
        EXPECT_EQ(grid.TerrainAt(cell), CombatTerrain::OutOfBounds);
        EXPECT_TRUE(grid.IsBlocked(cell));
        EXPECT_FALSE(grid.IsOccupied(cell));
        EXPECT_EQ(grid.EffectTimerAt(cell), CombatGrid::NoEffect);
    }
    // Writes beside the board must be dropped. In an array stored row by row, {8, 0} would
    // otherwise land on {0, 1}.
    EXPECT_EQ(grid, fresh);
}

TEST(CombatGrid, WhatOneCanStepOn)
{
    using enum CombatTerrain;
    CombatGrid grid;
    // Ground that hurts can still be stepped on, and so can a value the enum doesn't name.
    for (const CombatTerrain terrain :
         {Open, Burning, Crystal, Exit, Trap, Rising, CannonWest, Wreck, CombatTerrain(99)}) {
        grid.SetTerrain({3, 3}, terrain);
        EXPECT_FALSE(grid.IsBlocked({3, 3})) << static_cast<int>(terrain);
    }
    for (const CombatTerrain terrain : {OutOfBounds, Pushable, Wall}) {
        grid.SetTerrain({3, 3}, terrain);
        EXPECT_TRUE(grid.IsBlocked({3, 3})) << static_cast<int>(terrain);
    }
}

} // namespace
