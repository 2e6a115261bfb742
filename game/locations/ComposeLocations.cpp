#include "game/locations/ComposeLocations.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/MenuSoundService.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/locations/GdsSceneLoader.hpp"
#include "game/locations/LocationScenePlayer.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/locations/LocationServices.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/locations/rest/InnScreen.hpp"
#include "game/locations/rest/PartyRest.hpp"
#include "game/locations/riddles/PuzzleScreen.hpp"
#include "game/locations/riddles/PuzzleService.hpp"
#include "game/locations/services/AltarService.hpp"
#include "game/locations/services/FlightService.hpp"
#include "game/locations/services/GoodsService.hpp"
#include "game/locations/services/InnService.hpp"
#include "game/locations/services/StageService.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"

namespace Quillmere {

static void ComposeServices(Services& services)
{
    services.Single<GoodsService>([](Services& s) {
        return std::make_shared<GoodsService>(GoodsService::Needs{
            .Packs = s.Share<IInventoryMenu>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Fade = s.Share<IScreenFade>(),
        });
    });
    services.Single<AltarService>([](Services& s) {
        return std::make_shared<AltarService>(AltarService::Needs{
            .Session = s.Share<GameSession>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Party = s.Share<IPartyScreens>(),
            .Packs = s.Share<IInventoryMenu>(),
        });
    });
    services.Single<InnService>([](Services& s) {
        return std::make_shared<InnService>(InnService::Needs{
            .Session = s.Share<GameSession>(),
            .Rest = s.Share<PartyRest>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Fade = s.Share<IScreenFade>(),
            .Screen = s.Share<InnScreen>(),
        });
    });
    services.Single<StageService>([](Services& s) {
        return std::make_shared<StageService>(StageService::Needs{
            .Session = s.Share<GameSession>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Music = s.Share<IMidiPlaybackManager>(),
        });
    });
    services.Single<FlightService>([](Services& s) {
        return std::make_shared<FlightService>(FlightService::Needs{
            .Session = s.Share<GameSession>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Files = s.Share<IResourceCache>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Fade = s.Share<IScreenFade>(),
            .Screen = s.Share<TeleportScreen>(),
        });
    });
    services.Single<LocationServices>([](Services& s) {
        using enum GdsActionDispatch::ActionKind;
        const auto goods = s.Share<GoodsService>();
        return std::make_shared<LocationServices>(LocationServices{{
            {Container, goods},
            {ShopScreen, goods},
            {Inn, s.Share<InnService>()},
            {Barding, s.Share<StageService>()},
            {Teleport, s.Share<FlightService>()},
            {ShopServices, s.Share<AltarService>()},
        }});
    });
}

static void ComposeVisits(Services& services)
{
    services.Single<GdsSceneLoader>([](Services& s) {
        return std::make_shared<GdsSceneLoader>(s.Share<IResourceCache>(), s.Share<GameSession>());
    });
    AddScreen<LocationScreen>(
        services,
        {.Name = "LocationScreen", .CursorSet = "POINTERG", .FadeSeconds = 0, .Order = -1, .WithBackground = false},
        [](LocationScreen&, Services&) {});
    services
        .Single<LocationScenePlayer>([](Services& s) {
            return std::make_shared<LocationScenePlayer>(LocationTools{
                .Session = s.Share<GameSession>(),
                .Resources = s.Share<IResourceCache>(),
                .Scenes = s.Share<GdsSceneLoader>(),
                .Cutscenes = s.Share<ICutscenePresenter>(),
                .Dialogs = s.Share<IDialogManager>(),
                .Panels = s.Share<DialogPanelBuilder>(),
                .Music = s.Share<IMidiPlaybackManager>(),
                .Sounds = s.Share<MenuSoundService>(),
                .Navigator = s.Share<IScreenNavigator>(),
                .Fade = s.Share<IScreenFade>(),
                .Pages = s.Share<IPageCurl>(),
                .Layers = s.Share<IInputLayerStack>(),
                .Pointer = s.Share<IPointer>(),
                .Services = s.Share<LocationServices>(),
                .Screen = s.Share<LocationScreen>(),
                .Flow = [&s] { return s.Find<IGameFlow>(); },
            });
        })
        .As<ILocationScenePlayer>();
}

static void ComposeRiddles(Services& services)
{
    AddScreen<PuzzleScreen>(services, {"PuzzleScreen"}, [](PuzzleScreen& screen, Services& s) {
        screen.Construct({
            .Session = s.Share<GameSession>(),
            .Resources = s.Share<IResourceProviderService>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Sounds = s.Share<IMenuSoundService>(),
        });
    });
    services
        .Single<PuzzleService>([](Services& s) {
            return std::make_shared<PuzzleService>(PuzzleService::Needs{
                .Session = s.Share<GameSession>(),
                .Navigator = s.Share<IScreenNavigator>(),
                .Riddles = std::make_shared<DialogResourceLoader>(s.Share<IResourceProviderService>()),
                .Dialogs = s.Share<IDialogManager>(),
                .Music = s.Share<IMidiPlaybackManager>(),
                .Fade = s.Share<IScreenFade>(),
                .Screen = s.Share<PuzzleScreen>(),
            });
        })
        .As<IPuzzleService>();
}

static void ComposeRests(Services& services)
{
    services.Single<PartyRest>([](Services& s) {
        return std::make_shared<PartyRest>(PartyRest::Needs{
            .Session = s.Share<GameSession>(),
            .Upkeep = s.Share<PartyUpkeepService>(),
            .Dialogs = s.Share<IDialogManager>(),
        });
    });
    AddScreen<CampMenu>(services, {.Name = "CampMenu", .FadeSeconds = 0, .Order = 1, .WithBackground = false},
                        [](CampMenu& camp, Services& s) {
                            camp.Construct({
                                .Session = s.Share<GameSession>(),
                                .Rest = s.Share<PartyRest>(),
                                .Files = s.Share<IResourceCache>(),
                                .Dialogs = s.Share<IDialogManager>(),
                                .Navigator = s.Share<IScreenNavigator>(),
                                .Fade = s.Share<IScreenFade>(),
                                .Letters = s.Share<GameFontText>(),
                                .Art = s.Share<EnhancedArt>(),
                            });
                        })
        .As<CampMenu, ICampMenu>();
    AddPlainScreen<InnScreen>(
        services,
        [](InnScreen& screen, Services& s) {
            screen.Construct({
                .Session = s.Share<GameSession>(),
                .Files = s.Share<IResourceCache>(),
                .Letters = s.Share<GameFontText>(),
                .Navigator = s.Share<IScreenNavigator>(),
            });
        },
        0);
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("camp.css")); });
}

static void ComposeFlights(Services& services)
{
    AddScreen<TeleportScreen>(services, {.Name = "TeleportScreen", .FadeSeconds = 0},
                              [](TeleportScreen& screen, Services& s) {
                                  screen.Construct({
                                      .Session = s.Share<GameSession>(),
                                      .Files = s.Share<IResourceCache>(),
                                      .Dialogs = s.Share<IDialogManager>(),
                                      .Navigator = s.Share<IScreenNavigator>(),
                                      .Sounds = s.Share<IMenuSoundService>(),
                                      .Letters = s.Share<GameFontText>(),
                                  });
                              });
}

void ComposeLocations(Services& services)
{
    ComposeRests(services);
    ComposeFlights(services);
    ComposeRiddles(services);
    ComposeServices(services);
    ComposeVisits(services);
}

} // namespace Quillmere
