#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ContainerImage.hpp"
#include "game/ui/inventory/look/GoodsLook.hpp"

namespace Quillmere {

/// What the screen of packs was opened for: to look into a pack or a chest, to open a lock, to trade. It says which
/// goods show first and how they look, what a click does, who may take a drop, and what happens at the end.
///
/// All state of one opening lives in it, also the answer for whoever opened the screen. The screen may hide behind
/// another one and come back meanwhile. This one is for a plain look; others change what they do differently.
class PackErrand : public OwnsFlows {
public:
    explicit PackErrand(RuntimeContainerPtr goods, std::optional<FightVisit> fight = {})
        : Shown(std::move(goods)), _fight(std::move(fight))
    {
    }
    explicit PackErrand(const ContainerVisit& visit);
    virtual ~PackErrand() = default;

    RuntimeContainerPtr Shown; // a pack, what the window stands for, or goods of the errand's own

    // The window beside the portraits
    RuntimeContainerPtr Container; // what it stands for; null: the ground, and the key ring for whoever looks
    int Picture = ContainerImage::MemberInventoryIndex;

    // In the enhanced look
    bool IsEnhanced = false; // said by the screen
    int Beside = 0;          // whose pack stands beside the container, by place in the party
    /// Whether it does.
    virtual bool ShowsBoth() const;
    /// Who gets an item that is clicked twice; -1: nobody, it is used.
    virtual int TakerOf(const PackView& pack, const RuntimeItem& item) const;

    /// Whether members can get what shows.
    virtual bool CanGive() const { return true; }
    /// How goods are laid out that show now.
    virtual GoodsLook LookOf(const RuntimeContainer& shown) const;
    /// Whose portrait has the ring, by place in the party; -1 for nobody.
    virtual int ActiveMember(const PackView& pack) const;

    // What a click does, and a key. False: what it always does
    virtual bool ClickItem(PackView&, const RuntimeItemPtr&) { return false; } // it gets selected
    virtual bool CanSelect() const { return true; }
    /// The pack of that portrait shows; in a fight each has his own turn.
    virtual bool ClickMember(PackView&, int) { return _fight.has_value(); }
    virtual bool ClickWindow(PackView&) { return false; } // its goods show
    virtual bool ClickUse(PackView&) { return false; }    // the selected item is used
    /// Beside all goods and places: nothing is selected any more.
    virtual bool ClickElsewhere(PackView&, Vec2) { return false; }
    /// What keys can reach besides those.
    virtual std::vector<NavWidget> MorePlaces(PackView&) { return {}; }

    /// Null outside fights.
    const FightVisit* Fight() const { return _fight ? &*_fight : nullptr; }
    /// A member wants to use something that he may. False: he does.
    virtual bool TakesUse(PackView&, const RuntimeItemPtr&) { return false; }

    /// They are asked before the usual ones.
    virtual std::vector<DropTargetPtr> Targets() { return {}; }
    /// Adds to the stage what only it has, after each redraw of the goods.
    virtual void Draw(PackView&) {}

    /// The player wants to leave: the screen stays until this has ended.
    virtual Task<> LeaveAsync(PackView&) { return {}; }
    /// The screen has gone, whichever way.
    virtual void End() {}

private:
    const std::optional<FightVisit> _fight;
};
using PackErrandPtr = std::shared_ptr<PackErrand>;

} // namespace Quillmere
