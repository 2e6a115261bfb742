#pragma once

#include "game/combat/rules/board/TrapPuzzle.hpp"

namespace Quillmere {

/// The cannons of a trap. They fire at fighters who come into their line.
namespace CannonLine {

inline constexpr int SpellId = 4; // what hits like their shot
inline constexpr int Intensity = 20;
inline constexpr int MuzzleCue = 1;
inline constexpr int FireCue = 10;

struct Shot {
    CombatTerrain Cannon{};
    BoardCell Cell; // where it stands

    bool operator==(const Shot&) const = default;
};
BOOST_DESCRIBE_STRUCT(Shot, (), (Cannon, Cell))

/// {0, 0} for any other terrain.
BoardStep FiringDirection(CombatTerrain cannon);
/// The shots that can hit a cell, one from each side at most. Fighters and things in between stop them, but for clear
/// diamonds.
std::vector<Shot> ShotsOn(const TrapPuzzle& board, BoardCell cell, const CellTest& holdsLiveCombatant);

} // namespace CannonLine

} // namespace Quillmere
