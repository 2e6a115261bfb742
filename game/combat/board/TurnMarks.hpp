#pragma once

#include "game/combat/board/FightBoard.hpp"
#include "game/combat/view/BoardMarks.hpp"

namespace Quillmere {

/// What the acting member can reach, for the enhanced look. He may act by himself. Empty when no member can act.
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

    /// Whoever has a sign over him with his letter: the enemy under the cursor.
    std::vector<EnemyIndex> Plates() const;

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
