/*
 * Follows shots and spells over a trap's board cell by cell and finds what the board does to them.
 * FlightCells and StraightPath turn a flight into a list of cells, and Meet judges one cell
 * without changing anything. Enter adds to Meet the one shape that destroys crystals, so Fly and
 * FlyOnPast, which go through Enter, can change the board. Arrives and BlocksSight ask Meet alone
 * and leave the board as it is.
 */
#include "game/combat/rules/shots/ProjectileInterception.hpp"

#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"
#include "game/combat/rules/shots/Missile.hpp"
#include "game/records/world/ProximityMath.hpp"

namespace Quillmere {

using ProjectileInterception::Fate;
using ProjectileInterception::Outcome;

std::vector<BoardCell> ProjectileInterception::FlightCells(BoardCell from, BoardCell to, int speed, int cellSize)
{
    std::vector<BoardCell> cells;
    if (speed < 1 || cellSize < 1)
        return cells;
    const BoardStep way = to - from;
    const auto distance =
        ProximityMath::OctagonalDistance(std::int64_t{way.Columns} * cellSize, std::int64_t{way.Rows} * cellSize);
    Missile missile(from, Missile::HeadingTo(from, to), speed, cellSize);
    BoardCell last = from;
    // Only whole steps count: a distance of 1000 at speed 300 gives 3 steps, and the last 100
    // units are dropped. A distance shorter than one step gives no cells.
    for (std::int64_t left = distance / speed; left > 0; left--) {
        missile.Step();
        // A slow missile stays in one cell for several steps, but the cell is listed once.
        if (missile.Cell() != last)
            cells.push_back(last = missile.Cell());
    }
    return cells;
}

std::vector<BoardCell> ProjectileInterception::StraightPath(BoardCell from, BoardCell to)
{
    const BoardStep way = to - from;
    // Unit steps from (2,2) towards (5,3) would pass by the target, and the loop below would never
    // end. So such a way gives just `to`, as does a way of no length.
    if (way == BoardStep{} || (way.IsDiagonal() && std::abs(way.Columns) != std::abs(way.Rows)))
        return {to};
    std::vector<BoardCell> cells;
    while (from != to)
        cells.push_back(from = from + way.Unit());
    return cells;
}

namespace {

/// What a cell does to a missile that breaks no crystals.
std::optional<Outcome> Meet(const TrapPuzzle& board, BoardCell cell)
{
    if (!CombatGrid::InBounds(cell))
        return {};
    const TrapGridElement* element = board.ElementAt(cell);
    switch (board.Grid.TerrainAt(cell)) {
    case CombatTerrain::OutOfBounds:
        return Outcome{Fate::Stopped, cell, {}};
    case CombatTerrain::Crystal: {
        if (element)
            return Outcome{Fate::Stopped, cell, {}};
        // A beam always holds at least the cell that was entered, so LitRun is never empty for a
        // zapped missile.
        std::vector<BoardCell> beam = board.TraceCrystalLine(cell);
        if (beam.empty())
            beam.push_back(cell); // a beam without crystals
        return Outcome{Fate::Zapped, cell, std::move(beam)};
    }
    case CombatTerrain::Pushable:
    case CombatTerrain::Wreck:
        // Terrain of these two kinds doesn't stop a missile by itself; one of these two elements
        // must stand on the cell.
        if (element &&
            (element->ElementId == TrapElementIds::DiamondSolid || element->ElementId == TrapElementIds::Wreck))
            return Outcome{Fate::Stopped, cell, {}};
        return {};
    default:
        return {};
    }
}

} // namespace

std::optional<Outcome> ProjectileInterception::Enter(TrapPuzzle& board, BoardCell cell, int shape)
{
    auto outcome = Meet(board, cell);
    // Only a hit on a crystal's own cell becomes a collapse. A beam still zaps an Emberlash, and
    // other solid things still stop it.
    if (outcome && outcome->Fate == Fate::Stopped && shape == CombatEffectSprite::Emberlash &&
        board.Grid.IsCrystal(cell)) {
        board.CollapseUntilIsolated(cell);
        outcome->Fate = Fate::Collapsed;
    }
    return outcome;
}

Outcome ProjectileInterception::Fly(TrapPuzzle& board, std::span<const BoardCell> path, int shape)
{
    // The first cell with an outcome ends the flight, so later cells aren't touched. A path
    // without one gives the default outcome, which is Reaches with a cell off the board.
    for (const BoardCell cell : path) {
        if (auto outcome = Enter(board, cell, shape))
            return *outcome;
    }
    return {};
}

bool ProjectileInterception::Arrives(const TrapPuzzle& board, BoardCell from, BoardCell to, int speed, int cellSize)
{
    return std::ranges::none_of(FlightCells(from, to, speed, cellSize),
                                [&](BoardCell cell) { return Meet(board, cell).has_value(); });
}

auto ProjectileInterception::FlyOnPast(TrapPuzzle& board, BoardCell cannon, BoardCell diamond, const CellTest& strikes)
    -> Struck
{
    const BoardStep step = (diamond - cannon).Unit();
    // The zero step is ruled out because a cannon on the diamond's own cell would keep this loop
    // in place forever.
    for (BoardCell cell = cannon + step; step != BoardStep{} && CombatGrid::InBounds(cell); cell = cell + step) {
        if (auto outcome = Enter(board, cell, CombatEffectSprite::Emberlash))
            return {.Stopped = std::move(outcome)};
        // The board is asked before the fighters, so a thing that stops the shot shields whoever
        // shares its cell. The diamond's cell goes through Enter as well, but nobody is struck
        // there.
        if (cell != diamond && strikes(cell))
            return {.Victim = cell};
    }
    return {};
}

void ProjectileInterception::BurnBetween(TrapPuzzle& board, BoardCell from, BoardCell to)
{
    constexpr int pointsPerCell = 8; // the player sees over which cells the fire flies, also near their corners
    const auto burn = [&](BoardCell cell) {
        const TrapGridElement* const element = board.ElementAt(cell);
        if (element && element->IsCrystal())
            board.CollapseUntilIsolated(cell);
        // False for each cell keeps the search going, so the fire burns past the first crystal.
        return false;
    };
    CombatLineOfFire::FirstBetween(from, to, burn, pointsPerCell);
}

bool ProjectileInterception::BlocksSight(const TrapPuzzle& board, BoardCell cell)
{
    // Crystals never block sight, though Meet reports them as solid.
    return !board.Grid.IsCrystal(cell) && Meet(board, cell);
}

} // namespace Quillmere
