/*
 * Works out which cells each item of a container covers, without drawing anything. Pack and
 * PackMember go through the items in their order and mark the cells in a Table, so an earlier item
 * gets the better place. PackShelf needs no table: each item takes one cell, which follows from
 * its index alone. The places carry that index, by which the caller finds the item again.
 */
#include "game/ui/inventory/look/ItemPacking.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopStock.hpp"

namespace Quillmere::ItemPacking {

namespace {

/// Knows which cells are taken. It has no lower end.
class Table {
public:
    Table(int columns, int rows) : _columns(columns), _rows(rows) {}

    void Take(const LayoutGridPlacement& cell)
    {
        for (int row = cell.Row; row < cell.Row + cell.RowSpan; row++)
            for (int column = cell.Column; column < cell.Column + cell.ColumnSpan; column++)
                At(column, row) = true;
    }
    LayoutGridPlacement TakeFree(int firstColumn, Span span)
    {
        // A span larger than the grid is cut down; otherwise no place would ever fit and the
        // search wouldn't end.
        span = {std::min(span.Columns, _columns - firstColumn), std::min(span.Rows, _rows)};
        // Searches one grid's height at a time, each column from the top down, then goes on below.
        // With 4 rows, an item 2 rows high may begin in rows 0 to 2, then 4 to 6, but never in row
        // 3, across the border.
        for (int grid = 0;; grid += _rows)
            for (int column = firstColumn; column + span.Columns <= _columns; column++)
                for (int row = grid; row + span.Rows <= grid + _rows; row++) {
                    const LayoutGridPlacement cell{column, row, span.Columns, span.Rows};
                    if (!IsFree(cell))
                        continue;
                    Take(cell);
                    return cell;
                }
    }
    bool IsFree(const LayoutGridPlacement& cell)
    {
        for (int row = cell.Row; row < cell.Row + cell.RowSpan; row++)
            for (int column = cell.Column; column < cell.Column + cell.ColumnSpan; column++)
                if (At(column, row))
                    return false;
        return true;
    }

private:
    // Cells are stored row by row and the list grows when asked: with 8 columns, column 3 of row 2
    // is entry 19. New entries are free. The next call may grow the list and make the reference
    // invalid.
    std::vector<bool>::reference At(int column, int row)
    {
        const auto place =
            static_cast<std::size_t>(row) * static_cast<std::size_t>(_columns) + static_cast<std::size_t>(column);
        if (place >= _taken.size())
            _taken.resize(place + 1);
        return _taken[place];
    }

    const int _columns, _rows;
    std::vector<bool> _taken;
};

/// The cells of a worn item. Unset when the item isn't worn, or when another one lies there.
std::optional<LayoutGridPlacement> WornPlace(const RuntimeItem& item, ObjectType type, int rows, Table& table)
{
    const auto row = item.Has(ItemFlags::Equipped) ? WornRow(type) : std::nullopt;
    if (!row || *row >= rows)
        return {};
    const bool isSmall = type == ObjectType::Sword || type == ObjectType::Crossbow;
    // A staff covers rows 0 and 1, the places of both sword and crossbow, so it can't lie there
    // beside either. Armour begins in row 2 and gets a single row when the grid has only 3.
    const LayoutGridPlacement cell{0, *row, WornColumns, isSmall ? 1 : std::min(2, rows - *row)};
    return table.IsFree(cell) ? std::optional(cell) : std::nullopt;
}

} // namespace

// One slot gives 1 x 1, two give 2 columns by 1 row, three or more give 2 x 2.
Span SpanOf(int inventorySlots)
{
    return {inventorySlots > 1 ? 2 : 1, inventorySlots > 2 ? 2 : 1};
}

std::optional<int> WornRow(ObjectType type)
{
    switch (type) {
    case ObjectType::Sword:
    case ObjectType::Staff:
        return 0;
    case ObjectType::Crossbow:
        return 1;
    case ObjectType::Armor:
        return 2;
    default:
        return {};
    }
}

std::vector<Place> Pack(const RuntimeContainer& goods, const ObjectInfoSet& kinds, int columns, int rows)
{
    Table table(columns, rows);
    std::vector<Place> places;
    for (int i = 0; const RuntimeItemPtr& item : goods.Items)
        places.push_back({i++, table.TakeFree(0, SpanOf(kinds.KindOf(item->ObjectId).InventorySlots))});
    return places;
}

std::vector<Place> PackMember(const RuntimeContainer& pack, const ObjectInfoSet& kinds, int columns, int rows)
{
    // Leaves at least one column beside the worn ones, so that the other items have somewhere to
    // go.
    columns = std::max(columns, WornColumns + 1);
    Table table(columns, rows);
    std::vector<Place> places;
    for (int i = 0; const RuntimeItemPtr& item : pack.Items) {
        const ObjectInfo& kind = kinds.KindOf(item->ObjectId);
        const auto worn = WornPlace(*item, kind.ObjectType, rows, table);
        if (worn)
            table.Take(*worn);
        // A second worn item for the same place goes among the others and isn't marked as worn.
        places.push_back(
            {i++, worn ? *worn : table.TakeFree(WornColumns, SpanOf(kind.InventorySlots)), worn.has_value()});
    }
    return places;
}

std::vector<Place> PackShelf(const RuntimeContainer& stock, const ObjectInfoSet& kinds, int columns, int rows,
                             int firstItem, int chapter)
{
    std::vector<Place> places;
    const int end = std::min(firstItem + columns * rows, static_cast<int>(stock.Items.size()));
    for (int i = firstItem; i < end; i++) {
        // The place comes from the index, not from the number of items offered, which is what
        // leaves the gaps. With firstItem 10 and 4 columns, item 15 lies in column 1 of row 1.
        if (ShopStock::IsOffered(*stock.Items[i], kinds.KindOf(stock.Items[i]->ObjectId), chapter))
            places.push_back({i, {(i - firstItem) % columns, (i - firstItem) / columns}});
    }
    return places;
}

} // namespace Quillmere::ItemPacking
