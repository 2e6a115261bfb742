/*
 * Lets one deal run at a time and redraws the pack after each attempt, refused or not.
 */
#include "game/ui/inventory/trade/DealErrand.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

DealTools DealErrand::ToolsOf(const PackView& pack)
{
    return {pack.Tools().Session, pack.Tools().Dialogs, EngineRandom().AsDice(), pack.Life()};
}

Task<> DealErrand::DealAsync(PackView& pack, std::function<Task<>()> deal)
{
    if (std::exchange(_isDealing, true)) {
        pack.Redraw(); // the dragged item goes back to its cell
        co_return;
    }
    co_await Finally(deal, [&] {
        // Cleared first, so a deal started from the redraw isn't turned away.
        _isDealing = false;
        pack.Redraw();
    });
}

} // namespace Quillmere
