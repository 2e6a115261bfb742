#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Puts fighters on the board, and marks the cells that they occupy. The dead occupy none.
namespace Quillmere::CombatPlacement {

/// The wanted cell if it is free, or else the next free one towards the party's side, or anywhere.
std::optional<BoardCell> FindTile(const CombatGrid& grid, BoardCell wanted);
/// Whether a called creature can appear on a cell. A beam between crystals won't do, though fighters can step there.
bool AcceptsSummon(const CombatGrid& grid, BoardCell cell);
/// Puts a fighter on the cell that FindTile gives. False when the board is full, and he stays where he is.
bool Place(CombatGrid& grid, Combatant& combatant);
/// To be called when a fighter's cell has changed.
void Moved(CombatGrid& grid, const Combatant& combatant, BoardCell from);

} // namespace Quillmere::CombatPlacement
