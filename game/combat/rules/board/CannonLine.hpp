#pragma once

#include "game/combat/rules/board/TrapPuzzle.hpp"

namespace Quillmere {

/// The cannons of a trap. They fire at fighters who come into their line.
namespace CannonLine {

inline constexpr int SpellId = 4; // a shot hits like this spell
inline constexpr int Intensity = 20;
inline constexpr int MuzzleCue = 1;
inline constexpr int FireCue = 10;

struct Shot {
    CombatTerrain Cannon{};
    BoardCell Cell; // the cannon's cell

    bool operator==(const Shot&) const = default;
};
BOOST_DESCRIBE_STRUCT(Shot, (), (Cannon, Cell))

/// {0, 0} for terrain that is no cannon.
BoardStep FiringDirection(CombatTerrain cannon);
/// The cannons that can hit a cell, at most one from each side. Living fighters stop a shot. So do things on the board,
/// except a DiamondPassthrough.
std::vector<Shot> ShotsOn(const TrapPuzzle& board, BoardCell cell, const CellTest& holdsLiveCombatant);

} // namespace CannonLine

} // namespace Quillmere
