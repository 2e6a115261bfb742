#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

/// Finds out which cells of a board can be used, from the ground of the zone.
namespace ArenaLayout {

inline constexpr int MinimumOpenCells = 24; // with fewer there is no room to fight

bool IsOpenGround(WorldEntityType ground);

/// Closes cells that aren't open, or from which a fighter can't reach most others. Returns how many are left.
int Build(CombatGrid& grid, const CellTest& isOpenAt);

} // namespace ArenaLayout

} // namespace Quillmere
