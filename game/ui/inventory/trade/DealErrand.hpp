#pragma once

#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

namespace Quillmere {

/// The base of shops, menders and temples on the inventory screen. Only one deal goes on at a time.
class DealErrand : public PackErrand {
public:
    using PackErrand::PackErrand;

    bool ShowsBoth() const override { return false; }

protected:
    static DealTools ToolsOf(const PackView& pack);
    /// Runs a deal, and redraws the goods at its end. Does nothing while another deal goes on.
    Task<> DealAsync(PackView& pack, std::function<Task<>()> deal);

private:
    bool _isDealing = false;
};

} // namespace Quillmere
