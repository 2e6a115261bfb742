#include "game/ui/inventory/ComposeInventory.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/PackVisits.hpp"
#include "game/ui/inventory/trade/PackServices.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/pieces/ITravelPieces.hpp"
#include "game/world/play/IGroundBagSpawner.hpp"

namespace Quillmere {

static PackTools ToolsOf(Services& s)
{
    return {
        .Session = s.Share<GameSession>(),
        .Dialogs = s.Share<IDialogManager>(),
        .Music = s.Share<IMidiPlaybackManager>(),
        .Bags = s.Share<IGroundBagSpawner>(),
        .Layers = s.Share<IInputLayerStack>(),
        .Keys = s.Share<IGameplayInput>(),
        .Sheets = s.Share<IPartyScreens>(),
        .Towns = [&s]() -> ILocationScenePlayer& { return s.Get<ILocationScenePlayer>(); },
        .Spells = [&s]() -> ISpellScreens& { return s.Get<ISpellScreens>(); },
        .Books = [&s]() -> IBookScreens& { return s.Get<IBookScreens>(); },
        .Pieces = [&s] { return s.Share<ITravelPieces>(); },
        .Art = s.Share<EnhancedArt>(),
        .Old = TemplateTools::Of(s),
    };
}

void ComposeInventory(Services& services)
{
    services.OnBuilt([](Services& s) {
        for (const char* const sheet : {"pack.css", "enhanced-pack.css"})
            s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load(sheet));
    });
    AddScreen<InventoryMenu>(
        services, {.Name = "InventoryMenu", .CursorSet = "POINTERG"},
        [](InventoryMenu& menu, Services& s) { menu.Construct(ToolsOf(s), s.Share<IScreenNavigator>()); });
    services.Single<PackServices>([](Services& s) {
        return std::make_shared<PackServices>(
            PackServices::Needs{s.Share<GameSession>(), s.Share<PartyUpkeepService>(), s.Share<InventoryMenu>()});
    });
    services
        .Single<PackVisits>([](Services& s) {
            return std::make_shared<PackVisits>(ToolsOf(s), s.Share<InventoryMenu>(), s.Share<PackServices>());
        })
        .As<IInventoryMenu>();
}

} // namespace Quillmere
