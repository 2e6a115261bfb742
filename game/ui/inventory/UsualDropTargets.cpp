/*
 * Supplies the drop targets that serve every errand: the portraits, the container's window and the
 * box of worn items. The view asks each in turn through Wants, then uses SignFor to show where a
 * drop would go or TakeAsync to carry it out. The targets keep no state, so all they know comes
 * from the view and the drop.
 */
#include "game/ui/inventory/UsualDropTargets.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/ui/inventory/ItemMoves.hpp"
#include "game/ui/inventory/ItemUse.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

namespace {

/// A member gets the item.
class Portraits final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override { return MemberAt(pack, drop) >= 0; }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        // Worked out first, because the drop is moved away below and its point is needed to find
        // the member.
        const int member = MemberAt(pack, drop), character = pack.CharacterOf(member);
        pack.Session().Story.SetDialogSecondaryActorId(character);
        if (!drop.From->IsPack())
            pack.Session().State.EventActor = character;
        co_await ItemMoves::MoveAsync(pack, std::move(drop), pack.PackOf(member), PackPlace::FirstMember + member);
    }

    DropSign SignFor(const PackView& pack, const ItemDrop& drop) const override
    {
        // Ask only after Wants has agreed: for -1 the sum would be 1, which is the place Exit.
        return {pack.Place(PackPlace::FirstMember + MemberAt(pack, drop)), DropSign::Ring};
    }

private:
    /// -1 also for whose it is already.
    static int MemberAt(const PackView& pack, const ItemDrop& drop)
    {
        // A point beside the portraits gives -1, for which PackOf gives null, so one test covers
        // both a miss and a member without a pack.
        const int member = pack.MemberAt(drop.At);
        const RuntimeContainerPtr goods = pack.PackOf(member);
        return goods && goods != drop.From ? member : -1;
    }
};

/// What a member has goes into the container, or onto the ground.
class Window final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        // Goods from a container are refused here, as they would go back to where they lie.
        return drop.From->IsPack() && pack.IsOver(PackPlace::Window, drop.At);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        drop.Picture.End();
        // An errand without a container means the ground.
        if (const RuntimeContainerPtr container = pack.Errand().Container)
            co_await ItemMoves::MoveAsync(pack, std::move(drop), container, PackPlace::Window);
        else
            co_await ItemMoves::PutDownAsync(pack, std::move(drop));
    }

    DropSign SignFor(const PackView& pack, const ItemDrop&) const override { return {pack.Place(PackPlace::Window)}; }
};

/// A member puts it on.
class WornBox final : public DropTarget {
public:
    bool Wants(const PackView& pack, const ItemDrop& drop) const override
    {
        // The box belongs to the shown pack, so an item from elsewhere must first be moved into
        // it. The test for null comes first because the box doesn't always show.
        return pack.WornBox() && drop.From == pack.Shown() && pack.RectOf(*pack.WornBox()).Contains(drop.At) &&
               ItemUse::CanWear(pack, drop.Item);
    }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        // Wearing is done at once; the co_return only makes this the task that the interface asks
        // for.
        ItemUse::Wear(pack, drop.Item);
        co_return;
    }

    DropSign SignFor(const PackView& pack, const ItemDrop&) const override { return {pack.WornBox()}; }
};

} // namespace

std::vector<DropTargetPtr> UsualDropTargets::All()
{
    return {std::make_shared<Portraits>(), std::make_shared<Window>(), std::make_shared<WornBox>()};
}

} // namespace Quillmere
