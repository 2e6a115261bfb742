/*
 * Decides in two passes which cells are open. Build first asks `isOpenAt` about the cells that
 * aren't blocked yet, then closes those that can't reach more than half of the open ones. Cells
 * that were blocked before are left alone and not counted.
 */
#include "game/combat/rules/board/ArenaLayout.hpp"

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

bool ArenaLayout::IsOpenGround(WorldEntityType ground)
{
    using enum WorldEntityType;
    return ground == Ground || ground == Road || ground == Bridge || ground == MineCorridor || ground == Door;
}

static bool ReachesMostOfGrid(const CombatGrid& grid, BoardCell from, int openCells)
{
    int reached = 0;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        // The cell itself doesn't count: with 30 open cells it must reach 16 others.
        if (cell != from && !grid.IsBlocked(cell) && CombatWalk::CellReaches(grid, from, cell) &&
            ++reached > openCells / 2)
            return true;
    }
    return false;
}

int ArenaLayout::Build(CombatGrid& grid, const CellTest& isOpenAt)
{
    int openCells = 0;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        if (grid.IsBlocked(cell))
            continue;
        const bool isOpen = isOpenAt(cell);
        grid.SetTerrain(cell, isOpen ? CombatTerrain::Open : CombatTerrain::OutOfBounds);
        openCells += isOpen;
    }
    for (const BoardCell cell : CombatGrid::ByColumn) {
        // Each closing lowers openCells and can cut paths for the cells that follow, so the result
        // depends on the order of ByColumn.
        if (!grid.IsBlocked(cell) && !ReachesMostOfGrid(grid, cell, openCells)) {
            grid.SetTerrain(cell, CombatTerrain::OutOfBounds);
            openCells--;
        }
    }
    return openCells;
}

} // namespace Quillmere
