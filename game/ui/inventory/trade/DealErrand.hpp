#pragma once

#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

namespace Quillmere {

/// The screen was opened for trade or work. Nothing else is dealt with before a deal has ended.
class DealErrand : public PackErrand {
public:
    using PackErrand::PackErrand;

    bool ShowsBoth() const override { return false; }

protected:
    static DealTools ToolsOf(const PackView& pack);
    /// Draws the goods anew in the end.
    Task<> DealAsync(PackView& pack, std::function<Task<>()> deal);

private:
    bool _isDealing = false;
};

} // namespace Quillmere
