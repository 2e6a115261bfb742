/*
 * Flies a missed shot in small steps along a heading turned a little off the target, until a
 * thing, a fighter or the edge of the board ends it.
 */
#include "game/combat/rules/shots/SpellProjectileMiss.hpp"

#include "game/combat/rules/shots/Missile.hpp"

#include <numbers>

namespace Quillmere {

namespace {

// By how much a miss is off, in 65536ths of a turn
constexpr int LeastDeflection = 1024;
constexpr int Deflections = 768;
// Ends the loop for a shot that never leaves the board, such as one with steps of length 0.
constexpr int MaxSteps = 10000;

Vec2 MiddleOf(BoardCell cell)
{
    return {static_cast<float>(cell.Column) + 0.5f, static_cast<float>(cell.Row) + 0.5f};
}

} // namespace

auto SpellProjectileMiss::Fly(BoardCell from, BoardCell to, int cellSize, int stepUnits, const Dice& rnd,
                              const CellTest& strikes, const CellTest& stops) -> Result
{
    if (cellSize < 1)
        return {.End = MiddleOf(to)};
    const int side = rnd(2);
    // The least deflection of 1024 is 1024 * 360 / 65536, or about 5.6 degrees, to either side.
    const int deflection = LeastDeflection + rnd(Deflections);
    const double off = (side == 0 ? -deflection : deflection) * 2 * std::numbers::pi / 65536;

    Missile missile(from, Missile::HeadingTo(from, to) + off, stepUnits, cellSize);
    for (int i = 0; i < MaxSteps; i++) {
        missile.Step();
        const BoardCell cell = missile.Cell();
        if (!CombatGrid::InBounds(cell))
            break;
        // Things are asked before fighters, so on a shared cell the thing takes the shot.
        if (stops && stops(cell))
            return {.StoppedAt = cell, .End = MiddleOf(cell)};
        if (strikes(cell))
            return {.Intercepted = cell, .End = MiddleOf(cell)};
    }
    return {.End = missile.Position()};
}

} // namespace Quillmere
