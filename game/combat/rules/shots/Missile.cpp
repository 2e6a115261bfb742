/*
 * Moves a point by the same offset with each Step and converts it to cells only when asked, so no
 * rounding builds up in the path.
 */
#include "game/combat/rules/shots/Missile.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

Missile::Missile(BoardCell from, double heading, int step, int cellSize)
    : _x((from.Column + 0.5) * cellSize), _y((from.Row + 0.5) * cellSize), _stepX(std::cos(heading) * step),
      _stepY(std::sin(heading) * step), _cellSize(cellSize)
{
}

double Missile::HeadingTo(BoardCell from, BoardCell to)
{
    // Rows are the y of atan2. Equal cells give 0, a flight towards higher columns.
    return std::atan2(to.Row - from.Row, to.Column - from.Column);
}

void Missile::Step()
{
    _x += _stepX;
    _y += _stepY;
}

BoardCell Missile::Cell() const
{
    return {Floor(_x / _cellSize), Floor(_y / _cellSize)};
}

Vec2 Missile::Position() const
{
    return {static_cast<float>(_x / _cellSize), static_cast<float>(_y / _cellSize)};
}

} // namespace Quillmere
