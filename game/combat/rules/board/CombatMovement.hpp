#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

/// Single steps over the board, with the old game's preferences.
namespace Quillmere::CombatMovement {

inline constexpr std::array<BoardStep, 8> Directions{
    {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}}};

/// The next step towards a cell. It is a straight one where a diagonal one would slip between two crystals.
BoardStep DirectionTo(const CombatGrid& grid, BoardCell from, BoardCell to);
/// The steps to try when that one is barred.
std::array<BoardStep, 2> SideSteps(BoardStep direction);

/// The cell where the step ends: straight on, or else beside that. `from` itself when it is the goal, none when all is
/// blocked.
std::optional<BoardCell> Step(const CombatGrid& grid, BoardCell from, BoardCell to);

/// There is no way between two crystals that touch.
bool CanStep(const CombatGrid& grid, BoardCell from, BoardStep by);

} // namespace Quillmere::CombatMovement
