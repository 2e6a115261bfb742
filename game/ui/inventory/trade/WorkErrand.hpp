#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

/// The inventory screen at a mender or a temple that works on items for money. A click hands an item over,
/// and so does a drag onto the picture beside the portraits.
class WorkErrand : public DealErrand {
public:
    using DealErrand::DealErrand;

    bool ClickItem(PackView& pack, const RuntimeItemPtr& item) override;
    bool CanSelect() const override { return false; }
    std::vector<DropTargetPtr> Targets() override;

protected:
    /// Offers the work on an item and, if the player agrees, does it.
    virtual Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) = 0;
};

} // namespace Quillmere
