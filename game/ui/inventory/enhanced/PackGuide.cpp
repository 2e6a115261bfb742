/*
 * Keeps the hint line and the portrait marks in step with the pointer. Without a drag, pointer and
 * wheel events on the pack's stage lead to Name, which looks up the item there. A drag begins with
 * Carry, which marks the members and shades what can't take the item; CarryOver then follows the
 * pointer across the portraits, and Drop undoes it all. The enhanced layout must exist throughout,
 * as it is used without a test.
 */
#include "game/ui/inventory/enhanced/PackGuide.hpp"

#include "engine/ui/Inert.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/rules/items/InventoryUse.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/inventory/hand/ItemUse.hpp"

namespace Quillmere {

using Mark = EnhancedInventoryLayout::Mark;

PackGuide::PackGuide(PackView& pack) : _pack(pack)
{
    Ui::Element& stage = *pack.Stage();
    // The handlers refer to this object, so their ids are kept for the destructor to take them off
    // the stage.
    _listens = {
        stage.On<Ui::PointerMove>([this](Ui::PointerMove& event) {
            if (event.kind == Ui::PointerKind::Mouse)
                Name(event.position);
        }),
        stage.On<Ui::PointerLeave>([this](Ui::PointerLeave&) { _pack.Enhanced()->SetHint({}); }),
        stage.On<Ui::Wheel>([this](Ui::Wheel& event) {
            _pack.Stage()->After({}, [this, at = event.position] { Name(at); }); // the item there after scrolling
        }),
    };
}

// The guide can go in the middle of a drag, so Drop clears marks and shades here as well.
PackGuide::~PackGuide()
{
    for (const Ui::HandlerId id : _listens)
        _pack.Stage()->Off(id);
    Drop();
}

void PackGuide::Name(Vec2 panel)
{
    const ItemGrid::Cell* cell = nullptr;
    // During a drag, or while the pack is busy, no cell is looked up, and the empty name clears
    // the hint.
    if (!_isCarrying && !_pack.IsBusy()) {
        cell = _pack.Grid().CellAt(panel);
        if (!cell)
            cell = _pack.Peer().CellAt(panel);
    }
    std::string name;
    if (cell) {
        const ObjectInfo& kind = _pack.KindOf(*cell->Item);
        // Split gives the name in the lines of a cell; the hint has room for one line, so they are
        // joined with spaces.
        name = fmt::format("{}", fmt::join(ObjectNameLines::Split(kind.Name, kind.WordWrap), " "));
    }
    _pack.Enhanced()->SetHint(std::move(name));
}

void PackGuide::Shade(const Ui::ElementPtr& element, std::string_view shape)
{
    const auto shade = Ui::Box("enhanced-inv__shade", "enhanced-inv-shade");
    if (!shape.empty())
        shade->SetClass(shape);
    element->Add(shade);
    // Remembered so that Drop can remove it.
    _shades.push_back(shade);
}

void PackGuide::Carry(const RuntimeItemPtr& item)
{
    _isCarrying = true;
    // No portrait is under the pointer yet, so a first CarryOver(-1) has nothing to do.
    _over = -1;
    EnhancedInventoryLayout& layout = *_pack.Enhanced();
    layout.SetHint({});
    const bool isPack = _pack.Shown()->IsPack();
    // Goods from a container or shop have no holder. With -1 no member matches below, and all of
    // them become targets.
    _holder = isPack ? _pack.OwnerOf(_pack.Shown()) : -1;
    if (_pack.Errand().CanGive()) {
        for (int member = 0; _pack.CharacterOf(member) >= 0; member++)
            layout.MarkPortrait(member == _holder ? Mark::Holder : Mark::Target, member, true);
        if (_holder >= 0) {
            layout.SetLabel(_holder, UiTemplates::Format(UiTemplates::EnhancedInvHasIt));
            Shade(_pack.Place(PackPlace::FirstMember + _holder), "enhanced-inv__shade--round");
        }
    }
    // Both answers depend on the dragged item, not on the single cell: one holds for worn cells,
    // the other for the rest. Outside a pack both are false, so all cells but the item's own are
    // shaded.
    const bool canWear = isPack && ItemUse::CanWear(_pack, item),
               canUseOn = isPack && InventoryUse::CanUseOnAnotherItem(_pack.KindOf(*item).ObjectType);
    for (const ItemGrid::Cell& cell : _pack.Grid().Cells()) {
        if (cell.Item != item && !(cell.Box->HasClass("item-cell--worn") ? canWear : canUseOn))
            Shade(cell.Box);
    }
    if (!canWear) {
        for (const Ui::ElementPtr& place :
             _pack.Stage()->FindAll([](const Ui::Element& e) { return e.Name() == "paperdoll_placeholder"; }))
            Shade(place);
    }
}

void PackGuide::CarryOver(int member)
{
    // Repeated calls for the same portrait end here. The exchange is reached only during a drag,
    // so _over stays untouched otherwise.
    if (!_isCarrying || std::exchange(_over, member) == member)
        return;
    EnhancedInventoryLayout& layout = *_pack.Enhanced();
    const bool isShop = _pack.ShowsShelf();
    for (int i = 0; _pack.CharacterOf(i) >= 0; i++) {
        // The holder keeps the label that Carry gave him and gets no hover mark, even when the
        // item is over his own portrait.
        if (i == _holder)
            continue;
        const std::string name = _pack.Session().Party.NameOf(_pack.CharacterOf(i));
        std::string label;
        // Goods from a container that is neither shop nor pack get the hover mark but no label.
        if (i == member && (isShop || _pack.Shown()->IsPack()))
            label = UiTemplates::Format(isShop ? UiTemplates::EnhancedInvBuyFor : UiTemplates::EnhancedInvGiveTo,
                                        {{"name", name}});
        layout.MarkPortrait(Mark::Hover, i, i == member);
        layout.SetLabel(i, std::move(label));
    }
}

void PackGuide::Drop()
{
    // Makes a second call harmless, such as the one from the destructor after a finished drag.
    if (!std::exchange(_isCarrying, false))
        return;
    for (const Ui::ElementPtr& shade : std::exchange(_shades, {}))
        shade->Remove();
    EnhancedInventoryLayout& layout = *_pack.Enhanced();
    for (const Mark mark : {Mark::Holder, Mark::Target, Mark::Hover})
        layout.MarkOnly(mark, -1);
    // Goes over the layout's three portraits, not the members; an empty label suits a hidden
    // portrait too.
    for (int member = 0; member < 3; member++)
        layout.SetLabel(member, {});
}

} // namespace Quillmere
