/*
 * Finds the cannons that bear on a cell. ShotsOn starts at the target and walks against each
 * firing direction until it meets a matching cannon, an obstacle or the edge. The shots come in
 * the order of the Cannons table.
 */
#include "game/combat/rules/board/CannonLine.hpp"

namespace Quillmere {

namespace {

constexpr struct {
    CombatTerrain cannon;
    BoardStep fires;
} Cannons[] = {
    {CombatTerrain::CannonEast, {1, 0}},
    {CombatTerrain::CannonWest, {-1, 0}},
    {CombatTerrain::CannonNorth, {0, 1}},
    {CombatTerrain::CannonSouth, {0, -1}},
};

} // namespace

BoardStep CannonLine::FiringDirection(CombatTerrain cannon)
{
    for (const auto& each : Cannons) {
        if (each.cannon == cannon)
            return each.fires;
    }
    return {};
}

auto CannonLine::ShotsOn(const TrapPuzzle& board, BoardCell cell, const CellTest& holdsLiveCombatant)
    -> std::vector<Shot>
{
    std::vector<Shot> shots;
    for (const auto& [cannon, fires] : Cannons) {
        for (BoardCell from = cell - fires; CombatGrid::InBounds(from); from = from - fires) {
            // The cannon is tested before obstacles, so a fighter or an element on its own cell
            // doesn't stop it. For the target {5, 2}, a CannonEast is sought at {4, 2}, then {3,
            // 2}, and so on.
            if (board.Grid.TerrainAt(from) == cannon) {
                shots.push_back({cannon, from});
                break;
            }
            const TrapGridElement* element = board.ElementAt(from);
            if ((element && element->ElementId != TrapElementIds::DiamondPassthrough) ||
                (holdsLiveCombatant && holdsLiveCombatant(from)))
                break;
        }
    }
    return shots;
}

} // namespace Quillmere
