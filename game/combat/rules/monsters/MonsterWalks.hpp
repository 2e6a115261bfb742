#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

namespace Quillmere {

class CombatEncounter;

/// Where monsters go.
namespace MonsterWalks {

/// The two cells beside a target from which a monster strikes. It prefers the first.
std::array<BoardCell, 2> ApproachCells(BoardCell from, BoardCell target);
/// The one to which it goes. It may be blocked.
BoardCell ApproachCell(const CombatGrid& grid, BoardCell from, BoardCell target);

/// Somewhere that a Dread can reach, before it thinks. None when it found nothing in 200 tries.
std::optional<BoardCell> WanderCell(const CombatGrid& grid, const Combatant& monster, const Dice& rnd);

/// Where one who has lost heart leaves the board. None when nothing will do.
std::optional<BoardCell> FleeCell(const CombatGrid& grid, const Dice& rnd);

/// Where one who casts gets away from his opponents. None when he stays and fights.
std::optional<BoardCell> RetreatCell(const CombatEncounter& fight, const CombatGrid& grid, const Combatant& monster,
                                     const Dice& rnd);

} // namespace MonsterWalks

} // namespace Quillmere
