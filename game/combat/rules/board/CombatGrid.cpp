/*
 * Stores the board row by row and guards each access to a cell. All reads and writes go through
 * Find, so a cell outside the board reads as OutOfBounds, not occupied and without an effect, and
 * writes to it are ignored. Terrain, occupancy and timer are separate: IsBlocked combines the
 * first two, and the ticks change terrain when a timer runs out.
 */
#include "game/combat/rules/board/CombatGrid.hpp"

#include <algorithm>

namespace Quillmere {

const std::array<BoardCell, CombatGrid::Width * CombatGrid::Height> CombatGrid::ByRow = [] {
    std::array<BoardCell, Width * Height> cells;
    for (std::size_t i = 0; i < cells.size(); i++)
        cells[i] = {static_cast<int>(i % Width), static_cast<int>(i / Width)};
    return cells;
}();

// Runs through the 13 rows of a column before the next column: entry 14 is {1, 1}, which is entry
// 9 in ByRow.
const std::array<BoardCell, CombatGrid::Width * CombatGrid::Height> CombatGrid::ByColumn = [] {
    std::array<BoardCell, Width * Height> cells;
    for (std::size_t i = 0; i < cells.size(); i++)
        cells[i] = {static_cast<int>(i / Height), static_cast<int>(i % Height)};
    return cells;
}();

CombatGrid::CombatGrid(bool underground, int usedRows) : _underground(underground)
{
    SetTerrain({0, 0}, CombatTerrain::OutOfBounds);
    SetTerrain({Width - 1, 0}, CombatTerrain::OutOfBounds);
    // Underground, 9 used rows leave 9 open, but 3 still leave 7. Above ground `usedRows` has no
    // effect.
    const int rows = underground ? std::max(usedRows, UndergroundPlayableRows) : Height;
    for (const BoardCell cell : ByRow) {
        if (cell.Row >= rows)
            SetTerrain(cell, CombatTerrain::OutOfBounds);
    }
}

auto CombatGrid::Find(BoardCell cell) const -> const Cell*
{
    return InBounds(cell) ? &_cells[cell.Row * Width + cell.Column] : nullptr;
}

auto CombatGrid::Find(BoardCell cell) -> Cell*
{
    return const_cast<Cell*>(std::as_const(*this).Find(cell));
}

CombatTerrain CombatGrid::TerrainAt(BoardCell cell) const
{
    const Cell* found = Find(cell);
    return found ? found->terrain : CombatTerrain::OutOfBounds;
}

void CombatGrid::SetTerrain(BoardCell cell, CombatTerrain terrain)
{
    // The timer stays as it was. If an effect is still running, its end will replace the new
    // terrain; SetTileEffect with NoEffect sets the terrain and stops the timer.
    if (Cell* found = Find(cell))
        found->terrain = terrain;
}

bool CombatGrid::IsOccupied(BoardCell cell) const
{
    const Cell* found = Find(cell);
    return found && found->occupied;
}

void CombatGrid::SetOccupied(BoardCell cell, bool occupied)
{
    if (Cell* found = Find(cell))
        found->occupied = occupied;
}

bool CombatGrid::IsBlocked(BoardCell cell) const
{
    const CombatTerrain terrain = TerrainAt(cell);
    // Crystals, fire, traps and cannons don't block by themselves. Cells outside the board do, so
    // callers may test a step without checking the bounds first.
    return terrain == CombatTerrain::OutOfBounds || terrain == CombatTerrain::Pushable ||
           terrain == CombatTerrain::Wall || IsOccupied(cell);
}

void CombatGrid::SetTileEffect(BoardCell cell, CombatTerrain kind, int timer)
{
    if (Cell* found = Find(cell)) {
        found->terrain = kind;
        found->timer = timer;
    }
}

int CombatGrid::EffectTimerAt(BoardCell cell) const
{
    const Cell* found = Find(cell);
    return found ? found->timer : NoEffect;
}

bool CombatGrid::TickTileEffect(BoardCell cell)
{
    Cell* found = Find(cell);
    // The old value is tested, then lowered: a timer of 2 goes to 1, to 0, and on the third tick
    // to -1, which is NoEffect. The effect thus ends once, and stopped timers aren't lowered
    // further.
    if (!found || found->timer < 0 || found->timer-- > 0)
        return false;
    found->terrain = found->terrain == CombatTerrain::Rising ? CombatTerrain::Crystal : CombatTerrain::Open;
    return true;
}

int CombatGrid::TickTileEffects()
{
    int ended = 0;
    for (const BoardCell cell : ByRow)
        ended += TickTileEffect(cell);
    return ended;
}

} // namespace Quillmere
