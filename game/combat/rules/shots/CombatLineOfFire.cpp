/*
 * Follows a straight line point by point and puts each newly entered cell to a test. IsClear and
 * SeesClearly rest on FirstBetween, so they too leave out both ends.
 */
#include "game/combat/rules/shots/CombatLineOfFire.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/shots/ProjectileInterception.hpp"

namespace Quillmere {

std::optional<BoardCell> CombatLineOfFire::FirstBetween(BoardCell from, BoardCell to, const CellTest& test,
                                                        int pointsPerCell)
{
    const BoardStep way = to - from;
    // Two columns apart makes 4 points, of which the first three fall on columns 1, 1 and 2, so
    // only the middle cell is tested. Equal cells make no points, and the division below is never
    // reached.
    const int points = pointsPerCell * way.Length();
    BoardCell last = from;
    for (int i = 1; i <= points; i++) {
        const BoardCell cell =
            from + BoardStep{RoundAway(double(i) * way.Columns / points), RoundAway(double(i) * way.Rows / points)};
        if (cell == to)
            break;
        // The exchange comes first, so `last` is updated at each point and a cell isn't tested
        // twice in a row.
        if (cell != std::exchange(last, cell) && test(cell))
            return cell;
    }
    return {};
}

bool CombatLineOfFire::IsClear(BoardCell from, BoardCell to, const CellTest& blocks)
{
    return !FirstBetween(from, to, blocks);
}

CellTest CombatLineOfFire::BlockedByLivingActor(const CombatEncounter& fight, const Combatant& shooter)
{
    return [&fight, &shooter](BoardCell cell) {
        const Combatant* inTheWay = fight.LiveCombatantAt(cell);
        return inTheWay && inTheWay != &shooter;
    };
}

bool CombatLineOfFire::SeesClearly(const CombatEncounter& fight, const TrapPuzzle& board, const Combatant& from,
                                   const Combatant& to)
{
    // The target's own cell is never tested, so he doesn't block the view of himself.
    const CellTest holdsSomebody = BlockedByLivingActor(fight, from);
    return IsClear(from.Cell, to.Cell, [&](BoardCell cell) {
        return ProjectileInterception::BlocksSight(board, cell) || holdsSomebody(cell);
    });
}

} // namespace Quillmere
