/*
 * Chooses single steps towards a target by looking only at the neighbouring cells, not for a whole
 * path. Step takes the direction from DirectionTo and falls back on the two SideSteps, and the
 * first cell that isn't blocked wins. CanStep tests one given step instead.
 */
#include "game/combat/rules/board/CombatMovement.hpp"

namespace Quillmere {

namespace {

bool IsBetweenCrystals(const CombatGrid& grid, BoardCell from, BoardStep by)
{
    return by.IsDiagonal() && grid.IsCrystal(from + BoardStep{by.Columns, 0}) &&
           grid.IsCrystal(from + BoardStep{0, by.Rows});
}

} // namespace

BoardStep CombatMovement::DirectionTo(const CombatGrid& grid, BoardCell from, BoardCell to)
{
    const BoardStep direction = (to - from).Unit();
    if (!IsBetweenCrystals(grid, from, direction))
        return direction;
    const BoardStep across{direction.Columns, 0};
    // Crystals don't block, so the straight step may lead onto one of them. The sideways one is
    // preferred unless somebody stands there.
    return grid.IsOccupied(from + across) ? BoardStep{0, direction.Rows} : across;
}

std::array<BoardStep, 2> CombatMovement::SideSteps(BoardStep direction)
{
    const auto [columns, rows] = direction;
    if (direction.IsDiagonal())
        return {{{0, rows}, {columns, 0}}};
    // The two diagonals beside a straight step: {1, 0} gives {1, 1} and {1, -1}, and {0, 1} gives
    // {1, 1} and {-1, 1}.
    return {{{columns + rows, rows + columns}, {columns - rows, rows - columns}}};
}

std::optional<BoardCell> CombatMovement::Step(const CombatGrid& grid, BoardCell from, BoardCell to)
{
    if (from == to)
        return from;
    // Only a target off the board is refused; a blocked one can still be approached.
    if (!CombatGrid::InBounds(to))
        return {};
    const BoardStep direction = DirectionTo(grid, from, to);
    const auto [first, second] = SideSteps(direction);
    for (const BoardStep step : {direction, first, second}) {
        if (!grid.IsBlocked(from + step))
            return from + step;
    }
    return {};
}

bool CombatMovement::CanStep(const CombatGrid& grid, BoardCell from, BoardStep by)
{
    return !grid.IsBlocked(from + by) && !IsBetweenCrystals(grid, from, by);
}

} // namespace Quillmere
