#pragma once

#include "game/combat/view/BoardMarks.hpp"
#include "game/world/fights/FightBoard.hpp"

namespace Quillmere {

/// What the acting member can reach, for the enhanced presentation. Empty when no member waits for an order.
class TurnMarks {
public:
    explicit TurnMarks(const FightBoard& board) : _board(board) {} // the board owns these marks

    // Set by FightAim
    std::optional<BoardCell> Cursor;
    bool IsArmed = false; // the player chooses a target, such as for a spell

    /// Null when there is nothing to show.
    const Combatant* Acting() const;
    const BoardMarks& Marks();
    /// Changes whenever shapes or plates may have changed.
    int Version();

    struct Shape {
        ArenaOverlayKind Kind{};
        std::vector<FightBoard::Point> Points; // the cells on a path, or the four corners of a mark

        bool operator==(const Shape&) const = default;
    };
    /// In the order in which they are drawn. `halfCell` is half the width of a mark, in cells.
    std::vector<Shape> Shapes(float halfCell);

    /// A sign over the enemy under the cursor, with his letter.
    struct Plate {
        EnemyIndex Enemy{};
        bool CanThrust = false, CanSwing = false;
        bool IsUnderCursor = false;
        int Seen = 0; // all damage that the enemy has taken so far

        bool operator==(const Plate&) const = default;
    };
    std::vector<Plate> Plates();

private:
    std::vector<std::int64_t> Inputs(const Combatant& acting) const;
    BoardMarks Make(const Combatant& acting) const;
    std::vector<BoardCell> WayToCursor(const Combatant& acting) const;

    const FightBoard& _board;
    BoardMarks _marks;
    std::vector<std::int64_t> _inputs; // what `_marks` was made from
    std::optional<BoardCell> _cursorBefore;
    bool _wasArmed = false;
    int _version = 0;
};

} // namespace Quillmere
