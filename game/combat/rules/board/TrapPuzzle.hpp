#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/rules/FightTables.hpp"

#include <optional>
#include <span>

namespace Quillmere {

/// Things on a trap's board. Their numbers are also those of the pictures in COMBAT.TBL.
namespace TrapElementIds {
inline constexpr int RedCrystal = 7;
inline constexpr int GreenCrystal = 8;
inline constexpr int DiamondSolid = 9; // stops missiles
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

/// The board of a fight, and the things on it. Only traps have things.
///
/// Two crystals of one colour in a row, a column or a diagonal have a beam between them. The cells of crystals and
/// beams have the terrain `Crystal`, but only crystals are in `Elements`. A diamond that is pushed onto a beam is
/// destroyed, and sets off the beam.
class TrapPuzzle {
public:
    static constexpr int PartySlots = 3;

    explicit TrapPuzzle(bool underground = false) : Grid(underground) {}
    /// Ignores elements beside the board, and starting places for more members than `partySize`.
    TrapPuzzle(std::span<const TrapElement> elements, bool underground, int partySize = PartySlots);

    CombatGrid Grid;
    std::vector<TrapGridElement> Elements; // destroyed diamonds stay in the list, off the board
    std::array<std::optional<BoardCell>, PartySlots> PartyStarts;
    bool AllowsRetreat = true;

    const TrapGridElement* ElementAt(BoardCell cell) const;
    TrapGridElement* ElementAt(BoardCell cell);
    /// The row that the party has to reach. None when the board is no trap.
    std::optional<int> ExitRow() const;
    /// Whether two things are crystals with a beam between them.
    static bool Aligned(const TrapGridElement& a, const TrapGridElement& b);

    struct Push {
        PushResult Result{};
        std::vector<BoardCell> FiredRun; // the beam that the diamond set off
    };
    Push TryPush(BoardCell from, BoardStep by);

    // Beams
    static constexpr int AnyCrystal = -1; // stands for crystals of both colours
    /// Takes a cell on a beam, and gives all cells of the beam, crystals included. Empty when no crystal is found.
    std::vector<BoardCell> TraceCrystalLine(BoardCell cell) const;
    /// Destroys all beams of a crystal, and the crystals that have none left. Returns the number of beams.
    int CollapseUntilIsolated(BoardCell crystal);
    /// Whether a beam lies on the cell, or a crystal of `colour` stands there.
    bool TileCarriesRun(BoardCell cell, int colour = AnyCrystal) const;

private:
    void Place(const TrapElement& element, int partySize);
    std::vector<BoardCell> BeamCells() const; // those between two crystals of one colour
    bool RunContinues(BoardCell cell, int colour) const;
    BoardStep FindLineDirection(BoardCell cell) const;
    void CollapseRun(BoardCell crystal, int colour);
    void Wreck(BoardCell cell);
};

} // namespace Quillmere
