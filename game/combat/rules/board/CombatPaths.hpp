#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

/// The shortest ways over the board. Each step counts 1, diagonal ones, too; of equal ways it is the one that the old
/// game prefers.
namespace Quillmere::CombatPaths {

using Path = std::vector<BoardCell>; // without the cell where it begins

/// None when there is no way of so many steps. The cell where it begins may be occupied.
std::optional<Path> ShortestPath(const CombatGrid& grid, BoardCell from, BoardCell to, int maxSteps);

/// The four cells beside a target, from which one can strike, in the order in which an attacker tries them.
std::array<BoardCell, 4> ApproachOrder(BoardCell from, BoardCell target);
/// To the nearest free one of them.
std::optional<Path> ShortestApproach(const CombatGrid& grid, BoardCell from, BoardCell target, int maxSteps);

} // namespace Quillmere::CombatPaths
