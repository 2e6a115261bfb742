/*
 * Turns presses, drags and the wheel over the goods into selecting, using, scrolling and dropping.
 * Press notes the item under the pointer, BeginDrag either scrolls the shelf or lifts that item,
 * and Release ends the scroll, hands the drop to the pack or counts as a click. Positions arrive
 * in stage coordinates and go through ToPanel before the grid or its scroller sees them. The hand
 * keeps a reference to its PackView, which must outlive it.
 */
#include "game/ui/inventory/PackHand.hpp"

#include "game/assets/SpriteDisplay.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/ui/inventory/InventoryGestures.hpp"
#include "game/ui/inventory/ItemPage.hpp"
#include "game/ui/inventory/ItemUse.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

PackHand::PackHand(PackView& pack, std::unique_ptr<PulsingSign> sign, std::shared_ptr<ItemPictures> pictures)
    : _pack(pack), _sign(std::move(sign)), _pictures(std::move(pictures)),
      _gesture(pack.Stage(), {.Drag = pack.Layout().DragThreshold, .LongPress = std::chrono::milliseconds(500)})
{
    _gesture.StartsDrag = InventoryDragGesture::StartsDragCanonical;
    _listens.push_back(_gesture.Pressed.Connect([this](Vec2 at, int clicks) { Press(at, clicks); }));
    _listens.push_back(_gesture.SecondaryPressed.Connect([this](Vec2 at) {
        const ItemGrid::Cell* const cell = _pack.Grid().CellAt(_pack.Stage()->ToPanel(at));
        if (cell && !_pack.IsBusy())
            Forget(ItemPage::ShowAsync(_pack, cell->Item));
    }));
    _listens.push_back(_gesture.DragStarted.Connect([this](Vec2 at) { BeginDrag(at); }));
    _listens.push_back(_gesture.Dragged.Connect([this](Vec2 at) { Drag(at); }));
    _listens.push_back(_gesture.Released.Connect([this](Vec2 at, bool wasDrag) { Release(at, wasDrag); }));
    _listens.push_back(_gesture.Lost.Connect([this] {
        // The gesture ended without a release, so nothing is dropped. The redraw also brings back
        // the cell that TakeUp may have hidden.
        _pressed = nullptr;
        if (_drag) {
            _drag.reset();
            _pack.Redraw(); // it lies where it was
        }
    }));
    _wheel = pack.Stage()->On<Ui::Wheel>([this](Ui::Wheel& wheel) {
        constexpr float notch = 120;
        ShelfScroller* const scroller = _pack.Grid().Scroller();
        if (!scroller || !scroller->Contains(wheel.position))
            return;
        // Only the direction of the wheel counts: a dy of 3 and one of 40 both scroll by 120.
        scroller->Wheel(wheel.dy >= 0 ? notch : -notch);
        wheel.Stop();
    });
}

PackHand::~PackHand()
{
    // The wheel handler holds a bare pointer to this hand, so it must leave the stage before the
    // hand is gone.
    _pack.Stage()->Off(_wheel);
}

void PackHand::Press(Vec2 at, int clicks)
{
    _pressed = nullptr;
    _drag.reset();
    _isScrolling = false;
    if (_pack.IsBusy())
        return;
    if (ShelfScroller* const scroller = _pack.Grid().Scroller())
        scroller->Stop();
    _pressedAt = at;
    _clicks = clicks;
    // A press on a clickable place keeps the selection, so whatever handles that place can still
    // read it. Anywhere else off the goods, the selection ends before the errand hears of the
    // press.
    if (const ItemGrid::Cell* const cell = _pack.Grid().CellAt(_pack.Stage()->ToPanel(at)))
        _pressed = cell->Item;
    else if (std::ranges::none_of(PackPlace::Clickable, [&](int place) { return _pack.IsOver(place, at); })) {
        _pack.Deselect();
        _pack.Errand().ClickElsewhere(_pack, at);
    }
}

