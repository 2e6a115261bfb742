#include "game/ui/travel/ComposeTravel.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/controls/ComposeFightMenus.hpp"
#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

static void ComposeTravelParts(Services& services)
{
    services.Single<BookmarkFlow>([](Services& s) {
        return std::make_shared<BookmarkFlow>(s.Share<GameSession>(), s.Share<IDialogManager>(),
                                              s.Share<SaveGameDirectoryService>(), s.Share<SaveGameService>());
    });
    services.Single<TravelPieces>();
}

static void ComposeMaps(Services& services)
{
    AddScreen<FullMapView>(services, {.Name = "FullMapView", .FadeSeconds = 0.5f});
    AddScreen<OverheadMapScreen>(
        services, {.Name = "OverheadMapScreen", .CursorSet = "POINTERG"},
        [](OverheadMapScreen& screen, Services& s) {
            screen.Construct(s.Fill<OverheadMapScreen::Needs>({.Road = {.Walk = {.IsSmooth = [] { return false; }}}}));
        })
        .As<OverheadMapScreen, IOverheadMapScreen>();
}

void ComposeTravel(Services& services)
{
    ComposeTravelParts(services);
    ComposeMaps(services);
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("travel.css")); });
    constexpr float belowTheFightsStones = -1; // the stones stay open while another screen shows
    AddScreen<InGameScreen>(
        services,
        {.Name = "InGameScreen", .CursorSet = "POINTERG", .Order = belowTheFightsStones, .Keys = OldScreen::Travel},
        [](InGameScreen& screen, Services& s) {
            screen.Construct(s.Fill<InGameScreen::Needs>({
                .Road = {.Walk = {.IsSmooth = [] { return GameOptions::IsOn(EnhancedFeature::ContinuousMovement); }}},
                .Texts = std::make_shared<FloatingTexts>(s.Share<WorldRuntime>(), s.Share<GameFontText>()),
                .Menu = [&s]() -> ScreenPtr { return s.Share<InGameMenu>(); },
                .FightDisplay = {.MakeHud = [&s](const Ui::ElementPtr& root,
                                                 bool isPhone) { return MakeCombatHud(s, root, isPhone); }},
            }));
        })
        .As<InGameScreen, ITravelScreen>();
}

} // namespace Quillmere
