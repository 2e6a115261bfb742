#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

namespace Quillmere {

class CombatEncounter;
struct Combatant;
class TrapPuzzle;

/// What lies in a straight line between two cells. Neither of them counts, so a target doesn't cover itself.
namespace CombatLineOfFire {

/// The first cell that passes the test. Where the line runs through a corner, it can touch both cells beside it.
std::optional<BoardCell> FirstBetween(BoardCell from, BoardCell to, const CellTest& test);
bool IsClear(BoardCell from, BoardCell to, const CellTest& blocks);

/// The living stop a shot, but for the shooter. The test must not outlive the two.
CellTest BlockedByLivingActor(const CombatEncounter& fight, const Combatant& shooter);
/// Neither the living nor what stands on the board is between the two.
bool SeesClearly(const CombatEncounter& fight, const TrapPuzzle& board, const Combatant& from, const Combatant& to);

} // namespace CombatLineOfFire

} // namespace Quillmere
