/*
 * Finds shortest ways with a breadth-first search that runs backwards from the goal, then follows
 * the falling step counts from the start. Both public searches wrap this core in AroundHarm, which
 * repeats it on copies of the grid where harmful cells are marked as occupied. So the caller's
 * grid stays as it is, and a harmless way wins over a shorter harmful one.
 */
#include "game/combat/rules/board/CombatPaths.hpp"

#include "game/combat/rules/board/CombatMovement.hpp"

namespace Quillmere {

namespace {

/// How many steps each cell is from the goal.
class Distances {
public:
    static constexpr int Unknown = -1;

    /// The search ends at the cell where the way begins.
    Distances(const CombatGrid& grid, BoardCell from, BoardCell to, int maxSteps)
    {
        _steps.fill(Unknown);
        std::vector<BoardCell> reached{to};
        At(to) = 0;
        // Cells are taken in order of distance, so the first number a cell gets is its smallest.
        // The search may stop once `from` has one: the cell that gave it is one step nearer, and
        // so on down to the goal.
        for (std::size_t next = 0; next < reached.size() && At(from) == Unknown; next++) {
            const BoardCell cell = reached[next];
            // With `maxSteps` 3, cells at 3 are not searched further, so a longer way leaves
            // `from` Unknown.
            if (At(cell) >= maxSteps)
                break; // all other cells are as far or farther
            for (const BoardStep step : CombatMovement::Directions) {
                const BoardCell before = cell - step;
                // InBounds must come first, because At doesn't check. The step is tested from
                // `before` towards the goal, as the fighter will take it.
                if (!CombatGrid::InBounds(before) || At(before) != Unknown ||
                    (grid.IsBlocked(before) && before != from) || !CombatMovement::CanStep(grid, before, step))
                    continue;
                At(before) = At(cell) + 1;
                reached.push_back(before);
            }
        }
    }

    int& At(BoardCell cell) { return _steps[cell.Row * CombatGrid::Width + cell.Column]; }

private:
    std::array<int, CombatGrid::Width * CombatGrid::Height> _steps;
};

BoardCell NextOnTheWay(const CombatGrid& grid, Distances& distances, BoardCell cell, BoardCell to)
{
    const auto leadsOn = [&](BoardStep step) {
        const BoardCell next = cell + step;
        return CombatGrid::InBounds(next) && distances.At(next) == distances.At(cell) - 1 &&
               CombatMovement::CanStep(grid, cell, step);
    };
    const BoardStep direction = CombatMovement::DirectionTo(grid, cell, to);
    const auto [first, second] = CombatMovement::SideSteps(direction);
    // Several neighbours can be one step nearer; the straight direction is preferred to the side
    // steps.
    for (const BoardStep step : {direction, first, second}) {
        if (leadsOn(step))
            return cell + step;
    }
    return cell + *std::ranges::find_if(CombatMovement::Directions, leadsOn); // there always is one
}

using CombatPaths::Path;

std::optional<Path> Find(const CombatGrid& grid, BoardCell from, BoardCell to, int maxSteps)
{
    Path path;
    if (from == to)
        return path;
    if (!CombatGrid::InBounds(from) || grid.IsBlocked(to))
        return {};
    Distances distances(grid, from, to, maxSteps);
    if (distances.At(from) == Distances::Unknown)
        return {};
    for (BoardCell cell = from; cell != to; path.push_back(cell))
        cell = NextOnTheWay(grid, distances, cell, to);
    return path;
}

/// What `find` gives when nothing that harms may be crossed. Only without any such way, first traps count as free
/// ground, and then beams, too.
template <class Search>
std::optional<Path> AroundHarm(const CombatGrid& grid, const Search& find)
{
    constexpr CombatTerrain harmful[] = {CombatTerrain::Crystal, CombatTerrain::Trap};
    // With 2 avoided, both kinds are closed; with 1, only Crystal. The step limit holds in each
    // pass, so a harmless way that is too long doesn't count.
    for (std::size_t avoided = std::size(harmful); avoided > 0; avoided--) {
        CombatGrid safe = grid;
        for (const BoardCell cell : CombatGrid::ByRow) {
            if (std::ranges::count(std::span(harmful).first(avoided), grid.TerrainAt(cell)) > 0)
                safe.SetOccupied(cell, true);
        }
        if (auto path = find(safe))
            return path;
    }
    return find(grid);
}

} // namespace

auto CombatPaths::ShortestPath(const CombatGrid& grid, BoardCell from, BoardCell to, int maxSteps)
    -> std::optional<Path>
{
    return AroundHarm(grid, [&](const CombatGrid& open) { return Find(open, from, to, maxSteps); });
}

std::array<BoardCell, 4> CombatPaths::ApproachOrder(BoardCell from, BoardCell target)
{
    static constexpr BoardStep sides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    // Row i begins with side i and ends with the one opposite. From {0, 0} to a target at {3, 0},
    // side 1 is nearest with distance 2, so the order is {2, 0}, {3, -1}, {3, 1}, {4, 0}. On a tie
    // the earlier side wins.
    static constexpr std::size_t orders[4][4] = {{0, 2, 3, 1}, {1, 3, 2, 0}, {2, 0, 1, 3}, {3, 1, 0, 2}};
    const auto distance = [&](BoardStep side) { return CombatGrid::ChebyshevDistance(from, target + side); };
    const auto& order = orders[std::ranges::min_element(sides, {}, distance) - sides];
    return {target + sides[order[0]], target + sides[order[1]], target + sides[order[2]], target + sides[order[3]]};
}

auto CombatPaths::ShortestApproach(const CombatGrid& grid, BoardCell from, BoardCell target, int maxSteps)
    -> std::optional<Path>
{
    return AroundHarm(grid, [&](const CombatGrid& open) {
        std::optional<Path> shortest;
        for (const BoardCell side : ApproachOrder(from, target)) {
            auto path = open.IsBlocked(side) ? std::nullopt : Find(open, from, side, maxSteps);
            // Only a strictly shorter way replaces the one before, so ApproachOrder decides
            // between equals.
            if (path && (!shortest || path->size() < shortest->size()))
                shortest = std::move(path);
        }
        return shortest;
    });
}

} // namespace Quillmere
