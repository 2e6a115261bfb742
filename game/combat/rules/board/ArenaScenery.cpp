/*
 * Chooses which things of a tile stay on the board during a fight. Table gives each cell to the
 * first listed thing that may stand there, so the order of `ofTile` decides who stays. Wall and
 * Kept both build this table anew, and agree only if they get the same things and the same arena.
 * HiddenInFight then needs the result of Kept.
 */
#include "game/combat/rules/board/ArenaScenery.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/world/ProximityMath.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

using ArenaScenery::Placement;
using enum WorldEntityType;

constexpr std::size_t TableCapacity = 15;
constexpr int NearParty = 4000;

// Things of these kinds close their cell. Those in Passable take a place in the table but leave
// the cell open, and kinds in neither list are neither kept nor hidden.
constexpr WorldEntityType Blocking[] = {Decoration,  Corn,      Grove,     Fern, Bush,  BushPoison,
                                        BushHealing, StoneSlab, TreeStump, Well, Pillar};
constexpr WorldEntityType Passable[] = {Container, Grave,    WayMarker, Corpse,     Dirt, Ashes,
                                        Crystals,  RockPile, ScareCrow, DeadAnimal, Bag};

bool Blocks(WorldEntityType kind)
{
    return std::ranges::find(Blocking, kind) != std::end(Blocking);
}

bool Listed(WorldEntityType kind)
{
    return Blocks(kind) || std::ranges::find(Passable, kind) != std::end(Passable);
}

/// Since divisions round towards 0, things just before the board or to its left count as on its first cells.
std::optional<BoardCell> CellOf(const Placement& thing, const CombatArenaPlacement& arena)
{
    constexpr int farthest = 16384;
    // The distances are tested in 64 bits first, because Rotate gets them as int. A cell size
    // below 1 must be turned away before the divisions.
    const std::int64_t dx = thing.X - arena.PartyX, dy = thing.Y - arena.PartyY;
    if (arena.CellSize < 1 || std::abs(dx) > 2 * farthest || std::abs(dy) > 2 * farthest)
        return {};
    const auto [across, away] = ProximityMath::Rotate(static_cast<int>(dx), static_cast<int>(dy), -arena.Heading);
    if (std::abs(across) > farthest || std::abs(away) > farthest)
        return {};
    // With a cell size of 1000, -4500 across gives -500 / 1000 = 0, the first column, but -5000
    // gives -1 and is off the board.
    const BoardCell cell{(across + CombatGrid::Width / 2 * arena.CellSize) / arena.CellSize,
                         (away - CombatArenaPlacement::ForwardOffset) / arena.CellSize};
    return CombatGrid::InBounds(cell) ? std::optional(cell) : std::nullopt;
}

/// The cells where the party begins: it needs room there.
bool InNearWedge(BoardCell cell)
{
    // Rows 0 to 5 belong to it in full. Beyond them it narrows to a point: column 4 is included up
    // to row 9, column 1 up to row 6, and column 0 not at all.
    return cell.Row - 6 < std::min(CombatGrid::Width - cell.Column, cell.Column);
}

struct Claim {
    Placement thing;
    BoardCell cell;
};

/// Only the first thing on each cell counts.
std::vector<Claim> Table(std::span<const Placement> ofTile, const CombatArenaPlacement& arena)
{
    std::vector<Claim> table;
    for (const Placement& thing : ofTile) {
        const auto cell = Listed(thing.Kind) ? CellOf(thing, arena) : std::nullopt;
        // A blocking thing turned away from the wedge doesn't claim its cell, so a later passable
        // one can still have it. Stone slabs may stand even in the wedge.
        if (!cell || (Blocks(thing.Kind) && thing.Kind != StoneSlab && InNearWedge(*cell)) ||
            std::ranges::find(table, *cell, &Claim::cell) != table.end())
            continue;
        table.push_back({thing, *cell});
        // Passable things use up places too, so they can keep later blocking things out of the
        // table.
        if (table.size() == TableCapacity)
            break;
    }
    return table;
}

} // namespace

std::vector<BoardCell> ArenaScenery::Wall(CombatGrid& grid, std::span<const Placement> ofTile,
                                          const CombatArenaPlacement& arena)
{
    std::vector<BoardCell> walls;
    for (const auto& [thing, cell] : Table(ofTile, arena)) {
        if (!Blocks(thing.Kind))
            continue;
        grid.SetTerrain(cell, CombatTerrain::OutOfBounds);
        walls.push_back(cell);
    }
    return walls;
}

auto ArenaScenery::Kept(std::span<const Placement> ofTile, const CombatArenaPlacement& arena) -> std::vector<Placement>
{
    std::vector<Placement> kept;
    for (const Claim& claim : Table(ofTile, arena))
        kept.push_back(claim.thing);
    return kept;
}

bool ArenaScenery::HiddenInFight(const Placement& thing, std::span<const Placement> kept,
                                 const CombatArenaPlacement& arena)
{
    // Things are compared by kind and position, so an exact double of a kept thing isn't hidden,
    // although it got no cell of its own.
    return Listed(thing.Kind) && std::ranges::find(kept, thing) == kept.end() &&
           (CellOf(thing, arena) ||
            ProximityMath::OctagonalDistance(thing.X - arena.PartyX, thing.Y - arena.PartyY) < NearParty);
}

} // namespace Quillmere
