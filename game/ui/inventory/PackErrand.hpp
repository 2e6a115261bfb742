#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ContainerImage.hpp"
#include "game/ui/inventory/look/GoodsLook.hpp"

namespace Quillmere {

/// What the screen of packs was opened for. The errand says which goods show, what a click does, who may take a drop,
/// and what happens at the end. This class is for a plain look into a pack or a container.
///
/// The errand holds all state of one opening, for the screen may hide behind another one and come back.
class PackErrand : public OwnsFlows {
public:
    explicit PackErrand(RuntimeContainerPtr goods, std::optional<FightVisit> fight = {})
        : Shown(std::move(goods)), _fight(std::move(fight))
    {
    }
    explicit PackErrand(const ContainerVisit& visit);
    virtual ~PackErrand() = default;

    RuntimeContainerPtr Shown; // a pack, the container, or goods of the errand's own

    // The window beside the portraits
    RuntimeContainerPtr Container; // null: a drop goes onto the ground, a click leads to the key ring
    int Picture = ContainerImage::MemberInventoryIndex;

    // The enhanced look. Members are counted by place in the party
    bool IsEnhanced = false; // set by the screen
    int Beside = 0;          // whose pack stands beside the container
    /// Whether a pack stands beside the container.
    virtual bool ShowsBoth() const;
    /// The member who gets an item that is clicked twice; -1: the item is used.
    virtual int TakerOf(const PackView& pack, const RuntimeItem& item) const;

    /// Whether members can get what shows.
    virtual bool CanGive() const { return true; }
    virtual GoodsLook LookOf(const RuntimeContainer& shown) const;
    /// Whose portrait has the ring, by place in the party; -1 for nobody.
    virtual int ActiveMember(const PackView& pack) const;

    // Clicks and keys. False: the screen does what it usually does
    virtual bool ClickItem(PackView&, const RuntimeItemPtr&) { return false; } // selects the item
    virtual bool CanSelect() const { return true; }
    virtual bool ClickMember(PackView&, int) { return _fight.has_value(); }   // shows his pack, not in fights
    virtual bool ClickWindow(PackView&) { return false; }                     // shows the container's goods
    virtual bool ClickUse(PackView&) { return false; }                        // uses the selected item
    virtual bool ClickElsewhere(PackView&, Vec2) { return false; }            // ends the selection
    virtual bool TakesUse(PackView&, const RuntimeItemPtr&) { return false; } // lets the member use the item
    /// Places of the errand's own that keys can reach.
    virtual std::vector<NavWidget> MorePlaces(PackView&) { return {}; }

    /// Null outside fights.
    const FightVisit* Fight() const { return _fight ? &*_fight : nullptr; }

    /// Targets of the errand's own, which are asked before the usual ones.
    virtual std::vector<DropTargetPtr> Targets() { return {}; }
    /// Draws what only this errand has, after each redraw of the goods.
    virtual void Draw(PackView&) {}

    /// The player wants to leave: the screen stays until this has ended.
    virtual Task<> LeaveAsync(PackView&) { return {}; }
    /// The screen has gone, or goes on with another errand.
    virtual void End() {}

private:
    const std::optional<FightVisit> _fight;
};
using PackErrandPtr = std::shared_ptr<PackErrand>;

} // namespace Quillmere
