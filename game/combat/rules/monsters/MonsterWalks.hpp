#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

namespace Quillmere {

class CombatEncounter;

namespace MonsterWalks {

/// The two cells beside a target from which a monster strikes, the preferred one first.
std::array<BoardCell, 2> ApproachCells(BoardCell from, BoardCell target);
/// The cell of ApproachCells to which the monster goes. It may be blocked.
BoardCell ApproachCell(const CombatGrid& grid, BoardCell from, BoardCell target);

/// A random cell to which a Dread walks at the start of its turn. None when no cell in reach was found.
std::optional<BoardCell> WanderCell(const CombatGrid& grid, const Combatant& monster, const Dice& rnd);

/// Where a fleeing monster leaves the board. None when no free cell was found.
std::optional<BoardCell> FleeCell(const CombatGrid& grid, const Dice& rnd);

/// Where a monster is farther from its opponents. None when it stays and fights.
std::optional<BoardCell> RetreatCell(const CombatEncounter& fight, const CombatGrid& grid, const Combatant& monster,
                                     const Dice& rnd);

} // namespace MonsterWalks

} // namespace Quillmere
