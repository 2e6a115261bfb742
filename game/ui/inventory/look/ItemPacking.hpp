#pragma once

#include "game/records/LayoutHint.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// Where goods lie in a grid.
namespace Quillmere::ItemPacking {

inline constexpr int WornColumns = 2; // at the left of a member's grid

struct Span {
    int Columns = 1;
    int Rows = 1;

    bool operator==(const Span&) const = default;
};
Span SpanOf(int inventorySlots);

struct Place {
    int Item = 0; // in the container
    LayoutGridPlacement Cell;
    bool IsWorn = false;
};

/// The row of what is worn: weapons above, armour below. None for anything else.
std::optional<int> WornRow(ObjectType type);

/// Things lie one below the other, then in the next column. Each gets a place, whatever an old save has: those for
/// which the grid has no room follow below it, in further grids of as many rows.
std::vector<Place> Pack(const RuntimeContainer& goods, const ObjectInfoSet& kinds, int columns, int rows);
/// Packs a member's things. What he wears lies in the columns at the left.
std::vector<Place> PackMember(const RuntimeContainer& pack, const ObjectInfoSet& kinds, int columns, int rows);
/// One page of a shop, row by row. What isn't offered yet leaves a gap.
std::vector<Place> PackShelf(const RuntimeContainer& stock, const ObjectInfoSet& kinds, int columns, int rows,
                             int firstItem, int chapter);

} // namespace Quillmere::ItemPacking
