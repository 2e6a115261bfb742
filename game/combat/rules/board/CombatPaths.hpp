#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

/// The shortest ways over the board. A diagonal step counts like any other. None crosses a beam or a spell's trap if
/// another way, even a longer one, leads there.
namespace Quillmere::CombatPaths {

using Path = std::vector<BoardCell>; // begins with the first cell after the start

/// None when the way would be longer than `maxSteps`. `from` may be occupied.
std::optional<Path> ShortestPath(const CombatGrid& grid, BoardCell from, BoardCell to, int maxSteps);

/// The four cells beside a target, in the order in which an attacker tries them.
std::array<BoardCell, 4> ApproachOrder(BoardCell from, BoardCell target);
/// The shortest way to a free cell beside the target.
std::optional<Path> ShortestApproach(const CombatGrid& grid, BoardCell from, BoardCell target, int maxSteps);

} // namespace Quillmere::CombatPaths
