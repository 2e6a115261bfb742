#include "game/ui/travel/ComposeTravel.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/combat/controls/ComposeFightMenus.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/TravelCommands.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/ICombatMenu.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IShootMenu.hpp"
#include "game/world/fights/WorldFight.hpp"
#include "game/world/play/IWorldViewport.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

namespace {

ClassicMovementDriver::Needs WalkOf(Services& s, std::function<bool()> isSmooth)
{
    return {
        .Panel = s.Share<Ui::Panel>(),
        .Keys = s.Share<IGameplayInput>(),
        .Pointer = s.Share<IPointer>(),
        .Touch = s.Share<TouchInputState>(),
        .IsSmooth = std::move(isSmooth),
    };
}

TravelDisplay::Needs DisplayOf(Services& s)
{
    return {
        .Layout = {.Session = s.Share<GameSession>(),
                   .Resources = s.Share<IResourceProviderService>(),
                   .Viewport = s.Share<IWorldViewport>(),
                   .Pieces = s.Share<ITravelPieces>(),
                   .Dialogs = s.Share<IDialogManager>()},
        .Fingers = {s.Share<TouchInputState>(), s.Share<IPointer>(), s.Share<IDialogManager>()},
        .World = s.Share<IWorldRuntime>(),
    };
}

void ComposeTravelParts(Services& services)
{
    services.Single<BookmarkFlow>([](Services& s) {
        return std::make_shared<BookmarkFlow>(s.Share<GameSession>(), s.Share<IDialogManager>(),
                                              s.Share<ISaveGameDirectoryService>(), s.Share<SaveGameService>());
    });
    services
        .Single<TravelPieces>([](Services& s) {
            return std::make_shared<TravelPieces>(TravelPieces::Needs{
                .Session = s.Share<GameSession>(),
                .Resources = s.Share<IResourceProviderService>(),
                .World = s.Share<IWorldRuntime>(),
                .Viewport = s.Share<IWorldViewport>(),
            });
        })
        .As<ITravelPieces>();
    services.Single<TravelCommands>([](Services& s) {
        return std::make_shared<TravelCommands>(TravelCommands::Needs{
            .Session = s.Share<GameSession>(),
            .World = s.Share<IWorldRuntime>(),
            .Keys = s.Share<IGameplayInput>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Encounters = s.Share<IEncounters>(),
            .Packs = s.Share<IInventoryMenu>(),
            .Sheets = s.Share<IPartyScreens>(),
            .Camp = s.Share<ICampMenu>(),
            .FullMap = s.Share<FullMapView>(),
            .Places = s.Share<ILocationScenePlayer>(),
            .Upkeep = s.Share<PartyUpkeepService>(),
            .Flow = [&s] { return s.Find<IGameFlow>(); },
        });
    });
}

void ComposeMaps(Services& services)
{
    AddScreen<FullMapView>(services, {.Name = "FullMapView", .FadeSeconds = 0.5f, .OnMarble = false},
                           [](FullMapView& map, Services& s) {
                               map.Construct({
                                   .Session = s.Share<GameSession>(),
                                   .Resources = s.Share<IResourceProviderService>(),
                                   .Dialogs = s.Share<IDialogManager>(),
                                   .Navigator = s.Share<IScreenNavigator>(),
                                   .Letters = s.Share<GameFontText>(),
                                   .Table = s.Share<IBookSpreadBackdrop>(),
                                   .Pointer = s.Share<IPointer>(),
                                   .Panel = s.Share<Ui::Panel>(),
                               });
                           });
    AddScreen<OverheadMapScreen>(services, {.Name = "OverheadMapScreen", .CursorSet = "POINTERG", .OnMarble = false},
                                 [](OverheadMapScreen& screen, Services& s) {
                                     screen.Construct({
                                         .View = {.Session = s.Share<GameSession>(),
                                                  .World = s.Share<WorldRuntime>(),
                                                  .Viewport = s.Share<IWorldViewport>(),
                                                  .Pieces = s.Share<ITravelPieces>(),
                                                  .Resources = s.Share<IResourceProviderService>()},
                                         .Commands = s.Share<TravelCommands>(),
                                         .Lighting = s.Share<WorldLightingService>(),
                                         .Fight = s.Share<IWorldFight>(),
                                         .Navigator = s.Share<IScreenNavigator>(),
                                         .Fade = s.Share<IScreenFade>(),
                                         .Dialogs = s.Share<IDialogManager>(),
                                         .Places = s.Share<ILocationScenePlayer>(),
                                         .Cheats = s.Share<ICheatScreens>(),
                                         .Walk = WalkOf(s, [] { return false; }),
                                         .Display = DisplayOf(s),
                                     });
                                 })
        .As<OverheadMapScreen, IOverheadMapScreen>();
}

} // namespace

