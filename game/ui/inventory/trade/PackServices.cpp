/*
 * Checks that a place can offer a paid service, builds the matching errand and runs the inventory
 * screen with it until it ends. When a check fails, the reason is logged and the caller gets false
 * without a screen.
 */
#include "game/ui/inventory/trade/PackServices.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/trade/BlessingErrand.hpp"
#include "game/ui/inventory/trade/MendingErrand.hpp"

namespace Quillmere {

Task<bool> PackServices::OpenAsync(PackService service, RuntimeContainerPtr place)
{
    const auto errand = ErrandFor(service, place);
    if (!errand)
        co_return false;
    co_await _needs.Packs->RunAsync(errand);
    co_return true;
}

std::shared_ptr<PackErrand> PackServices::ErrandFor(PackService service, const RuntimeContainerPtr& place) const
{
    const auto refuse = [&](std::string_view why) {
        // The place may be null here, and is then logged as zeros.
        Logger::For<PackServices>().LogWarning("Nothing is sold in place {X},{Y} of zone {Zone}: {Why}.",
                                               place ? place->X : 0, place ? place->Y : 0, place ? place->Zone : 0,
                                               why);
        return nullptr;
    };
    if (!place || !place->Shop)
        return refuse("it has no record of its prices");
    const auto packs = _needs.Session->Containers.ActivePartyPacks();
    if (packs.empty())
        return refuse("there is nobody to serve");
    // Every service other than a blessing is treated as mending. The errand gets the first active
    // pack, which the check above has made sure of.
    if (service == PackService::Blessing)
        return std::make_shared<BlessingErrand>(packs.front(), *place->Shop);
    return std::make_shared<MendingErrand>(_needs.Session, _needs.Upkeep, packs.front(), *place->Shop);
}

} // namespace Quillmere
