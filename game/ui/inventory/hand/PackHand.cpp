/*
 * Turns the gestures on the inventory stage into work on the pack. A press remembers the item
 * under it; a drag then scrolls the shelf or lifts that item as a ghost, and the release drops it
 * or counts as a click. The pressed item, the scrolling flag and the pending drop carry the state
 * from one event to the next, and a new press clears all three. A busy pack ignores presses, and a
 * release that finds it busy calls the drag off.
 */
#include "game/ui/inventory/hand/PackHand.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"
#include "game/ui/inventory/hand/ItemPage.hpp"
#include "game/ui/inventory/hand/ItemUse.hpp"

namespace Quillmere {

PackHand::PackHand(PackView& pack, std::unique_ptr<PulsingSign> sign, std::shared_ptr<ItemPictures> pictures)
    : _pack(pack), _sign(std::move(sign)), _pictures(std::move(pictures)),
      _gesture(pack.Stage(), {.Drag = InventoryDragGesture::DragThreshold(pack.Layout().DragThreshold),
                              .LongPress = std::chrono::milliseconds(500)})
{
    if (_pack.Enhanced())
        _guide.emplace(_pack);
    _gesture.StartsDrag = InventoryDragGesture::StartsDragCanonical;
    _listens.push_back(_gesture.Pressed.Connect([this](Vec2 at, int clicks) { Press(at, clicks); }));
    _listens.push_back(_gesture.SecondaryPressed.Connect([this](Vec2 at) {
        const Vec2 panel = _pack.Stage()->ToPanel(at);
        if (_gesture.IsPressed())
            return; // the player drags an item
        const bool isPeer = _pack.IsOverPeer(at);
        const ItemGrid::Cell* const cell = (isPeer ? _pack.Peer() : _pack.Grid()).CellAt(panel);
        if (!cell || _pack.IsBusy())
            return;
        // The item gets a pointer of its own, so nothing reads the peer's cell after the pack has
        // turned to the peer.
        const RuntimeItemPtr item = cell->Item;
        if (isPeer)
            _pack.TurnToPeer();
        Forget(ItemPage::ShowAsync(_pack, item));
    }));
    _listens.push_back(_gesture.DragStarted.Connect([this](Vec2 at) { BeginDrag(at); }));
    _listens.push_back(_gesture.Dragged.Connect([this](Vec2 at) { Drag(at); }));
    _listens.push_back(_gesture.Released.Connect([this](Vec2 at, bool wasDrag) { Release(at, wasDrag); }));
    _listens.push_back(_gesture.Lost.Connect([this] {
        _pressed = nullptr;
        if (_drag) {
            LetGo();
            _drag.reset();
            _pack.Redraw(); // the item goes back to its cell
        }
    }));
    _wheel = pack.Stage()->On<Ui::Wheel>([this](Ui::Wheel& wheel) {
        constexpr float notch = 120;
        ShelfScroller* const scroller = _pack.Grid().Scroller();
        if (!scroller || !scroller->Contains(wheel.position))
            return;
        // Only the sign of dy counts: 3 and 300 both scroll by one notch of 120.
        scroller->Wheel(wheel.dy >= 0 ? notch : -notch);
        wheel.Stop();
    });
}

PackHand::~PackHand()
{
    // The handler captures this, so it must not stay on the stage after the hand is gone.
    _pack.Stage()->Off(_wheel);
}

void PackHand::Press(Vec2 at, int clicks)
{
    // Cleared before the busy check, so that a press on a busy pack leaves no old item for the
    // drag or release that follows.
    _pressed = nullptr;
    _drag.reset();
    _isScrolling = false;
    if (_pack.IsBusy())
        return;
    if (ShelfScroller* const scroller = _pack.Grid().Scroller())
        scroller->Stop();
    _pressedAt = at;
    _clicks = clicks;
    if (_pack.IsOverPeer(at))
        PressPeer(at);
    else if (const ItemGrid::Cell* const cell = _pack.Grid().CellAt(_pack.Stage()->ToPanel(at)))
        _pressed = cell->Item;
    else if (std::ranges::none_of(PackPlace::Clickable, [&](int place) { return _pack.IsOver(place, at); }) &&
             !_pack.Errand().ClickElsewhere(_pack, at))
        _pack.Deselect();
}

/// Makes the peer's goods active, so that the press can become a drag there.
void PackHand::PressPeer(Vec2 at)
{
    if (const ItemGrid::Cell* const cell = _pack.Peer().CellAt(_pack.Stage()->ToPanel(at)))
        _pressed = cell->Item;
    // TakeUp looks only in Grid(), so the pack has to turn before the press can become a drag.
    _pack.TurnToPeer();
}

/// A shop's shelf scrolls wherever a drag begins, until it reaches a member. Other goods scroll only when it begins
/// between the items.
bool PackHand::BeginScroll(Vec2 at)
{
    ShelfScroller* const scroller = _pack.Grid().Scroller();
    // Both values start from the press and not from the current point. The drag must be steeper
    // than it is wide: 30 across and 40 down scrolls, while 40 and 40 does not.
    const Vec2 from = _pack.Stage()->ToPanel(_pressedAt), way = at - _pressedAt;
    if (!scroller || (_pressed && !_pack.ShowsShelf()) || _pack.IsBusy() || !scroller->Contains(from) ||
        std::abs(way.y) <= std::abs(way.x))
        return false;
    scroller->BeginDrag(from.y);
    return true;
}

void PackHand::BeginDrag(Vec2 at)
{
    // Scrolling has the first claim; the item is taken up only when BeginScroll refuses.
    _isScrolling = BeginScroll(at);
    if (_pressed && !_isScrolling)
        TakeUp(_pressed, at);
}

void PackHand::TakeUp(const RuntimeItemPtr& item, Vec2 at)
{
    const ItemGrid::Cell* const cell = _pack.Grid().CellOf(item);
    // Without a cell _drag stays empty, so the rest of the gesture moves nothing, and Release
    // finds neither a drop nor a click.
    if (!cell)
        return;
    if (!_pack.ShowsShelf()) // it keeps showing the dragged item
        cell->Box->Style().Visibility(Ui::Visibility::Hidden);
    _ghost = Ui::Box("item-in-the-air", "loot_ghost");
    _pack.Stage()->Add(_ghost);
    _pictures->Show(*_ghost, ItemIconResolver::ResolveBmxSubResource(_pack.KindOf(*item), item->ItemFlags));
    _pack.SetHandling(true);
    if (_guide)
        _guide->Carry(item);
    // The closure holds the ghost and the sign themselves and not this, because the drop may
    // outlive the hand.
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
    if (ShelfScroller* const scroller = _isScrolling ? _pack.Grid().Scroller() : nullptr) {
        const bool isForSomebody = _pressed && _pack.MemberAt(at) >= 0;
        // Over a member the shelf is dragged back to the point of the press, which undoes the
        // scrolling so far. From then on the gesture carries the item and does not return to
        // scrolling.
        scroller->DragTo(_pack.Stage()->ToPanel(isForSomebody ? _pressedAt : at).y);
        if (isForSomebody) { // the shelf is left as it was
            _isScrolling = false;
            TakeUp(_pressed, at);
        }
    }
    // This also runs right after the TakeUp above, so the new ghost gets its place in the same
    // event.
    if (!_drag)
        return;
    _drag->At = _drag->FliesFrom = at;
    _ghost->Style().Left(Ui::Px(at.x)).Top(Ui::Px(at.y));
    const DropSign sign = _pack.SignFor(*_drag);
    if (_guide)
        _guide->CarryOver(_pack.TakerAt(at));
    // With a guide an empty sign replaces the ring, which also removes a border shown before.
    // Other looks are shown with or without a guide.
    _sign->Show(_guide && sign.Look == DropSign::Ring ? DropSign() : sign);
}

// Undoes what TakeUp set on the pack and the guide. The caller still has to empty _drag.
void PackHand::LetGo()
{
    _pack.SetHandling(false);
    if (_guide)
        _guide->Drop();
}

void PackHand::Release(Vec2 at, bool wasDrag)
{
    const RuntimeItemPtr pressed = std::exchange(_pressed, nullptr);
    if (std::exchange(_isScrolling, false)) {
        if (ShelfScroller* const scroller = _pack.Grid().Scroller())
            scroller->EndDrag();
        return;
    }
    // Comes before the busy check, so that handling ends whether the item is dropped or goes back.
    if (_drag)
        LetGo();
    if (_pack.IsBusy()) { // a key may have opened something during the drag
        if (std::exchange(_drag, std::nullopt))
            _pack.Redraw();
    } else if (_drag) {
        ItemDrop drop = std::move(*_drag);
        // An optional stays full after its value is moved out, so it needs the reset. Done before
        // Drop, it leaves no drag behind while the pack works.
        _drag.reset();
        drop.At = drop.FliesFrom = at;
        _pack.Drop(std::move(drop));
    } else if (pressed && !wasDrag) {
        Click(pressed, _clicks);
    }
}

// The first click selects and a quick second one acts. On a double click the first release comes
// with clicks = 1 and selects the item; the second comes with 2, finds it selected and goes on to
// send or use it.
void PackHand::Click(const RuntimeItemPtr& item, int clicks)
{
    if (_pack.Errand().ClickItem(_pack, item))
        return;
    if (item != _pack.Selected()) {
        if (_gesture.LastPressWasTouch()) // a drag would take the item up, so a tap scrolls
            _pack.Grid().Reveal(item);
        return _pack.Select(item);
    }
    if (clicks < 2 || (_guide && _gesture.LastPressWasTouch()))
        return; // two quick taps may be meant for two items
    // -1 means that nobody takes it, and 0 is a valid member. A taker of 2 gives the place
    // FirstMember + 2; without one the item is used, provided a pack is shown.
    const int taker = _guide ? _pack.Errand().TakerOf(_pack, *item) : -1;
    if (taker >= 0)
        _pack.Send(item, PackPlace::FirstMember + taker);
    else if (_pack.Shown()->IsPack())
        ItemUse::UseSelected(_pack);
}

void PackHand::Activate(const RuntimeItemPtr& item)
{
    const ItemGrid::Cell* const cell = _pack.Grid().CellOf(item);
    // No press precedes an activation, so the gesture counts it at the cell's centre, and a
    // repeated one can pass for a double click.
    if (cell)
        Click(item, _gesture.CountActivation(_pack.RectOf(*cell->Box).Centre()));
}

} // namespace Quillmere
