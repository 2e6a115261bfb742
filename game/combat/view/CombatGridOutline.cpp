/*
 * Walks along every row and then every column, and puts a line on both sides of each run of open
 * cells. Runs that lie side by side each add their own lines, so the same edge can be in the
 * result twice.
 */
#include "game/combat/view/CombatGridOutline.hpp"

namespace Quillmere {

namespace {

// The walk along a run has no bounds check of its own. It relies on TerrainAt giving OutOfBounds
// beyond the edge.
bool IsOpen(const CombatGrid& grid, BoardCell cell)
{
    const CombatTerrain terrain = grid.TerrainAt(cell);
    return terrain != CombatTerrain::OutOfBounds && terrain != CombatTerrain::Wall;
}

} // namespace

auto CombatGridOutline::Lines(const CombatGrid& grid, int cellSize) -> std::vector<Line>
{
    std::vector<Line> lines;
    // The near left corner of a cell
    const auto corner = [&](BoardCell cell) {
        const auto [across, away] = CombatArenaPlacement::CellOffset(cell, cellSize);
        return CombatArenaPlacement::Offset{across - cellSize / 2, away - cellSize / 2};
    };
    const auto addRuns = [&](BoardCell first, BoardStep along, BoardStep beside) {
        for (BoardCell start = first; CombatGrid::InBounds(start); start = start + along) {
            BoardCell end = start;
            while (IsOpen(grid, end))
                end = end + along;
            if (end == start)
                continue;
            // `end` is the first cell after the run, so its near corner is where the run stops. If
            // columns 2 to 4 are open, both lines go from the corner of column 2 to that of column
            // 5.
            lines.push_back({corner(start + beside), corner(end + beside)});
            lines.push_back({corner(start), corner(end)});
            // `end` is closed or off the board, so the loop's own step may pass over it.
            start = end;
        }
    };
    for (int row = 0; row < CombatGrid::Height; row++)
        addRuns({0, row}, {1, 0}, {0, 1});
    for (int column = 0; column < CombatGrid::Width; column++)
        addRuns({column, 0}, {0, 1}, {1, 0});
    return lines;
}

std::optional<int> CombatGridOutline::PenFor(const GridData& pens, int zone)
{
    // Zones count from 1, the list from 0.
    return zone >= 1 && zone <= std::ssize(pens.ZoneBorderPens) ? std::optional(pens.ZoneBorderPens[zone - 1])
                                                                : std::nullopt;
}

} // namespace Quillmere
