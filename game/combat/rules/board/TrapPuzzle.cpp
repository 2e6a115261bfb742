/*
 * Builds a trap's board from its data and changes it when diamonds are pushed or beams collapse. A
 * beam is not stored as an object: it follows from pairs of crystals in `Elements`, and its cells
 * are marked in the grid's terrain. So each change has to keep the list, the terrain and the
 * occupied marks in agreement. The tracing and collapsing methods read a beam's direction from the
 * neighbouring cells, and tell crystals from beam cells by whether ElementAt finds something
 * there.
 */
#include "game/combat/rules/board/TrapPuzzle.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

// Markers, which are negative in the trap's data
constexpr int FirstCannon = static_cast<int>(CombatTerrain::CannonWest);
constexpr int LastCannon = static_cast<int>(CombatTerrain::CannonSouth);
constexpr int FirstPartySlot = static_cast<int>(CombatTerrain::PartySlot0);
constexpr int RetreatLock = 18;

constexpr std::array<BoardStep, 8> Neighbours{{{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}}};

/// The exit may lie beyond the rows that other boards have underground.
int RowsOf(std::span<const TrapElement> elements)
{
    int rows = 0;
    for (const TrapElement& element : elements) {
        // The retreat lock's cell means nothing, so it must not add rows. An element in row 5
        // makes the board 6 rows high, and no elements give 0.
        if (element.Type != -RetreatLock && CombatGrid::InBounds({element.GridX, element.GridY}))
            rows = std::max(rows, element.GridY + 1);
    }
    return rows;
}

} // namespace

TrapPuzzle::TrapPuzzle(std::span<const TrapElement> elements, bool underground, int partySize)
    : Grid(underground, RowsOf(elements))
{
    for (const TrapElement& element : elements)
        Place(element, partySize);
    // Beams need both of their crystals, so they come after all elements are placed.
    for (const BoardCell cell : BeamCells())
        Grid.SetTerrain(cell, CombatTerrain::Crystal);
}

void TrapPuzzle::Place(const TrapElement& element, int partySize)
{
    using namespace TrapElementIds;
    const BoardCell cell{element.GridX, element.GridY};
    const int marker = -element.Type;
    // This comes before the test of bounds, because the lock counts even if its cell is off the
    // board.
    if (marker == RetreatLock)
        AllowsRetreat = false; // its cell doesn't matter
    if (marker == RetreatLock || !CombatGrid::InBounds(cell))
        return;

    const auto add = [&](int id, CombatTerrain terrain) {
        Grid.SetTerrain(cell, terrain);
        Grid.SetOccupied(cell, true);
        Elements.push_back({id, cell});
    };

    // Types from 0 up are things, and ids not named here are ignored. Negative ones are markers
    // whose positive number is also the terrain's number, except for the lock.
    if (element.Type >= 0) {
        if (element.Type == RedCrystal || element.Type == GreenCrystal)
            add(element.Type, CombatTerrain::Crystal);
        else if (element.Type == DiamondSolid || element.Type == DiamondPassthrough)
            add(element.Type, CombatTerrain::Pushable);
        return;
    }

    const auto terrain = static_cast<CombatTerrain>(marker);
    const int slot = marker - FirstPartySlot;
    if (marker >= FirstCannon && marker <= LastCannon) {
        add(Cannon, terrain);
    } else if (slot >= 0 && slot < PartySlots) {
        // A starting place without a member leaves the ground as it was.
        if (slot < partySize) {
            PartyStarts[slot] = cell;
            Grid.SetTerrain(cell, terrain);
        }
    } else {
        Grid.SetTerrain(cell, terrain);
    }
}

