#include "game/dialogue/IDialogManager.hpp"
#include "game/later/Later.hpp"
#include "game/later/PlainLocks.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/trade/PackServices.hpp"
#include "game/ui/menus/ICheatScreens.hpp"

namespace Quillmere {

void Later::ComposePartyScreens(Services& services)
{
    services
        .Single<PlainLocks>([](Services& s) {
            return std::make_shared<PlainLocks>(PlainLocks::Needs{s.Share<GameSession>(), s.Share<IDialogManager>(),
                                                                  s.Share<IMenuSoundService>(),
                                                                  s.Share<InventoryMenu>(), s.Share<PackServices>()});
        })
        .As<IInventoryMenu>();
    Idle<ICheatScreens>(services);
}

} // namespace Quillmere
