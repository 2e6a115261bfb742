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

/// Two lines along the sides of each run of open cells: first for the rows, then for the columns.
std::vector<Line> Lines(const CombatGrid& grid, int cellSize);

/// The colour of the lines in a zone. None when the file doesn't list the zone.
std::optional<int> PenFor(const GridData& pens, int zone);

} // namespace Quillmere::CombatGridOutline