std::vector<BoardCell> TrapPuzzle::BeamCells() const
{
    std::vector<BoardCell> cells;
    for (auto a = Elements.begin(); a != Elements.end(); ++a) {
        for (auto b = a + 1; b != Elements.end(); ++b) {
            // Without a common line, the loop below would step past `b` and never meet its end.
            if (!Aligned(*a, *b) || a->Cell == b->Cell)
                continue;
            const BoardStep step = (b->Cell - a->Cell).Unit();
            // Both crystals are left out: {1, 1} and {4, 4} give {2, 2} and {3, 3}. Where beams
            // cross, a cell comes more than once.
            for (BoardCell cell = a->Cell + step; cell != b->Cell; cell = cell + step)
                cells.push_back(cell);
        }
    }
    return cells;
}

bool TrapPuzzle::Aligned(const TrapGridElement& a, const TrapGridElement& b)
{
    const BoardStep way = b.Cell - a.Cell;
    // Equal ids make it enough to ask `a` whether it is a crystal. On a diagonal both distances
    // must match: 3 and 3 will do, 3 and 2 won't.
    return a.ElementId == b.ElementId && a.IsCrystal() &&
           (!way.IsDiagonal() || std::abs(way.Columns) == std::abs(way.Rows));
}

const TrapGridElement* TrapPuzzle::ElementAt(BoardCell cell) const
{
    // Destroyed diamonds have the cell {-1, -1}. Without IsOnGrid, a look beyond the board's
    // corner would find them.
    const auto found =
        std::ranges::find_if(Elements, [&](const TrapGridElement& e) { return e.IsOnGrid() && e.Cell == cell; });
    return found == Elements.end() ? nullptr : &*found;
}

TrapGridElement* TrapPuzzle::ElementAt(BoardCell cell)
{
    return const_cast<TrapGridElement*>(std::as_const(*this).ElementAt(cell));
}

std::optional<int> TrapPuzzle::ExitRow() const
{
    // If there are several exits, the nearest one in the last column that has any counts.
    for (int column = CombatGrid::Width - 1; column >= 0; column--) {
        for (int row = 0; row < CombatGrid::Height; row++) {
            if (Grid.TerrainAt({column, row}) == CombatTerrain::Exit)
                return row;
        }
    }
    return {};
}

auto TrapPuzzle::TryPush(BoardCell from, BoardStep by) -> Push
{
    const BoardCell to = from + by;
    // Both early returns come before the first change, so a failed push leaves the board as it
    // was.
    if (Grid.IsBlocked(to))
        return {PushResult::Blocked, {}};
    TrapGridElement* pushed = ElementAt(from);
    if (!pushed)
        return {PushResult::NoElement, {}};

    Grid.SetTerrain(from, CombatTerrain::Open);
    Grid.SetOccupied(from, false);
    pushed->Cell = to;
    if (Grid.IsCrystal(to)) {
        Push fired{PushResult::CrystalFired,
                   TraceCrystalLine(to)}; // the diamond must still be there, to tell which way the beam runs
        // The diamond leaves the board but not the list, so `to` stays a cell of the beam and
        // isn't marked as occupied.
        pushed->RemoveFromGrid();
        return fired;
    }
    Grid.SetTileEffect(to, CombatTerrain::Pushable, CombatGrid::NoEffect); // it buries a spell's trap
    Grid.SetOccupied(to, true);
    return {PushResult::Moved, {}};
}

// From a crystal, this gives the first neighbour with Crystal terrain that holds no crystal, so
// touching crystals aren't taken for a beam. From a bare beam cell, the opposite neighbour must
// have Crystal terrain as well, because a beam that merely passes by would lie on one side only.
// Under a diamond one side is enough. Where several beams meet, the order of `Neighbours` decides.
BoardStep TrapPuzzle::FindLineDirection(BoardCell cell) const
{
    const TrapGridElement* own = ElementAt(cell);
    for (const BoardStep step : Neighbours) {
        if (!Grid.IsCrystal(cell + step))
            continue;
        const TrapGridElement* beside = ElementAt(cell + step);
        const bool besideCrystal = beside && beside->IsCrystal();
        if (own && own->IsCrystal()) {
            if (!besideCrystal)
                return step;
        } else if ((!beside || besideCrystal) && (own || Grid.IsCrystal(cell - step))) {
            return step;
        }
    }
    return ElementAt(cell + BoardStep{1, 0}) && ElementAt(cell + BoardStep{-1, 0}) ? BoardStep{1, 0} : BoardStep{0, 1};
}

