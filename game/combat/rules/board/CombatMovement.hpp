#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

/// Single steps over the board, chosen like in the old game.
namespace Quillmere::CombatMovement {

inline constexpr std::array<BoardStep, 8> Directions{
    {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}}};

/// The next step towards a cell. Where a diagonal step would pass between two crystals, it is a straight one.
BoardStep DirectionTo(const CombatGrid& grid, BoardCell from, BoardCell to);
/// The steps to try when `direction` is blocked.
std::array<BoardStep, 2> SideSteps(BoardStep direction);

/// The next cell on the way to `to`. That is `from` when they are the same, and none when all steps are blocked.
std::optional<BoardCell> Step(const CombatGrid& grid, BoardCell from, BoardCell to);

/// False when the cell is blocked, or when a diagonal step would pass between two crystals.
bool CanStep(const CombatGrid& grid, BoardCell from, BoardStep by);

} // namespace Quillmere::CombatMovement
