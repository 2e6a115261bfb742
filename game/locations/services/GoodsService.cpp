/*
 * Opens the inventory for a hotspot, either on a container's goods or as a repair service.
 * RunAsync picks the container by the action code and raises the screen. OpenAsync chooses the
 * fade and the screen, and its result tells RunAsync whether to log that nothing opened.
 */
#include "game/locations/services/GoodsService.hpp"

#include "game/locations/rules/GdsActionDispatch.hpp"
#include "game/locations/services/RaisedScreenFade.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/IPackVisits.hpp"

namespace Quillmere {

Task<> GoodsService::RunAsync(std::shared_ptr<ILocationPlace> place)
{
    const bool mends = place->ActionCode() == GdsActionDispatch::RepairActionCode;
    const auto goods = mends ? place->Prices() : place->Goods();
    bool hasOpened = false;
    if (goods)
        co_await place->RaiseAsync([&]() -> Task<> { hasOpened = co_await OpenAsync(goods, mends); }, true);
    if (hasOpened)
        co_return;
    // A repair that would not open ends here too, not just a missing container.
    const Logger logger = Logger::For<GoodsService>();
    if (GdsActionDispatch::KindOf(place->ActionCode()) == GdsActionDispatch::ActionKind::ShopScreen)
        logger.LogInformation("Location {Scene}: a shop hotspot with no stock to show.", place->Scene().Id);
    else
        logger.LogWarning("Location {Scene}: container hotspot with no container.", place->Scene().Id);
}

Task<bool> GoodsService::OpenAsync(std::shared_ptr<RuntimeContainer> goods, bool mends) const
{
    // Stays empty for a repair without the enhanced inventory, which leaves the navigator's fade
    // alone. Otherwise it must outlive the screen, so it belongs to the whole method and not to
    // the if.
    Connection fast;
    if (!mends || GameOptions::IsOn(EnhancedFeature::Inventory))
        fast = _needs.Navigator->FadeWith(std::make_shared<RaisedScreenFade>(_needs.Fade));
    if (mends)
        co_return co_await _needs.Packs->OpenServiceAsync(PackService::Repair, goods);
    co_await _needs.Packs->OpenContainerAsync({.Container = goods, .Kind = WorldEntityType::Container});
    co_return true;
}

} // namespace Quillmere
