/*
 * Finds a free cell for a fighter or a summoned creature, and keeps the grid's occupied marks in
 * step with where living fighters stand.
 */
#include "game/combat/rules/board/CombatPlacement.hpp"

namespace Quillmere {

std::optional<BoardCell> CombatPlacement::FindTile(const CombatGrid& grid, BoardCell wanted)
{
    for (int row = std::min(wanted.Row, CombatGrid::Height - 1); row >= 0; row--) {
        for (int column = row == wanted.Row ? wanted.Column : 0; column < CombatGrid::Width; column++) {
            if (!grid.IsBlocked({column, row}))
                return BoardCell{column, row};
        }
    }
    // Reached only when the first search failed: this one also covers the cells before the wanted
    // one in its row, and the rows with higher numbers.
    for (const BoardCell cell : CombatGrid::ByRow) {
        if (!grid.IsBlocked(cell))
            return cell;
    }
    return {};
}

bool CombatPlacement::AcceptsSummon(const CombatGrid& grid, BoardCell cell)
{
    return !grid.IsBlocked(cell) && !grid.IsCrystal(cell);
}

bool CombatPlacement::Place(CombatGrid& grid, Combatant& combatant)
{
    const auto cell = FindTile(grid, combatant.Cell);
    if (!cell)
        return false;
    combatant.Cell = *cell;
    grid.SetOccupied(*cell, !combatant.IsDead());
    return true;
}

void CombatPlacement::Moved(CombatGrid& grid, const Combatant& combatant, BoardCell from)
{
    if (combatant.Cell == from)
        return;
    grid.SetOccupied(from, false);
    // A fighter who died on the way frees his old cell and marks no new one.
    if (!combatant.IsDead())
        grid.SetOccupied(combatant.Cell, true);
}

} // namespace Quillmere
