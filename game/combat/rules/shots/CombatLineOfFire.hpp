#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;
class TrapPuzzle;

/// What lies in a straight line between two cells, without the two themselves.
namespace CombatLineOfFire {

/// The first cell for which `test` is true. A slanted line can touch two cells side by side: both are tested, unless
/// all of the line's points, `pointsPerCell` for each step, miss one of them.
std::optional<BoardCell> FirstBetween(BoardCell from, BoardCell to, const CellTest& test, int pointsPerCell = 2);
bool IsClear(BoardCell from, BoardCell to, const CellTest& blocks);

/// A test for cells where a living fighter other than the shooter stands. It keeps references to both arguments.
CellTest BlockedByLivingActor(const CombatEncounter& fight, const Combatant& shooter);
/// Whether neither a living fighter nor a thing stands between the two.
bool SeesClearly(const CombatEncounter& fight, const TrapPuzzle& board, const Combatant& from, const Combatant& to);

} // namespace CombatLineOfFire

} // namespace Quillmere
