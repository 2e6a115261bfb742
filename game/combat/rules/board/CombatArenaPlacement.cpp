/*
 * Converts between cells of the board and points in the zone. Going out, CellOffset gives the
 * middle of a cell relative to the party, and PointAt turns it by the heading and adds the party's
 * position. CellAt goes the other way, so it must subtract the position before it turns back.
 */
#include "game/combat/rules/board/CombatArenaPlacement.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/world/ProximityMath.hpp"

namespace Quillmere {

auto CombatArenaPlacement::CellOffset(BoardCell cell, int cellSize) -> Offset
{
    // With a cell size of 1000, the cell {0, 0} has its middle at 500 - 4000 = -3500 across and
    // 500 + 3200 = 3700 away.
    return {cell.Column * cellSize + cellSize / 2 - CombatGrid::Width / 2 * cellSize,
            cell.Row * cellSize + cellSize / 2 + ForwardOffset};
}

int CombatArenaPlacement::Reach(int cellSize)
{
    double farthest = 0;
    for (const BoardCell corner : Corners) {
        const auto [across, away] = CellOffset(corner, cellSize);
        farthest = std::max(farthest, std::hypot(across, away));
    }
    return static_cast<int>(farthest) + cellSize;
}

auto CombatArenaPlacement::PointAt(Offset offset) const -> Point
{
    const auto [across, away] = ProximityMath::Rotate(offset.Across, offset.Away, Heading);
    return {PartyX + across, PartyY + away};
}

auto CombatArenaPlacement::SampleOf(BoardCell cell) const -> Point
{
    const Offset centre = CellOffset(cell, CellSize);
    return PointAt({centre.Across, centre.Away - ForwardDifferenceFromGroundSweep(CellSize)});
}

std::optional<BoardCell> CombatArenaPlacement::CellAt(Point point) const
{
    const auto [x, y] = point;
    constexpr std::int64_t farther = 1 << 20; // no board reaches so far
    // Keeps the casts to int below in range, and the divisions away from a cell size of 0.
    if (CellSize < 1 || std::abs(x - PartyX) > farther || std::abs(y - PartyY) > farther)
        return {};
    const auto [across, away] =
        ProximityMath::Rotate(static_cast<int>(x - PartyX), static_cast<int>(y - PartyY), -Heading);
    // Rounding down keeps points left of the board or before it outside: -4500 across gives column
    // -1 at a cell size of 1000, where plain division would give 0.
    const BoardCell cell{FloorDiv(across + CombatGrid::Width / 2 * CellSize, CellSize),
                         FloorDiv(away - ForwardOffset, CellSize)};
    return CombatGrid::InBounds(cell) ? std::optional(cell) : std::nullopt;
}

} // namespace Quillmere
