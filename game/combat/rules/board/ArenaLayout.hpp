#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

/// Finds out which cells of a board can be used, from the ground of the zone.
namespace ArenaLayout {

inline constexpr int MinimumOpenCells = 24; // with fewer there is no room to fight

bool IsOpenGround(WorldEntityType ground);

/// Closes cells where `isOpenAt` is false, or from which most others can't be reached. Returns how many stay open.
int Build(CombatGrid& grid, const CellTest& isOpenAt);

} // namespace ArenaLayout

} // namespace Quillmere
