/*
 * Decides what happens to an item that the player lets go of in the inventory screen. Each target
 * judges a drop by the goods it came from and the point where it ended, carries it out in a
 * coroutine, and names the place to mark. The targets hold no state: TakeAsync and SignFor work
 * out the member or item anew from the drop, so they count on Wants having said yes to it. The
 * changes themselves are left to ItemMoves and ItemUse.
 */
#include "game/ui/inventory/hand/UsualDropTargets.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/InventoryUse.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/ItemMoves.hpp"
#include "game/ui/inventory/hand/ItemUse.hpp"

namespace Quillmere {

namespace {

/// Gives the item to the member on whose portrait or pack it is dropped.
class Portraits final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override { return MemberAt(pack, drop) >= 0; }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        const int member = MemberAt(pack, drop), character = pack.CharacterOf(member);
        pack.Session().Story.SetDialogSecondaryActorId(character);
        // Only goods that don't come out of a pack make the receiver the event's actor; a gift
        // between members leaves the actor as he was.
        if (!drop.From->IsPack())
            pack.Session().Marching.EventActor = character;
        if (const auto why = WhyNotInFight(pack, drop, member)) {
            drop.Picture.End();
            pack.Redraw();
            if (*why != 0)
                co_await pack.Tools().Dialogs->ShowById(*why, pack.Life());
            co_return;
        }
        // Reads drop.At, so it must come before the call that moves the drop away. TakerAt can
        // also name a member whose portrait isn't under the point; then the move gets Nowhere.
        const bool isOnPortrait = pack.MemberAt(drop.At) == member;
        co_await ItemMoves::MoveAsync(pack, std::move(drop), pack.PackOf(member),
                                      isOnPortrait ? PackPlace::FirstMember + member : PackPlace::Nowhere);
    }

    DropSign SignFor(const PackView& pack, const ItemDrop& drop) const override
    {
        return {pack.Place(PackPlace::FirstMember + MemberAt(pack, drop)), DropSign::Ring};
    }

private:
    /// The dialogue that says why the member can't get the item; 0: no dialogue says so. Unset when he can get it.
    static std::optional<int> WhyNotInFight(const PackView& pack, const ItemDrop& drop, int member)
    {
        constexpr int tooFar = 1800012, isWorn = 1800041;
        const FightVisit* const fight = pack.Errand().Fight();
        if (!fight)
            return {};
        const int giver = pack.CharacterOf(pack.OwnerOf(drop.From));
        // A distance of 1 passes, 2 is refused. With a negative giver the refusal is 0, so
        // TakeAsync redraws and shows no dialogue.
        if (fight->Distance && fight->Distance(giver, pack.CharacterOf(member)) >= 2)
            return giver < 0 ? 0 : tooFar;
        // Reached only when distance is no obstacle. One member may hand another what he wears;
        // only a negative giver's worn item is refused.
        if (giver < 0 && drop.Item->Has(ItemFlags::Equipped))
            return isWorn;
        return {};
    }

    /// The member who would get the item. -1 for none, and when he has it already.
    static int MemberAt(const PackView& pack, const ItemDrop& drop)
    {
        const int member = pack.TakerAt(drop.At);
        const RuntimeContainerPtr goods = pack.PackOf(member);
        // The pack it came from doesn't count, so a drop back on its owner is left to the targets
        // that are asked later.
        return goods && goods != drop.From ? member : -1;
    }
};

/// Puts a member's item into the container, or on the ground.
class Window final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        return drop.From->IsPack() && pack.IsOverContainer(drop.At);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        drop.Picture.End();
        const RuntimeContainerPtr container = pack.Errand().Container;
        // Asked before either way out, so that an item which must stay is neither moved nor put
        // down.
        if (const auto refusal =
                InventoryTransfer::LeavingRefusal(*drop.From, *drop.Item, RuleContexts::ForTransfer(pack.Session()))) {
            pack.Redraw();
            co_await ItemMoves::ExplainAsync(pack, *refusal);
        } else if (container)
            co_await ItemMoves::MoveAsync(pack, std::move(drop), container, PackPlace::Window);
        else
            co_await ItemMoves::PutDownAsync(pack, std::move(drop));
    }

    DropSign SignFor(const PackView& pack, const ItemDrop&) const override { return {pack.Place(PackPlace::Window)}; }
};

// Puts on an item that is dropped from the shown pack on the box for worn things.
class WornBox final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        return pack.WornBox() && drop.From == pack.Shown() && pack.RectOf(*pack.WornBox()).Contains(drop.At) &&
               ItemUse::CanWear(pack, drop.Item);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        drop.Picture.End();
        co_await ItemUse::WearAsync(pack, drop.Item);
    }

    DropSign SignFor(const PackView& pack, const ItemDrop&) const override { return {pack.WornBox()}; }
};

/// Uses one item on another, such as poison on a blade.
class OtherItem final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        const RuntimeItemPtr other = At(pack, drop);
        // The drop must come from the shown pack, and an item let go over its own cell isn't used
        // on itself.
        return other && other != drop.Item && drop.From == pack.Shown() && drop.From->IsPack() &&
               InventoryUse::CanUseOnAnotherItem(pack.KindOf(*drop.Item).ObjectType);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        drop.Picture.End();
        co_await ItemUse::UseOnAsync(pack, drop.Item, At(pack, drop));
    }

private:
    static RuntimeItemPtr At(const PackView& pack, const ItemDrop& drop)
    {
        const ItemGrid::Cell* const cell = pack.Grid().CellAt(pack.Stage()->ToPanel(drop.At));
        return cell ? cell->Item : nullptr;
    }
};

} // namespace

std::vector<DropTargetPtr> UsualDropTargets::All()
{
    // One point can suit several targets. An item that can be worn is put on when let go over the
    // worn box, even if another item's cell lies there, since WornBox is asked before OtherItem.
    return {std::make_shared<Portraits>(), std::make_shared<Window>(), std::make_shared<WornBox>(),
            std::make_shared<OtherItem>()};
}

} // namespace Quillmere
