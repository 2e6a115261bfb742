#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

/// Makes a board from the ground of the zone.
namespace ArenaLayout {

inline constexpr int MinimumOpenCells = 24; // with less there is no room to fight

bool IsOpenGround(WorldEntityType ground);

/// Closes the cells that aren't open, and those from which a fighter can't get to most others. Gives the number of open
/// cells.
int Build(CombatGrid& grid, const CellTest& isOpenAt);

} // namespace ArenaLayout

} // namespace Quillmere
