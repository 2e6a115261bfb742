#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <utility>

namespace Quillmere {

/// Where the board of a fight lies in the zone: in front of the party.
struct CombatArenaPlacement {
    static constexpr int ForwardOffset = 3200; // from the party to the near edge, in world units
    static constexpr std::array<BoardCell, 4> Corners = {{{0, 0},
                                                          {CombatGrid::Width - 1, 0},
                                                          {0, CombatGrid::Height - 1},
                                                          {CombatGrid::Width - 1, CombatGrid::Height - 1}}};

    // Where the party stands, in world units
    std::int64_t PartyX = 0;
    std::int64_t PartyY = 0;
    int Heading = 0;  // 65536 is a full turn
    int CellSize = 0; // in world units; below 1 there is no board

    /// A place relative to the party, in world units.
    struct Offset {
        int Across = 0; // positive to the right
        int Away = 0;   // positive forwards

        bool operator==(const Offset&) const = default;
    };
    static Offset CellOffset(BoardCell cell, int cellSize);
    /// A distance from the party within which the whole board lies, in world units. Unused.
    static int Reach(int cellSize);
    /// The distance from the middle of a cell to its near edge, where its ground is tested.
    static constexpr int ForwardDifferenceFromGroundSweep(int cellSize) { return cellSize / 2; }

    using Point = std::pair<std::int64_t, std::int64_t>; // a place in the zone, in world units
    Point PointAt(Offset offset) const;
    Point CentreOf(BoardCell cell) const { return PointAt(CellOffset(cell, CellSize)); }
    /// Where the ground of a cell is tested.
    Point SampleOf(BoardCell cell) const;
    std::optional<BoardCell> CellAt(Point point) const;
};

} // namespace Quillmere
