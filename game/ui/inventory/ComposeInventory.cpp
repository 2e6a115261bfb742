#include "game/ui/inventory/ComposeInventory.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/PackVisits.hpp"
#include "game/ui/inventory/trade/PackServices.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/play/GroundBagService.hpp"

namespace Quillmere {

void ComposeInventory(Services& services)
{
    services.OnBuilt([](Services& s) {
        for (const char* const sheet : {"pack.css", "enhanced-pack.css"})
            s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load(sheet));
    });
    AddScreen<InventoryMenu>(
        services, {.Name = "InventoryMenu", .CursorSet = "POINTERG"},
        [](InventoryMenu& menu, Services& s) { menu.Construct(s.Fill<PackTools>(), s.Share<ScreenNavigator>()); });
    services.Single<PackServices>();
    services
        .Single<PackVisits>([](Services& s) {
            return std::make_shared<PackVisits>(s.Fill<PackTools>(), s.Share<InventoryMenu>(), s.Share<PackServices>());
        })
        .As<IPackVisits>();
}

} // namespace Quillmere
