/*
 * Chooses the cells to which monsters walk: beside a target, at random, in flight or in retreat.
 * Nobody is moved here; the caller gets a cell or nothing. Some searches roll dice while they go
 * through the board, so the order of the cells affects the result.
 */
#include "game/combat/rules/monsters/MonsterWalks.hpp"

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/CombatWalk.hpp"

#include <ranges>

namespace Quillmere {

std::array<BoardCell, 2> MonsterWalks::ApproachCells(BoardCell from, BoardCell target)
{
    // From (2, 5) to a target at (6, 3) this gives (5, 3) and (6, 4), the sides that face the
    // monster. In an equal column or row the lower side is taken.
    return {target + BoardStep{target.Column < from.Column ? 1 : -1, 0},
            target + BoardStep{0, target.Row < from.Row ? 1 : -1}};
}

BoardCell MonsterWalks::ApproachCell(const CombatGrid& grid, BoardCell from, BoardCell target)
{
    const auto [beside, along] = ApproachCells(from, target);
    // A monster that already stands in the preferred cell keeps it, even if the cell counts as
    // blocked.
    return grid.IsBlocked(beside) && beside != from ? along : beside;
}

std::optional<BoardCell> MonsterWalks::WanderCell(const CombatGrid& grid, const Combatant& monster, const Dice& rnd)
{
    // The limit ends the search for a monster that has nowhere to go.
    for (int tries = 200; tries > 0; tries--) {
        BoardCell cell;
        cell.Column = rnd(CombatGrid::Width);
        cell.Row = rnd(CombatGrid::Height);
        if (CombatWalk::Probe(grid, monster.Cell, cell, monster.Speed).Arrived)
            return cell;
    }
    return {};
}

std::optional<BoardCell> MonsterWalks::FleeCell(const CombatGrid& grid, const Dice& rnd)
{
    std::optional<BoardCell> best;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        // Only a higher row replaces the choice, and row 0 is never taken. The dice come last, so
        // only cells that fit use a roll, and 49 of 100 values accept one.
        if (cell.Row > (best ? best->Row : 0) && !grid.IsBlocked(cell) && grid.TerrainAt(cell) != CombatTerrain::Trap &&
            rnd(100) > 50)
            best = cell;
    }
    return best;
}

std::optional<BoardCell> MonsterWalks::RetreatCell(const CombatEncounter& fight, const CombatGrid& grid,
                                                   const Combatant& monster, const Dice& rnd)
{
    const int speed = std::max(monster.Speed, 1);
    BoardCell best = monster.Cell;
    int farthest = fight.OpponentDistance(monster, best);
    for (const BoardCell cell : CombatGrid::ByColumn | std::views::reverse) {
        if (grid.IsBlocked(cell) || !CombatWalk::Probe(grid, monster.Cell, cell, speed).PathClear)
            continue;
        const int distance = fight.OpponentDistance(monster, cell);
        // On a tie 51 of 100 values switch, so the monster may walk without gaining distance.
        if (distance > farthest || (distance == farthest && rnd(100) <= 50)) {
            best = cell;
            farthest = distance;
        }
    }
    // Rolled even when no other cell was found; 85 of 100 values let the monster go.
    const bool goes = rnd(100) > 14 && best != monster.Cell;
    return goes ? std::optional(best) : std::nullopt;
}

} // namespace Quillmere
