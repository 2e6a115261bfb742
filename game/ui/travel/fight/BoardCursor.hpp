#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <functional>
#include <optional>

namespace Quillmere {

/// A cursor on the board of a fight, for players who move it with buttons.
class BoardCursor {
public:
    /// Where a cell is on the screen. Unset when the player can't see it.
    using Seen = std::function<std::optional<Vec2>(BoardCell)>;

    BoardCursor(BoardCell start, Seen seen) : Cell(start), _seen(std::move(seen)) {}

    BoardCell Cell;

    /// Moves to the neighbouring cell that lies in this direction on the screen, if there is one. y points up.
    void Step(Vec2 direction);

private:
    const Seen _seen;
};

} // namespace Quillmere
