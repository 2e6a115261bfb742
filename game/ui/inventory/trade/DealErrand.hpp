#pragma once

#include "game/ui/inventory/PackErrand.hpp"
#include "game/ui/inventory/trade/Deal.hpp"

namespace Quillmere {

/// The pack was opened at a counter. One deal at a time: what the player asks meanwhile doesn't count.
class DealErrand : public PackErrand {
public:
    using PackErrand::PackErrand;

    bool ShowsBoth() const override { return false; }

protected:
    static DealTools ToolsOf(const PackView& pack);
    /// Then the goods are drawn anew, and nothing is selected.
    Task<> DealAsync(PackView& pack, std::function<Task<>()> deal);

private:
    bool _isDealing = false;
};

} // namespace Quillmere
