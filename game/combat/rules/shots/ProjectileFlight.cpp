/*
 * Settles how a missile or spell ends, in one of two ways. A well-aimed one follows its cells to
 * the target, and only the board can stop it. Any other goes astray, where both the board and
 * other fighters can end its flight.
 */
#include "game/combat/rules/shots/ProjectileFlight.hpp"

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/shots/SpellProjectileMiss.hpp"

namespace Quillmere {

using ProjectileInterception::Outcome;

ProjectileFlight ProjectileFlight::Fly(TrapPuzzle& board, const CombatEncounter& fight, const Combatant& from,
                                       Combatant& target, const Projectile& projectile, bool isWellAimed, int cellSize,
                                       const Dice& rnd)
{
    if (isWellAimed) {
        const auto way = ProjectileInterception::FlightCells(from.Cell, target.Cell, projectile.Speed, cellSize);
        const Outcome outcome = ProjectileInterception::Fly(board, way, projectile.Shape);
        if (outcome.Fate == ProjectileInterception::Fate::Reaches)
            return {.Struck = &target};
        // Cell (4, 2) gives the end point (4.5, 2.5), its middle.
        const Vec2 middle{static_cast<float>(outcome.Cell.Column) + 0.5f, static_cast<float>(outcome.Cell.Row) + 0.5f};
        return {.Stopped = outcome, .End = middle};
    }

    ProjectileFlight flight;
    const auto strikes = [&](BoardCell cell) {
        const Combatant* other = fight.LiveCombatantAt(cell);
        // The target is left out because this shot has to miss him, and the shooter can't hit
        // himself.
        return other && other != &from && other != &target;
    };
    const auto stops = [&](BoardCell cell) {
        // The outcome is stored on the side, because the caller of this test only learns whether
        // the flight stops.
        flight.Stopped = ProjectileInterception::Enter(board, cell, projectile.Shape);
        return flight.Stopped.has_value();
    };
    const auto astray =
        SpellProjectileMiss::Fly(from.Cell, target.Cell, cellSize, projectile.Speed, rnd, strikes, stops);
    // Only the cell comes back, so the fighter is looked up again.
    if (astray.Intercepted)
        flight.Struck = fight.LiveCombatantAt(*astray.Intercepted);
    else
        flight.End = astray.End;
    return flight;
}

} // namespace Quillmere
