#pragma once

#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/rules/FightTables.hpp"

/// The lines around the cells on which fighters can stand.
namespace Quillmere::CombatGridOutline {

struct Line {
    CombatArenaPlacement::Offset From;
    CombatArenaPlacement::Offset To;

    bool operator==(const Line&) const = default;
};

/// Each run of open cells in a row or a column has a line on either side. `cellSize` is in world units.
std::vector<Line> Lines(const CombatGrid& grid, int cellSize);

/// The palette index of the lines' colour. None for a zone that `pens` doesn't list.
std::optional<int> PenFor(const GridData& pens, int zone);

} // namespace Quillmere::CombatGridOutline