void ComposeTravel(Services& services)
{
    ComposeTravelParts(services);
    ComposeMaps(services);
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("travel.css")); });
    AddScreen<InGameScreen>(
        services, {.Name = "InGameScreen", .CursorSet = "POINTERG", .OnMarble = false, .Keys = OldScreen::Travel},
        [](InGameScreen& screen, Services& s) {
            screen.Construct({
                .Session = s.Share<GameSession>(),
                .World = s.Share<WorldRuntime>(),
                .Pieces = s.Share<ITravelPieces>(),
                .Commands = s.Share<TravelCommands>(),
                .Lighting = s.Share<WorldLightingService>(),
                .Ambient = s.Share<IAmbientSoundDriver>(),
                .Sounds = s.Share<IMenuSoundService>(),
                .Clicks = s.Share<WorldInteractionController>(),
                .Fight = s.Share<IWorldFight>(),
                .Texts = std::make_shared<FloatingTexts>(s.Share<WorldRuntime>(), s.Share<GameFontText>()),
                .Bookmarks = s.Share<BookmarkFlow>(),
                .Navigator = s.Share<IScreenNavigator>(),
                .Dialogs = s.Share<IDialogManager>(),
                .Places = s.Share<ILocationScenePlayer>(),
                .Spells = s.Share<ISpellScreens>(),
                .Cheats = s.Share<ICheatScreens>(),
                .Map = s.Share<IOverheadMapScreen>(),
                .Menu = [&s]() -> ScreenPtr { return s.Share<InGameMenu>(); },
                .Flow = [&s] { return s.Find<IGameFlow>(); },
                .Walk = WalkOf(s, [] { return GameOptions::IsOn(EnhancedFeature::ContinuousMovement); }),
                .Look = {s.Share<Ui::Panel>(), s.Share<IPointer>(), s.Share<ICursorManager>()},
                .FightLook = {s.Share<IWorldFight>(), s.Share<WorldInteractionController>(),
                              s.Share<IResourceProviderService>(), s.Share<GameFontText>()},
                .FightDisplay = {.Fight = s.Share<WorldFight>(),
                                 .Stones = s.Share<ICombatMenu>(),
                                 .Quarrels = s.Share<IShootMenu>(),
                                 .Dialogs = s.Share<IDialogManager>(),
                                 .MakeHud = [&s](const Ui::ElementPtr& root,
                                                 bool isPhone) { return MakeCombatHud(s, root, isPhone); },
                                 .Pointer = {.Pointer = s.Share<IPointer>(),
                                             .Keys = s.Share<IGameplayInput>(),
                                             .Arena = s.Share<IArena>(),
                                             .Fight = s.Share<IWorldFight>(),
                                             .Viewport = s.Share<IWorldViewport>(),
                                             .Clicks = s.Share<WorldInteractionController>()}},
                .FightFingers = {.Fight = s.Share<IWorldFight>(),
                                 .World = s.Share<IWorldRuntime>(),
                                 .Viewport = s.Share<IWorldViewport>(),
                                 .Touch = s.Share<TouchInputState>()},
                .Display = DisplayOf(s),
            });
        })
        .As<InGameScreen, ITravelScreen>();
}

} // namespace Quillmere
