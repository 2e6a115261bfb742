#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

/// The pack was opened before somebody who works on things for money. A click on a thing brings it to them.
class WorkErrand : public DealErrand {
public:
    using DealErrand::DealErrand;

    bool ClickItem(PackView& pack, const RuntimeItemPtr& item) override;
    bool CanSelect() const override { return false; }

protected:
    /// With its sound, when it is done.
    virtual Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) = 0;
};

} // namespace Quillmere
