#pragma once

#include "game/combat/rules/board/CannonLine.hpp"

/// What a trap's board does to shots and spells that fly over it.
namespace Quillmere::ProjectileInterception {

// World units that a missile flies before its cell is tested again
inline constexpr int ShotSpeed = 300;
inline constexpr int SpellSpeed = 250;

enum class Fate {
    Reaches,
    Zapped,    // flew into a beam between crystals, and set it off
    Stopped,   // hit something solid
    Collapsed, // destroyed a crystal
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
/// The cells that a missile touches. The last one may lie just beside `to`.
std::vector<BoardCell> FlightCells(BoardCell from, BoardCell to, int speed, int cellSize);
/// The cells along a row, a column or a diagonal. Only `to` when no such line joins the two cells.
std::vector<BoardCell> StraightPath(BoardCell from, BoardCell to);

/// What a cell does to a missile, whose shape is one of CombatEffectSprite. None: the missile flies on.
std::optional<Outcome> Enter(TrapPuzzle& board, BoardCell cell, int shape);
Outcome Fly(TrapPuzzle& board, std::span<const BoardCell> path, int shape);

/// Whether a well-aimed missile reaches the cell. `speed` is one of those above.
bool Arrives(const TrapPuzzle& board, BoardCell from, BoardCell to, int speed, int cellSize);

struct Struck {
    std::optional<BoardCell> Victim;
    std::optional<Outcome> Stopped;
};
/// What a cannon's shot hits behind a clear diamond. Both fields are empty when it leaves the board.
Struck FlyOnPast(TrapPuzzle& board, BoardCell cannon, BoardCell diamond, const CellTest& strikes);

/// Destroys each crystal in the line between two cells.
void BurnBetween(TrapPuzzle& board, BoardCell from, BoardCell to);

bool BlocksSight(const TrapPuzzle& board, BoardCell cell);

} // namespace Quillmere::ProjectileInterception
