#pragma once

#include "game/combat/view/BoardMarks.hpp"
#include "game/world/fights/FightBoard.hpp"

namespace Quillmere {

/// What the member whose turn it is can reach, for the enhanced presentation. In all other turns there is nothing, nor
/// while he does what he was told.
class TurnMarks {
public:
    explicit TurnMarks(const FightBoard& board) : _board(board) {} // which owns it

    // What the player does
    std::optional<BoardCell> Cursor;
    bool IsArmed = false; // his click isn't for a step or a blow

    /// Null when there is nothing to show.
    const Combatant* Acting() const;
    /// Made anew when something has changed.
    const BoardMarks& Marks();
    /// Another number whenever shapes or plates may be others.
    int Version();

    struct Shape {
        ArenaOverlayKind Kind{};
        std::vector<FightBoard::Point> Points; // of a way its cells, of all else four corners

        bool operator==(const Shape&) const = default;
    };
    /// From below upwards. A mark reaches that far from the middle of its cell, in cells.
    std::vector<Shape> Shapes(float halfCell);

    /// A letter over an enemy's head.
    struct Plate {
        EnemyIndex Enemy{};
        bool CanThrust = false, CanSwing = false;
        bool IsUnderCursor = false;
        int Seen = 0; // the damage that the party has seen it take

        bool operator==(const Plate&) const = default;
    };
    std::vector<Plate> Plates();

private:
    std::vector<std::int64_t> Inputs(const Combatant& acting) const;
    BoardMarks Make(const Combatant& acting) const;
    std::vector<BoardCell> WayToCursor(const Combatant& acting) const;

    const FightBoard& _board;
    BoardMarks _marks;
    std::vector<std::int64_t> _inputs; // from which they were made
    std::optional<BoardCell> _cursorBefore;
    bool _wasArmed = false;
    int _version = 0;
};

} // namespace Quillmere
