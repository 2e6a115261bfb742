#pragma once

#include "engine/base/Records.hpp"
#include "game/records/fights/BoardCell.hpp"

#include <functional>

namespace Quillmere {

/// What is on a cell of the board. The old files can put other numbers there, too: fighters can walk on those.
enum class CombatTerrain : std::uint8_t {
    Open = 0,
    Burning = 1, // hurts at the end of a round; nobody can shoot or cast from there
    OutOfBounds = 2,
    Crystal = 3,  // a crystal, or a beam between two crystals
    Pushable = 5, // a diamond
    Exit = 6,
    Wall = 7, // throws spells back
    Trap = 8, // goes off when a fighter steps on it; the cell's timer is the damage
    Rising = 9,
    CannonWest = 10, // fires to the west; north is away from the party
    CannonEast = 11,
    CannonNorth = 12,
    CannonSouth = 13,
    Wreck = 14,
    PartySlot0 = 15, // where the first member begins on a board with a puzzle
    PartySlot1 = 16,
    PartySlot2 = 17,
};
BOOST_DESCRIBE_ENUM(CombatTerrain, Open, Burning, OutOfBounds, Crystal, Pushable, Exit, Wall, Trap, Rising, CannonWest,
                    CannonEast, CannonNorth, CannonSouth, Wreck, PartySlot0, PartySlot1, PartySlot2)

using CellTest = std::function<bool(BoardCell)>;

/// The board of a fight. Each cell has a terrain, a mark when it is occupied, and a timer for effects.
///
/// The grid doesn't know the fighters: code that places, moves or kills one must call SetOccupied.
class CombatGrid {
public:
    static constexpr int Width = 8;
    static constexpr int Height = 13;
    static constexpr int UndergroundPlayableRows = 7;
    static constexpr int NoEffect = -1; // a timer that doesn't run

    /// Underground only the first UndergroundPlayableRows are open, or `usedRows` if these are more.
    explicit CombatGrid(bool underground = false, int usedRows = 0);

    bool Underground() const { return _underground; }

    CombatTerrain TerrainAt(BoardCell cell) const;
    void SetTerrain(BoardCell cell, CombatTerrain terrain);
    bool IsCrystal(BoardCell cell) const { return TerrainAt(cell) == CombatTerrain::Crystal; }

    bool IsOccupied(BoardCell cell) const;
    void SetOccupied(BoardCell cell, bool occupied);
    bool IsBlocked(BoardCell cell) const;

    /// The effect ends after `timer` + 1 ticks.
    void SetTileEffect(BoardCell cell, CombatTerrain kind, int timer);
    int EffectTimerAt(BoardCell cell) const;
    /// Counts the timer down. True when the effect has ended: then the cell is open, or its crystal has risen.
    bool TickTileEffect(BoardCell cell);
    /// Returns how many effects have ended.
    int TickTileEffects();

    static constexpr bool InBounds(BoardCell cell)
    {
        return cell.Column >= 0 && cell.Column < Width && cell.Row >= 0 && cell.Row < Height;
    }
    static constexpr int ChebyshevDistance(BoardCell a, BoardCell b) { return (b - a).Length(); }
    static constexpr bool OrthogonallyAdjacent(BoardCell a, BoardCell b)
    {
        return (b - a).Length() == 1 && !(b - a).IsDiagonal();
    }

    /// All cells, in two orders. Rules that take the first match depend on the order.
    static const std::array<BoardCell, Width * Height> ByRow;
    static const std::array<BoardCell, Width * Height> ByColumn;

    bool operator==(const CombatGrid&) const = default;

private:
    struct Cell {
        CombatTerrain terrain{};
        bool occupied = false;
        int timer = NoEffect;

        bool operator==(const Cell&) const = default;
    };
    Cell* Find(BoardCell cell);
    const Cell* Find(BoardCell cell) const;

    std::array<Cell, Width * Height> _cells;
    bool _underground;
};

} // namespace Quillmere
