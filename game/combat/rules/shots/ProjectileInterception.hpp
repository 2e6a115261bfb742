#pragma once

#include "game/combat/rules/board/CannonLine.hpp"

/// What a trap's board does to shots and spells that fly over it.
namespace Quillmere::ProjectileInterception {

// World units between two looks at the board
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
    BoardCell Cell{-1, -1};        // where the missile ended; off the board when nothing stopped it
    std::vector<BoardCell> LitRun; // the beam that the missile set off

    bool operator==(const Outcome&) const = default;
};
BOOST_DESCRIBE_STRUCT(Outcome, (), (Fate, Cell, LitRun))

// Ways over the board, without the cell where they begin
/// The cells that a missile looks at on its way to a cell. The last one may lie just beside that.
std::vector<BoardCell> FlightCells(BoardCell from, BoardCell to, int speed, int cellSize);
/// Along a row, a column or a diagonal. Elsewhere only the last cell counts.
std::vector<BoardCell> StraightPath(BoardCell from, BoardCell to);

/// What a cell does to a missile, whose shape is one of CombatEffectSprite. None: the missile flies on.
std::optional<Outcome> Enter(TrapPuzzle& board, BoardCell cell, int shape);
Outcome Fly(TrapPuzzle& board, std::span<const BoardCell> path, int shape);

struct Struck {
    std::optional<BoardCell> Victim;
    std::optional<Outcome> Stopped;
};
/// A cannon's shot through a clear diamond, and on to whatever is behind it. Both are empty when nothing is.
Struck FlyOnPast(TrapPuzzle& board, BoardCell cannon, BoardCell diamond, const CellTest& strikes);

/// Fire brings down each crystal between two cells, also those that lie between two looks.
void BurnBetween(TrapPuzzle& board, BoardCell from, BoardCell to);

/// Fighters see through crystals, and over walls.
bool BlocksSight(const TrapPuzzle& board, BoardCell cell);

} // namespace Quillmere::ProjectileInterception
