#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

/// A mender or a temple works on items for money. The player clicks on an item to hand it over.
class WorkErrand : public DealErrand {
public:
    using DealErrand::DealErrand;

    bool ClickItem(PackView& pack, const RuntimeItemPtr& item) override;
    bool CanSelect() const override { return false; }

protected:
    /// Offers the work on an item and, if the player agrees, does it.
    virtual Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) = 0;
};

} // namespace Quillmere
