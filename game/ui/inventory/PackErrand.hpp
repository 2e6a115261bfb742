#pragma once

#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/hand/DropTarget.hpp"
#include "game/ui/inventory/look/ContainerImage.hpp"
#include "game/ui/inventory/look/GoodsLook.hpp"

namespace Quillmere {

/// What the player opened the inventory screen for, such as a shop, a lock or a fight. Subclasses change which goods
/// show, what clicks do and where items can be dropped. This class is for a plain look into a pack or a container.
///
/// An errand keeps all state of one opening, because the screen may hide behind another one and come back.
class PackErrand : public OwnsFlows {
public:
    explicit PackErrand(RuntimeContainerPtr goods, std::optional<FightVisit> fight = {})
        : Shown(std::move(goods)), _fight(std::move(fight))
    {
    }
    explicit PackErrand(const ContainerVisit& visit);
    virtual ~PackErrand() = default;

    RuntimeContainerPtr Shown; // the goods on the screen

    // The container whose picture stands beside the portraits. If it is null, items dropped on the picture are put on
    // the ground, and a click on it shows the door keys that the party shares
    RuntimeContainerPtr Container;
    int Picture = ContainerImage::MemberInventoryIndex;

    std::map<const RuntimeContainer*, float> Scrolled; // how far down the player has scrolled which goods

    bool IsEnhanced = false; // set by the screen
    int Beside = 0;          // the member whose pack shows beside the container, by place in the party
    virtual bool ShowsBoth() const;
    /// The member who gets an item by a double click, by place in the party. -1: the double click uses the item.
    virtual int TakerOf(const PackView& pack, const RuntimeItem& item) const;

    /// Whether the player can give the shown goods to members.
    virtual bool CanGive() const { return true; }
    virtual GoodsLook LookOf(const RuntimeContainer& shown) const;
    /// The member whose portrait is marked, by place in the party; -1 for none.
    virtual int ActiveMember(const PackView& pack) const;

    // Called for clicks and keys. If a function returns false, the screen does what is noted beside it
    virtual bool ClickItem(PackView&, const RuntimeItemPtr&) { return false; } // select the item
    virtual bool CanSelect() const { return true; }                            // describe items without selecting them
    virtual bool ClickMember(PackView&, int) { return _fight.has_value(); }    // show his pack
    virtual bool ClickWindow(PackView&) { return false; }                      // show the container's goods
    virtual bool ClickUse(PackView&) { return false; }                         // use the selected item
    virtual bool ClickElsewhere(PackView&, Vec2) { return false; }             // end the selection
    virtual bool TakesUse(PackView&, const RuntimeItemPtr&) { return false; }  // apply the item's usual effect
    /// Further places that the keyboard can reach, such as a lock.
    virtual std::vector<NavWidget> MorePlaces(PackView&) { return {}; }

    /// Null when no fight is on.
    const FightVisit* Fight() const { return _fight ? &*_fight : nullptr; }

    /// Drop targets that only this errand has. They come before UsualDropTargets.
    virtual std::vector<DropTargetPtr> Targets() { return {}; }
    /// Called after each redraw of the goods.
    virtual void Draw(PackView&) {}

    /// Called when the player wants to leave. The screen closes when this has ended.
    virtual Task<> LeaveAsync(PackView&) { return {}; }
    /// Called when the screen has closed, or goes on with another errand.
    virtual void End() {}

private:
    const std::optional<FightVisit> _fight;
};
using PackErrandPtr = std::shared_ptr<PackErrand>;

} // namespace Quillmere
