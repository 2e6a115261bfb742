#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <set>

namespace Quillmere {

/// What is drawn on the board.
enum class ArenaOverlayKind {
    // Lines
    Grid,
    Link, // a beam between crystals
    ActingCell,
    TargetCell,
    // The cell under the cursor, by what a click would do
    MoveCell,
    NoneCell,
    AimCell,
    PickCell,
    // Marks of the enhanced look: later ones lie above earlier ones
    ReachFill,
    ThrustMark,
    SwingMark,
    Path,
    Target,
    Actor,
    WalkEnd,
};
BOOST_DESCRIBE_ENUM(ArenaOverlayKind, Grid, Link, ActingCell, TargetCell, MoveCell, NoneCell, AimCell, PickCell,
                    ReachFill, ThrustMark, SwingMark, Path, Target, Actor, WalkEnd)

/// What the acting fighter can reach in this turn.
struct BoardMarks {
    std::set<BoardCell> Reach;
    std::set<EnemyIndex> ThrustTargets;
    std::set<EnemyIndex> SwingTargets;

    static constexpr char LetterFor(EnemyIndex enemy) { return static_cast<char>('A' + static_cast<int>(enemy)); }

    bool operator==(const BoardMarks&) const = default;
};

} // namespace Quillmere
