#include "game/ui/inventory/look/PackLayout.hpp"

#include "game/log/RefusedLayout.hpp"
#include "game/ui/inventory/look/ItemPacking.hpp"

namespace Quillmere {

namespace {

float Resolve(LayoutLength length, float whole)
{
    return length.Unit == LayoutLengthUnit::Percent ? whole * length.Value / 100 : length.Value;
}

Rect BoxOf(const LayoutHint& hint, Vec2 stage)
{
    return {Resolve(hint.Left, stage.x), Resolve(hint.Top, stage.y), Resolve(hint.Width, stage.x),
            Resolve(hint.Height, stage.y)};
}

PackLayout::Grid GridOf(const LayoutHint& area, const LayoutHint& usual, std::string_view field, Vec2 stage)
{
    constexpr int most = 50; // columns, and rows
    const LayoutGrid grid = area.Grid.value_or(LayoutGrid());
    const Vec2 cell{Resolve(grid.CellWidth, stage.x), Resolve(grid.CellHeight, stage.y)};
    if (!(cell.x > 0 && cell.y > 0) || grid.Columns < 1 || grid.Rows < 1) {
        RefuseUnresolvable(field,
                           fmt::format("{} x {} cells of {} x {}", grid.Columns, grid.Rows, grid.CellWidth.ToText(),
                                       grid.CellHeight.ToText()),
                           "nothing could lie in it, so the usual grid is drawn");
        return GridOf(usual, usual, field, stage);
    }
    return {.Corner = {Resolve(area.Left, stage.x), Resolve(area.Top, stage.y)},
            .Cell = cell,
            .Columns = std::min(grid.Columns, most),
            .Rows = std::min(grid.Rows, most)};
}

} // namespace

PackLayout::PackLayout(const InventoryLayout& authored, Vec2 stage)
    : Authored(authored), Stage(stage),
      Goods(GridOf(authored.GridArea, InventoryLayout().GridArea, "InventoryLayout.GridArea.Grid", stage)),
      Shelf(GridOf(authored.ShopGridArea, InventoryLayout().ShopGridArea, "InventoryLayout.ShopGridArea.Grid", stage)),
      MemberShift(Resolve(authored.MemberShiftX, stage.x)),
      LootMiddle((Goods.Corner.y + Resolve(authored.LootBox.Height, stage.y)) / 2),
      WornBox(BoxOf(authored.PaperdollBox, stage)), PackBox(BoxOf(authored.GeneralItemsBox, stage)),
      FullBox(BoxOf(authored.FullItemsBox, stage)), ShelfNameOffset(Resolve(authored.ShopNameLineOffset, Shelf.Cell.y))
{
}

Vec2 PackLayout::SizeOf(int inventorySlots) const
{
    const ItemPacking::Span span = ItemPacking::SpanOf(inventorySlots);
    return {Goods.Cell.x * static_cast<float>(span.Columns), Goods.Cell.y * static_cast<float>(span.Rows)};
}

} // namespace Quillmere
