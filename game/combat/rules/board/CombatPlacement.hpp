#pragma once

#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Puts fighters on the board, and keeps its marks right. The dead take no room.
namespace Quillmere::CombatPlacement {

/// The wanted cell if it is free, or else the next free one towards the party's side, or anywhere.
std::optional<BoardCell> FindTile(const CombatGrid& grid, BoardCell wanted);
/// Whether a creature that is called can appear there: not on a crystal's beam, though fighters can step onto one.
bool AcceptsSummon(const CombatGrid& grid, BoardCell cell);
/// Puts a fighter on the cell that FindTile gives. False when the board is full: he stays where he is, without a mark.
bool Place(CombatGrid& grid, Combatant& combatant);
/// To be called when a fighter's cell has changed.
void Moved(CombatGrid& grid, const Combatant& combatant, BoardCell from);

} // namespace Quillmere::CombatPlacement
