/*
 * Turns a container's goods into elements on the screen and finds the way back from a point or an
 * item to its cell. Draw clears the old elements, lets ItemPacking choose the places, then builds
 * two hosts: one for worn items and one for the rest. When the rows exceed the grid, the rest go
 * into a strip that a ShelfScroller moves inside its host. The list of cells made on the way
 * serves CellOf, CellAt and Reveal until the next Draw or Clear.
 */
#include "game/ui/inventory/look/ItemGrid.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"
#include "game/ui/inventory/look/ItemCell.hpp"

namespace Quillmere {

namespace {

void PlaceAt(Ui::Element& element, Vec2 corner, Vec2 size)
{
    PlaceAt(element, {corner.x, corner.y, size.x, size.y});
}

/// The size of the part of the grid that is in use.
Vec2 ClusterOf(const std::vector<ItemPacking::Place>& places, const PackLayout::Grid& grid)
{
    int columns = 0, rows = 0;
    for (const ItemPacking::Place& place : places) {
        columns = std::max(columns, place.Cell.Column + place.Cell.ColumnSpan);
        // Rows below the grid's end don't count, so goods that overflow can't push the centred
        // grid upwards.
        rows = std::max(rows, std::min(place.Cell.Row + place.Cell.RowSpan, grid.Rows));
    }
    return {grid.Cell.x * static_cast<float>(columns), grid.Cell.y * static_cast<float>(rows)};
}

// Unlike ClusterOf, counts the rows below the grid's end too; Draw compares the result with
// grid.Rows to see whether all goods have room.
int RowsOf(const std::vector<ItemPacking::Place>& places)
{
    int rows = 0;
    for (const ItemPacking::Place& place : places)
        rows = std::max(rows, place.Cell.Row + place.Cell.RowSpan);
    return rows;
}

std::vector<ItemPacking::Place> PlacesOf(const RuntimeContainer& goods, const ObjectInfoSet& kinds,
                                         const PackLayout::Grid& grid, const GoodsLook& look)
{
    switch (look.Mode) {
    case InventoryLayoutMode::Member:
        return ItemPacking::PackMember(goods, kinds, grid.Columns, grid.Rows);
    case InventoryLayoutMode::Shop:
        // A scrolling shelf takes as many rows as there are items, which is enough even with a
        // single column.
        return ItemPacking::PackShelf(goods, kinds, grid.Columns,
                                      look.Scrolls ? static_cast<int>(goods.Items.size()) : grid.Rows, look.FirstItem,
                                      look.Chapter);
    case InventoryLayoutMode::Loot:
        break;
    }
    return ItemPacking::Pack(goods, kinds, grid.Columns, grid.Rows);
}

/// Where the grid begins. The goods of a container are centred.
Vec2 CornerOf(const std::vector<ItemPacking::Place>& places, const PackLayout& layout, InventoryLayoutMode mode)
{
    switch (mode) {
    case InventoryLayoutMode::Member:
        return layout.Goods.Corner + Vec2{layout.MemberShift, 0};
    case InventoryLayoutMode::Shop:
        return layout.Shelf.Corner;
    case InventoryLayoutMode::Loot:
        break;
    }
    // Half the used size is taken from the middle. On a stage 320 wide, three used columns of 40
    // begin at 160 - 60 = 100.
    return Vec2{layout.Stage.x / 2, layout.LootMiddle} - ClusterOf(places, layout.Goods) / 2;
}

} // namespace

ItemGrid::ItemGrid(std::shared_ptr<ItemPictures> pictures, std::shared_ptr<GameFontText> letters, std::string cellName)
    : _pictures(std::move(pictures)), _letters(std::move(letters)), _cellName(std::move(cellName))
{
}

ItemGrid::~ItemGrid()
{
    // The hosts belong to an element that was passed in, so they would stay on it if they weren't
    // removed here.
    Clear();
}

void ItemGrid::Clear()
{
    _scroller = nullptr;
    _area = {};
    _cells.clear();
    // The member is already empty while the hosts are being removed, so the loop runs over a list
    // that nothing else can reach.
    for (const Ui::ElementPtr& host : std::exchange(_hosts, {}))
        host->Remove();
}

Ui::ElementPtr ItemGrid::AddHost(Ui::Element& on, std::string name, Vec2 corner, const PackLayout::Grid& grid)
{
    const auto host = Ui::Inert(std::move(name));
    PlaceAt(*host, corner, grid.Size());
    on.Add(host);
    _hosts.push_back(host);
    return host;
}

void ItemGrid::AddSquares(Ui::Element& worn, Ui::Element& others, Vec2 corner, const PackLayout::Grid& grid,
                          InventoryLayoutMode mode)
{
    // A member's worn columns get no squares; one well behind them takes their place.
    const int first = mode == InventoryLayoutMode::Member ? ItemPacking::WornColumns : 0;
    for (int column = first; column < grid.Columns; column++) {
        for (int row = 0; row < grid.Rows; row++) {
            const auto square = Ui::Box("inv-square");
            PlaceAt(*square, grid.Cell * Vec2(column, row), grid.Cell);
            others.Add(square);
        }
    }
    const float left = corner.x + grid.Cell.x * static_cast<float>(first);
    const Vec2 end = corner + grid.Size();
    _area = {left, corner.y, end.x - left, end.y - corner.y};
    if (first > 0) {
        const Vec2 size{grid.Cell.x * static_cast<float>(first), grid.Size().y};
        const auto well = Ui::Box("inv-well");
        PlaceAt(*well, {}, size);
        worn.Add(well);
        // The worn columns begin at the grid's own corner, while the others are moved by
        // MemberShift. The union covers both parts and the gap that the shift may leave between
        // them.
        _area = EnhancedSheet::Union(_area, {grid.Corner.x, grid.Corner.y, size.x, size.y});
    }
}

void ItemGrid::Draw(Ui::Element& on, const RuntimeContainer& goods, const ObjectInfoSet& kinds,
                    const PackLayout& layout, const GoodsLook& look)
{
    Clear();
    // A copy, since the loop below may add rows that the shared layout mustn't get.
    PackLayout::Grid grid = look.Mode == InventoryLayoutMode::Shop ? layout.Shelf : layout.Goods;
    auto places = PlacesOf(goods, kinds, grid, look);
    // Adding a row changes the whole packing, so the places are found anew each time. An item is
    // at most two rows high, so twice as many rows as items is enough: with 3 items the loop adds
    // none beyond 6.
    while (look.HasSquares && RowsOf(places) > grid.Rows && grid.Rows < 2 * std::ssize(goods.Items)) {
        grid.Rows++;
        places = PlacesOf(goods, kinds, grid, look);
    }
    const int rows = RowsOf(places);
    const Ui::ElementPtr worn = AddHost(on, "item_paperdoll", grid.Corner, grid);
    const Vec2 corner = CornerOf(places, layout, look.Mode);
    const Ui::ElementPtr others = AddHost(on, "item_grid", corner, grid);
    if (look.HasSquares)
        AddSquares(*worn, *others, corner, grid, look.Mode);
    Ui::ElementPtr strip = others;
    // Only the unworn goods move with the strip; worn items stay in their own host.
    if (rows > grid.Rows) {
        strip = Ui::Inert("item_shelf_strip");
        others->SetClass("item-grid--scrolls", look.Mode != InventoryLayoutMode::Shop);
        others->Add(strip);
    }

    const ItemCell cells(*_pictures, *_letters, layout);
    const bool isKeyRing = goods.ContainerType == SaveGameContainerType::SharedKeys;
    for (const ItemPacking::Place& place : places) {
        const RuntimeItemPtr& item = goods.Items[place.Item];
        const ObjectInfo& kind = kinds.KindOf(item->ObjectId);
        // The name carries the item's index in the container, not the count of cells drawn. After
        // a gap on a shelf, item 7 is still item_slot_7.
        const auto cell = std::make_shared<Ui::Element>(fmt::format("{}{}", _cellName, place.Item));
        cell->SetClass("item-cell");
        cell->SetClass("item-cell--worn", place.IsWorn);
        const Vec2 size = grid.Cell * Vec2(place.Cell.ColumnSpan, place.Cell.RowSpan);
        PlaceAt(*cell, grid.Cell * Vec2(place.Cell.Column, place.Cell.Row), size);
        (place.IsWorn ? worn : strip)->Add(cell);
        if (look.TextOf)
            cells.FillOnShelf(cell, size.y, *item, kind, look.TextOf(*item, kind));
        else
            cells.Fill(cell, *item, kind, isKeyRing);
        _cells.push_back({item, cell});
    }
    // Waits until all cells are filled, as the check covers the rows of the whole grid.
    if (look.TextOf)
        TextOverflowReport::CheckRows(others, true);
    if (strip == others)
        return;
    _scroller = std::make_unique<ShelfScroller>(others, strip, rows, grid.Rows);
    for (const Cell& cell : _cells)
        cell.Box->On<Ui::FocusIn>([this](Ui::FocusIn& event) {
            // The scroller is tested when the event comes, because Clear drops it before the cells
            // leave the screen. Focus by a press asks for no extra height, other focus for
            // PeekHeight.
            if (_scroller)
                _scroller->Reveal(*event.target, 0, event.isPress ? 0 : _scroller->PeekHeight());
        });
}

// Compares pointers, so an equal but separate item isn't found. The result points into the list of
// cells and is invalid after the next Draw or Clear.
auto ItemGrid::CellOf(const RuntimeItemPtr& item) const -> const Cell*
{
    const auto found = std::ranges::find(_cells, item, &Cell::Item);
    return found == _cells.end() ? nullptr : &*found;
}

void ItemGrid::Reveal(const RuntimeItemPtr& item) const
{
    const Cell* const cell = CellOf(item);
    if (_scroller && cell)
        _scroller->Reveal(*cell->Box, _scroller->PeekHeight(), _scroller->PeekHeight());
}

auto ItemGrid::CellAt(Vec2 panel) const -> const Cell*
{
    // Nothing can be picked before the first Draw, or while the hosts aren't attached to a panel.
    if (_hosts.empty() || !_hosts.front()->Host())
        return nullptr;
    // The pick may hit a label or sign inside a cell, so the search climbs through the parents
    // until it meets a cell's box.
    for (const Ui::Element* at = _hosts.front()->Host()->Pick(panel).get(); at; at = at->Parent()) {
        const auto found = std::ranges::find_if(_cells, [&](const Cell& cell) { return cell.Box.get() == at; });
        if (found != _cells.end())
            return &*found;
    }
    return nullptr;
}

} // namespace Quillmere
