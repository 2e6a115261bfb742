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

/// An item that was let go over the screen of packs, or that a click sends to a place there. Points are canonical.
struct ItemDrop {
    RuntimeItemPtr Item;
    RuntimeContainerPtr From;
    Vec2 At;
    Vec2 FliesFrom;     // where the player saw it last
    Connection Picture; // under the pointer, as long as this lives
};

/// What pulses as long as a dragged item would be taken.
struct DropSign {
    enum Look { Ring, Border };

    Ui::ElementPtr On; // null: nothing shows
    Look Look = Border;

    bool operator==(const DropSign&) const = default;
};

/// Something that can take a drop, such as a portrait, the ground or a lock. Targets stand in a list; the first one
/// that wants a drop gets it.
class DropTarget : public OwnsFlows {
public:
    virtual ~DropTarget() = default;

    /// Asked with each move of a drag, too.
    virtual bool Wants(const PackView& pack, const ItemDrop& drop) const = 0;
    /// Does all that the drop is for, with its messages.
    virtual Task<> TakeAsync(PackView& pack, ItemDrop drop) = 0;
    virtual DropSign SignFor(const PackView&, const ItemDrop&) const { return {}; }
};
using DropTargetPtr = std::shared_ptr<DropTarget>;

} // namespace Quillmere
