#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <functional>
#include <optional>

namespace Quillmere {

/// A cell of the board that buttons move, as the player sees the board.
class BoardCursor {
public:
    /// Where a cell is seen; none when it isn't.
    using Seen = std::function<std::optional<Vec2>(BoardCell)>;

    BoardCursor(BoardCell start, Seen seen) : Cell(start), _seen(std::move(seen)) {}

    BoardCell Cell;

    /// Moves to the neighbour that lies most in this direction, y upwards; nowhere when all lie elsewhere.
    void Step(Vec2 direction);

private:
    const Seen _seen;
};

} // namespace Quillmere