/// Between the goods, or beside them: on them a finger means the thing.
bool PackHand::BeginScroll(Vec2 at)
{
    ShelfScroller* const scroller = _pack.Grid().Scroller();
    const Vec2 from = _pack.Stage()->ToPanel(_pressedAt), way = at - _pressedAt;
    // The way must be more vertical than horizontal: (4, -9) scrolls, while (9, 4) and (6, 6)
    // don't.
    if (!scroller || _pressed || _pack.IsBusy() || !scroller->Contains(from) || std::abs(way.y) <= std::abs(way.x))
        return false;
    scroller->BeginDrag(from.y);
    return true;
}

void PackHand::BeginDrag(Vec2 at)
{
    _isScrolling = BeginScroll(at);
    // BeginScroll refuses when an item is pressed, so one drag never both scrolls and lifts.
    if (_pressed)
        TakeUp(_pressed, at);
}

void PackHand::TakeUp(const RuntimeItemPtr& item, Vec2 at)
{
    // A redraw since the press may have taken the item off the grid; then no drag begins.
    const ItemGrid::Cell* const cell = _pack.Grid().CellOf(item);
    if (!cell)
        return;
    const bool isShelf = _pack.Errand().LookOf(*_pack.Shown()).Mode == InventoryLayoutMode::Shop;
    if (InventoryDragGesture::EmptiesTheOriginCell(isShelf))
        cell->Box->Style().Visibility(Ui::Visibility::Hidden);
    _ghost = std::make_shared<Ui::Element>("loot_ghost");
    _ghost->SetPicking(Ui::Picking::Ignore);
    _ghost->SetClass("item-in-the-air");
    _pack.Stage()->Add(_ghost);
    _pictures->Show(_ghost, ItemIconResolver::ResolveBmxSubResource(_pack.KindOf(*item), item->ItemFlags));
    // Picture holds its own references to the ghost and the sign, so it can clear both after the
    // drop has left this hand.
    _drag = ItemDrop{.Item = item,
                     .From = _pack.Shown(),
                     .At = at,
                     .FliesFrom = at,
                     .Picture = GiveBack([ghost = _ghost, sign = _sign] {
                         ghost->Remove();
                         sign->Show({});
                     })};
}

void PackHand::Drag(Vec2 at)
{
    if (_isScrolling)
        return _pack.Grid().Scroller() ? _pack.Grid().Scroller()->DragTo(_pack.Stage()->ToPanel(at).y) : void();
    if (!_drag)
        return;
    _drag->At = _drag->FliesFrom = at;
    _ghost->Style().Left(Ui::Px(at.x)).Top(Ui::Px(at.y));
    _sign->Show(_pack.SignFor(*_drag));
}

void PackHand::Release(Vec2 at, bool wasDrag)
{
    const RuntimeItemPtr pressed = std::exchange(_pressed, nullptr);
    if (std::exchange(_isScrolling, false)) {
        if (ShelfScroller* const scroller = _pack.Grid().Scroller())
            scroller->EndDrag();
        return;
    }
    if (_drag) {
        // Moving out of an optional doesn't empty it, so the reset is what ends the drag here. The
        // pack then owns the drop.
        ItemDrop drop = std::move(*_drag);
        _drag.reset();
        drop.At = drop.FliesFrom = at;
        _pack.Drop(std::move(drop));
    } else if (pressed && !wasDrag) {
        Click(pressed, _clicks);
    }
}

void PackHand::Click(const RuntimeItemPtr& item, int clicks)
{
    if (_pack.Errand().ClickItem(_pack, item))
        return;
    // In a double click, the first click selects the item and the second, with clicks at 2, uses
    // it. A slow second click on the selected item does nothing.
    if (item != _pack.Selected())
        _pack.Select(item);
    else if (clicks >= 2 && _pack.Shown()->IsPack())
        ItemUse::UseSelected(_pack);
}

void PackHand::Activate(const RuntimeItemPtr& item)
{
    const ItemGrid::Cell* const cell = _pack.Grid().CellOf(item);
    // Activations are counted at the cell's centre, so two in quick succession can act as a double
    // click.
    if (cell)
        Click(item, _gesture.CountActivation(_pack.RectOf(*cell->Box).Centre()));
}

} // namespace Quillmere
