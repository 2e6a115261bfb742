/*
 * Brings clicks and drops together, as a drop on the window is turned into a click on the item,
 * and that click starts the work inside DealAsync.
 */
#include "game/ui/inventory/trade/WorkErrand.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

namespace {

class Workbench final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        return drop.From->IsPack() && pack.IsOver(PackPlace::Window, drop.At);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        // The drag is finished and the pack redrawn first, because the click only starts the work
        // and doesn't wait for it.
        drop.Picture.End();
        pack.Redraw();
        pack.Errand().ClickItem(pack, drop.Item);
        return {};
    }

    DropSign SignFor(const PackView& pack, const ItemDrop&) const override { return {pack.Place(PackPlace::Window)}; }
};

} // namespace

bool WorkErrand::ClickItem(PackView& pack, const RuntimeItemPtr& item)
{
    if (!pack.Shown()->IsPack())
        return false;
    // The item is captured by value, since the work goes on after this method has returned.
    Forget(DealAsync(pack, [this, &pack, item] { return WorkAsync(pack, item); }));
    return true;
}

std::vector<DropTargetPtr> WorkErrand::Targets()
{
    return {std::make_shared<Workbench>()};
}

} // namespace Quillmere
