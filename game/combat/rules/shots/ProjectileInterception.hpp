#pragma once

#include "game/combat/rules/board/CannonLine.hpp"

/// What a trap's board does to shots and spells that fly over it.
namespace Quillmere::ProjectileInterception {

// World units that something flies between two looks at the board
inline constexpr int ShotSpeed = 300;
inline constexpr int SpellSpeed = 250;

enum class Fate {
    Reaches,
    Zapped,    // flew into a beam, and set it off
    Stopped,   // by something solid
    Collapsed, // brought a crystal down
};
BOOST_DESCRIBE_ENUM(Fate, Reaches, Zapped, Stopped, Collapsed)

struct Outcome {
    ProjectileInterception::Fate Fate{};
    BoardCell Cell{-1, -1};        // where it ended; nowhere when it wasn't stopped
    std::vector<BoardCell> LitRun; // the beam that it set off

    bool operator==(const Outcome&) const = default;
};
BOOST_DESCRIBE_STRUCT(Outcome, (), (Fate, Cell, LitRun))

// Ways over the board, without the cell where they begin
/// As something flies that aims at a cell. It may end just beside it.
std::vector<BoardCell> FlightCells(BoardCell from, BoardCell to, int speed, int cellSize);
/// Along a row, a column or a diagonal. Elsewhere only the last cell counts.
std::vector<BoardCell> StraightPath(BoardCell from, BoardCell to);

/// A shape is a picture of CombatEffectSprite. None when it flies on.
std::optional<Outcome> Enter(TrapPuzzle& board, BoardCell cell, int shape);
Outcome Fly(TrapPuzzle& board, std::span<const BoardCell> path, int shape);

struct Struck {
    std::optional<BoardCell> Victim;
    std::optional<Outcome> Stopped;
};
/// A cannon's shot through a clear diamond, and on to whatever is behind it. Both are empty when nothing is.
Struck FlyOnPast(TrapPuzzle& board, BoardCell cannon, BoardCell diamond, const CellTest& strikes);

/// Fire that flies from one cell to another brings down each crystal in between, also those that lie between two looks.
void BurnBetween(TrapPuzzle& board, BoardCell from, BoardCell to);

/// One looks through crystals, and over walls.
bool BlocksSight(const TrapPuzzle& board, BoardCell cell);

} // namespace Quillmere::ProjectileInterception