std::vector<BoardCell> TrapPuzzle::TraceCrystalLine(BoardCell cell) const
{
    const BoardStep step = FindLineDirection(cell);
    // Goes back to one end of the Crystal cells, then forward to the first thing, since cells of
    // another beam may lie behind the crystal. With crystals at {2, 3} and {6, 3} and a diamond on
    // {4, 3}, the result runs over all five cells from one crystal to the other. If no thing is
    // found, the search leaves the board.
    while (CombatGrid::InBounds(cell) && Grid.IsCrystal(cell - step))
        cell = cell - step;
    while (CombatGrid::InBounds(cell) && !ElementAt(cell))
        cell = cell + step;
    std::vector<BoardCell> line;
    for (; Grid.IsCrystal(cell); cell = cell + step)
        line.push_back(cell);
    return line;
}

bool TrapPuzzle::TileCarriesRun(BoardCell cell, int colour) const
{
    if (!Grid.IsCrystal(cell))
        return false;
    const TrapGridElement* element = ElementAt(cell);
    return !element || (colour == AnyCrystal ? element->IsCrystal() : element->ElementId == colour);
}

bool TrapPuzzle::RunContinues(BoardCell cell, int colour) const
{
    return std::ranges::any_of(Neighbours, [&](BoardStep step) { return TileCarriesRun(cell + step, colour); });
}

int TrapPuzzle::CollapseUntilIsolated(BoardCell crystal)
{
    const TrapGridElement* element = ElementAt(crystal);
    const int colour = element && element->IsCrystal() ? element->ElementId : AnyCrystal;
    // Must be taken before the collapse, because wrecked crystals no longer make beams.
    const auto beams = BeamCells();
    // Crystals that touch are never isolated: the loop needs an end.
    constexpr int most = CombatGrid::Width * CombatGrid::Height;
    int rounds = 0;
    for (; rounds < most && RunContinues(crystal, colour); rounds++)
        CollapseRun(crystal, colour);
    // A thing may stand in a beam, and what is behind it comes down, too.
    const auto left = BeamCells();
    // Cells that also belong to a beam still standing are in `left` and stay.
    for (const BoardCell cell : beams) {
        if (std::ranges::find(left, cell) == left.end() && Grid.IsCrystal(cell) && !ElementAt(cell))
            Grid.SetTerrain(cell, CombatTerrain::Open);
    }
    return rounds;
}

void TrapPuzzle::CollapseRun(BoardCell crystal, int colour)
{
    BoardStep step = FindLineDirection(crystal);
    // A thing right beside the crystal leaves no beam cells to clear that way, so it turns round.
    if (ElementAt(crystal + step))
        step = -step;
    BoardCell end = crystal + step;
    // Another beam that came down may have left a gap: go on behind it.
    for (; CombatGrid::InBounds(end) && !ElementAt(end); end = end + step) {
        if (Grid.IsCrystal(end))
            Grid.SetTerrain(end, CombatTerrain::Open);
    }
    // Tested after the cells are cleared, because RunContinues reads the terrain. If {2, 3} and
    // {6, 3} have only this beam, {3, 3} to {5, 3} become open and both crystals become wrecks.
    // One with another beam stays for that one.
    if (!RunContinues(crystal, colour))
        Wreck(crystal);
    if (CombatGrid::InBounds(end) && !RunContinues(end, colour))
        Wreck(end);
}

void TrapPuzzle::Wreck(BoardCell cell)
{
    // The new id keeps the thing in its place but ends its part in Aligned, so BeamCells no longer
    // counts its beams. The occupied mark isn't changed.
    if (TrapGridElement* element = ElementAt(cell))
        element->ElementId = TrapElementIds::Wreck;
    Grid.SetTerrain(cell, CombatTerrain::Wreck);
}

} // namespace Quillmere
