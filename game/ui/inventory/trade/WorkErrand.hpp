#pragma once

#include "game/ui/inventory/trade/DealErrand.hpp"

namespace Quillmere {

/// A mender or a temple works on things for money. A click on a thing hands it over.
class WorkErrand : public DealErrand {
public:
    using DealErrand::DealErrand;

    bool ClickItem(PackView& pack, const RuntimeItemPtr& item) override;
    bool CanSelect() const override { return false; }

protected:
    /// Does the work, with its sound at the end.
    virtual Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) = 0;
};

} // namespace Quillmere
