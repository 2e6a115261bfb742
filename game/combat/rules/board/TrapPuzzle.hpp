#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/rules/FightTables.hpp"

#include <optional>
#include <span>

namespace Quillmere {

/// What stands on a trap's board. The numbers are also those of the pictures in COMBAT.TBL.
namespace TrapElementIds {
inline constexpr int RedCrystal = 7;
inline constexpr int GreenCrystal = 8;
inline constexpr int DiamondSolid = 9; // stops what flies
inline constexpr int DiamondPassthrough = 10;
inline constexpr int Cannon = 11;
inline constexpr int Wreck = 40;
} // namespace TrapElementIds

struct TrapGridElement {
    int ElementId = 0;
    BoardCell Cell;

    bool IsOnGrid() const { return CombatGrid::InBounds(Cell); }
    void RemoveFromGrid() { Cell = {-1, -1}; }
    bool IsCrystal() const
    {
        return ElementId == TrapElementIds::RedCrystal || ElementId == TrapElementIds::GreenCrystal;
    }

    bool operator==(const TrapGridElement&) const = default;
};
BOOST_DESCRIBE_STRUCT(TrapGridElement, (), (ElementId, Cell))

enum class PushResult { Blocked, NoElement, Moved, CrystalFired };
BOOST_DESCRIBE_ENUM(PushResult, Blocked, NoElement, Moved, CrystalFired)

/// The board of a fight, with what stands on it. In a trap the party wins by getting out; in all other fights nothing
/// stands there.
///
/// Crystals of one colour that stand in line, also diagonally, have a beam between them. Both are terrain `Crystal`; a
/// beam has no element. Diamonds can be pushed; one that comes onto a beam is destroyed and sets it off.
class TrapPuzzle {
public:
    static constexpr int PartySlots = 3;

    /// An empty board, from which one may retreat.
    explicit TrapPuzzle(bool underground = false) : Grid(underground) {}
    /// Leaves out what lies beside the board, and places for members that the party doesn't have.
    TrapPuzzle(std::span<const TrapElement> elements, bool underground, int partySize = PartySlots);

    CombatGrid Grid;
    std::vector<TrapGridElement> Elements; // as they were placed; none is ever removed
    std::array<std::optional<BoardCell>, PartySlots> PartyStarts;
    bool AllowsRetreat = true;

    /// The first one, if several stand there. Null when nothing does.
    const TrapGridElement* ElementAt(BoardCell cell) const;
    TrapGridElement* ElementAt(BoardCell cell);
    /// The row that the party has to reach. None without an exit: then it isn't a trap.
    std::optional<int> ExitRow() const;
    /// Whether a beam joins the two.
    static bool Aligned(const TrapGridElement& a, const TrapGridElement& b);

    struct Push {
        PushResult Result{};
        std::vector<BoardCell> FiredRun; // the beam that the diamond set off
    };
    Push TryPush(BoardCell from, BoardStep by);

    // Beams
    static constexpr int AnyCrystal = -1; // in place of the number of a colour
    /// The whole beam through a cell, with the crystal at its beginning. May be empty.
    std::vector<BoardCell> TraceCrystalLine(BoardCell cell) const;
    /// Brings down the beams at a crystal one by one, and then the crystals that have none left. Gives the number of
    /// beams.
    int CollapseUntilIsolated(BoardCell crystal);
    /// Whether a beam lies on the cell, or a crystal of that colour stands there.
    bool TileCarriesRun(BoardCell cell, int colour = AnyCrystal) const;

private:
    void Place(const TrapElement& element, int partySize);
    void LinkCrystals();
    bool RunContinues(BoardCell cell, int colour) const;
    BoardStep FindLineDirection(BoardCell cell) const;
    void CollapseRun(BoardCell crystal, int colour);
    void Wreck(BoardCell cell);
};

} // namespace Quillmere
