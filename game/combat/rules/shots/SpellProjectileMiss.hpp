#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Random.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"

/// Where a shot or a spell goes that misses its target: a little to one side, and on until something is in its way.
namespace Quillmere::SpellProjectileMiss {

struct Result {
    std::optional<BoardCell> Intercepted; // another fighter stands there
    std::optional<BoardCell> StoppedAt;   // a thing stands there
    Vec2 End;                             // in cells

    bool operator==(const Result&) const = default;
};

/// Draws two rolls. Both tests also get the cell where the missile begins; `strikes` must say no there. `stops` may be
/// absent.
Result Fly(BoardCell from, BoardCell to, int cellSize, int stepUnits, const Dice& rnd, const CellTest& strikes,
           const CellTest& stops);

} // namespace Quillmere::SpellProjectileMiss
