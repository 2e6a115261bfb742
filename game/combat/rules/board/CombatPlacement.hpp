#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Puts fighters on the board, and marks the cells that they occupy. The dead occupy none.
namespace Quillmere::CombatPlacement {

/// The wanted cell. If it is taken, the next free one towards the party's side, or else any free one.
std::optional<BoardCell> FindTile(const CombatGrid& grid, BoardCell wanted);
/// Whether a summoned creature can appear on a cell. Not on a beam between crystals, though fighters can step there.
bool AcceptsSummon(const CombatGrid& grid, BoardCell cell);
/// Puts a fighter on the cell that FindTile gives. False when the board is full, and he stays where he is.
bool Place(CombatGrid& grid, Combatant& combatant);
/// To be called when a fighter's cell has changed.
void Moved(CombatGrid& grid, const Combatant& combatant, BoardCell from);

} // namespace Quillmere::CombatPlacement
