/*
 * Turns an authored inventory layout into pixel positions for one stage size. Percentages are
 * resolved first, and grids and boxes are then read from the converted copy. A grid that can't
 * hold anything is logged and replaced by that of a default layout.
 */
#include "game/ui/inventory/look/PackLayout.hpp"

#include "game/log/RefusedLayout.hpp"

#include <boost/mp11/algorithm.hpp>

namespace Quillmere {

namespace {

float Resolve(LayoutLength length, float whole)
{
    return length.Unit == LayoutLengthUnit::Percent ? whole * length.Value / 100 : length.Value;
}

void ToPixels(LayoutHint& hint, Vec2 stage)
{
    const auto resolve = [](LayoutLength& length, float whole) {
        // Lengths already in pixels stay as they are. 25 percent of a width of 1600 becomes 400
        // pixels.
        if (length.Unit == LayoutLengthUnit::Percent)
            length = LayoutLength::Px(Resolve(length, whole));
    };
    for (LayoutLength* const across : {&hint.Left, &hint.Right, &hint.Width})
        resolve(*across, stage.x);
    for (LayoutLength* const down : {&hint.Top, &hint.Bottom, &hint.Height})
        resolve(*down, stage.y);
    if (hint.Grid) {
        resolve(hint.Grid->CellWidth, stage.x);
        resolve(hint.Grid->CellHeight, stage.y);
    }
}

InventoryLayout InPixels(InventoryLayout layout, Vec2 stage)
{
    using namespace boost::describe;
    // Converts the described public members of type LayoutHint, so a new hint is covered once it
    // is described.
    boost::mp11::mp_for_each<describe_members<InventoryLayout, mod_public>>([&](auto member) {
        if constexpr (std::is_same_v<decltype(member.pointer), LayoutHint InventoryLayout::* const>)
            ToPixels(layout.*member.pointer, stage);
    });
    return layout;
}

Rect BoxOf(const LayoutHint& hint)
{
    return {hint.Left.Value, hint.Top.Value, hint.Width.Value, hint.Height.Value};
}

PackLayout::Grid GridOf(const LayoutHint& area, const LayoutHint& usual, std::string_view field)
{
    constexpr int most = 50; // columns, and rows
    const LayoutGrid grid = area.Grid.value_or(LayoutGrid());
    const Vec2 cell{grid.CellWidth.Value, grid.CellHeight.Value};
    // Written as a negation so that a NaN size is refused too.
    if (!(cell.x > 0 && cell.y > 0) || grid.Columns < 1 || grid.Rows < 1) {
        RefuseUnresolvable(field,
                           fmt::format("{} x {} cells of {} x {}", grid.Columns, grid.Rows, grid.CellWidth.ToText(),
                                       grid.CellHeight.ToText()),
                           "nothing could lie in it, so the usual grid is drawn");
        // The usual grid must have cells itself, or this call would repeat without end.
        return GridOf(usual, usual, field);
    }
    return {.Corner = {area.Left.Value, area.Top.Value},
            .Cell = cell,
            .Columns = std::min(grid.Columns, most),
            .Rows = std::min(grid.Rows, most)};
}

} // namespace

// Members are initialised in the order of their declaration: Authored has to come before the
// grids, and the grids before the values computed from them. MemberShiftX and ShopNameLineOffset
// aren't hints, so they are resolved here; a percentage in the latter is part of a shelf cell's
// height.
PackLayout::PackLayout(const InventoryLayout& authored, Vec2 stage)
    : Authored(InPixels(authored, stage)), Stage(stage),
      Goods(GridOf(Authored.GridArea, InventoryLayout().GridArea, "InventoryLayout.GridArea.Grid")),
      Shelf(GridOf(Authored.ShopGridArea, InventoryLayout().ShopGridArea, "InventoryLayout.ShopGridArea.Grid")),
      MemberShift(Resolve(authored.MemberShiftX, stage.x)),
      LootMiddle((Goods.Corner.y + Authored.LootBox.Height.Value) / 2), WornBox(BoxOf(Authored.PaperdollBox)),
      PackBox(BoxOf(Authored.GeneralItemsBox)), FullBox(BoxOf(Authored.FullItemsBox)),
      ShelfNameOffset(Resolve(authored.ShopNameLineOffset, Shelf.Cell.y))
{
}

} // namespace Quillmere
