#pragma once

#include "game/records/LayoutHint.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// Finds places for items in a grid.
namespace Quillmere::ItemPacking {

inline constexpr int WornColumns = 2; // the columns for worn items, at the left of a member's grid

struct Span {
    int Columns = 1;
    int Rows = 1;

    bool operator==(const Span&) const = default;
};
Span SpanOf(int inventorySlots);

struct Place {
    int Item = 0; // the item's index in the container
    LayoutGridPlacement Cell;
    bool IsWorn = false;
};

/// The row in which a worn item lies: weapons above, armour below. Unset for items that can't be worn.
std::optional<int> WornRow(ObjectType type);

/// Fills the grid column by column. When not all items fit, as in some old saves, the others get places below it.
std::vector<Place> Pack(const RuntimeContainer& goods, const ObjectInfoSet& kinds, int columns, int rows);
/// Places a member's items: worn ones in the columns at the left, the others as Pack does.
std::vector<Place> PackMember(const RuntimeContainer& pack, const ObjectInfoSet& kinds, int columns, int rows);
/// Fills one page of a shop row by row. An item that is offered only in a later chapter leaves a gap.
std::vector<Place> PackShelf(const RuntimeContainer& stock, const ObjectInfoSet& kinds, int columns, int rows,
                             int firstItem, int chapter);

} // namespace Quillmere::ItemPacking
