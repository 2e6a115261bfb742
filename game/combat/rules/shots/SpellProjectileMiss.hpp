#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Where a shot or a spell goes that misses its target: a little to one side, and on until something is in its way.
namespace Quillmere::SpellProjectileMiss {

struct Result {
    std::optional<BoardCell> Intercepted; // the cell of another fighter, who is hit
    std::optional<BoardCell> StoppedAt;   // the cell of a thing that is in the way
    Vec2 End;                             // where the flight ends, in cells

    bool operator==(const Result&) const = default;
};

/// The shot moves by `stepUnits` at a time; a cell is `cellSize` such units wide. `strikes` says whether a fighter on a
/// cell is hit, and must be false for `from`. `stops` says whether a thing there is in the way, and may be empty.
Result Fly(BoardCell from, BoardCell to, int cellSize, int stepUnits, const Dice& rnd, const CellTest& strikes,
           const CellTest& stops);

} // namespace Quillmere::SpellProjectileMiss
