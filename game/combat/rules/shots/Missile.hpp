#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

/// Something that flies straight over the board, from the middle of a cell.
class Missile {
public:
    /// `heading` is in radians, `step` and `cellSize` are in world units.
    Missile(BoardCell from, double heading, int step, int cellSize);

    static double HeadingTo(BoardCell from, BoardCell to);

    void Step();
    BoardCell Cell() const;
    Vec2 Position() const; // counted in cells; (0.5, 0.5) is the middle of the first

private:
    double _x, _y;
    double _stepX, _stepY;
    double _cellSize;
};

} // namespace Quillmere
