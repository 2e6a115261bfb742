#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Puts fighters on the board, and keeps its marks right. The dead take no room.
namespace Quillmere::CombatPlacement {

/// A free cell: this one, or one nearer to the party's side, or else the first from there.
std::optional<BoardCell> FindTile(const CombatGrid& grid, BoardCell wanted);
/// Whether a creature that is called can appear there. It can't on a crystal's beam, though the cell looks free.
bool AcceptsSummon(const CombatGrid& grid, BoardCell cell);
/// Puts a fighter on such a cell. False when the board is full: it stays where it is, without a mark.
bool Place(CombatGrid& grid, Combatant& combatant);
/// To be called when a fighter's cell has changed.
void Moved(CombatGrid& grid, const Combatant& combatant, BoardCell from);

} // namespace Quillmere::CombatPlacement
