#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

class PackView;

/// An item that the player drags or sends to a place of the inventory screen.
struct ItemDrop {
    RuntimeItemPtr Item;
    RuntimeContainerPtr From;
    Vec2 At;            // in pixels of 1600 x 1200, like FliesFrom
    Vec2 FliesFrom;     // where the item's picture was last
    Connection Picture; // keeps the item's picture under the pointer
};

/// Marks the place that would take the dragged item.
struct DropSign {
    enum Look { Ring, Border };

    Ui::ElementPtr On; // null for no mark
    Look Look = Border;

    bool operator==(const DropSign&) const = default;
};

/// A place where items can be dropped, such as a portrait. When several want an item, the first in the list gets it.
class DropTarget : public OwnsFlows {
public:
    virtual ~DropTarget() = default;

    /// Called at the drop, and with each move of the drag.
    virtual bool Wants(const PackView& pack, const ItemDrop& drop) const = 0;
    /// Carries out the drop, with all questions and messages.
    virtual Task<> TakeAsync(PackView& pack, ItemDrop drop) = 0;
    virtual DropSign SignFor(const PackView&, const ItemDrop&) const { return {}; }
};
using DropTargetPtr = std::shared_ptr<DropTarget>;

} // namespace Quillmere
