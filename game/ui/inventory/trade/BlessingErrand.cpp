/*
 * Runs the paid blessing for a chosen item and plays a sound afterwards, but only when the deal
 * reports that it was made.
 */
#include "game/ui/inventory/trade/BlessingErrand.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/trade/ServiceDeals.hpp"

namespace Quillmere {

Task<> BlessingErrand::WorkAsync(PackView& pack, RuntimeItemPtr item)
{
    constexpr int blessed = 62;
    if (co_await ServiceDeals::BlessAsync(ToolsOf(pack), _temple, item, pack.Shown()))
        pack.Tools().Old.Sound->Cue(blessed);
}

} // namespace Quillmere
