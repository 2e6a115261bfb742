/*
 * Moves the cursor by where cells appear on the screen rather than by rows and columns, so the
 * buttons match the view from whichever side the board is seen.
 */
#include "game/ui/travel/fight/BoardCursor.hpp"

#include "game/combat/rules/board/CombatGrid.hpp"

namespace Quillmere {

void BoardCursor::Step(Vec2 direction)
{
    const auto from = _seen(Cell);
    if (!from)
        return;
    float best = 0.5f; // at most 60 degrees off
    BoardCell next = Cell;
    for (const BoardStep step : {BoardStep{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
        const BoardCell cell = Cell + step;
        const auto to = CombatGrid::InBounds(cell) ? _seen(cell) : std::nullopt;
        const Vec2 way = to ? *to - *from : Vec2();
        const float length = std::hypot(way.x, way.y);
        // For a direction of length 1 this is the cosine of the angle between: 1 is straight on,
        // 0.5 is 60 degrees. Cells that are unseen or off the board score 0 and can't win.
        const float score = length > 0 ? (way.x * direction.x + way.y * direction.y) / length : 0;
        if (score > best) {
            best = score;
            next = cell;
        }
    }
    Cell = next;
}

} // namespace Quillmere
