#pragma once

#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/rules/FightTables.hpp"

/// The lines between the cells on which one can fight.
namespace Quillmere::CombatGridOutline {

/// A line as the party sees it.
struct Line {
    CombatArenaPlacement::Offset From;
    CombatArenaPlacement::Offset To;

    bool operator==(const Line&) const = default;
};

/// Each run of cells has two long lines, first along the rows, then along the columns.
std::vector<Line> Lines(const CombatGrid& grid, int cellSize);

/// None for a zone that isn't listed.
std::optional<int> PenFor(const GridData& pens, int zone);

} // namespace Quillmere::CombatGridOutline
