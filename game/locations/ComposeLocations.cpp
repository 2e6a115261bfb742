/*
 * Registers in the service container what visits to towns, camps, inns, teleports and riddles
 * need. ComposeLocations is the entry point and calls one function for each area. Factories
 * written as lambdas receive the container and fetch what they depend on from it, while the camp's
 * style sheet waits until the container is built.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/core/session/GameSession.hpp"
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
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

static void ComposeServices(Services& services)
{
    services.Single<GoodsService>();
    services.Single<AltarService>();
    services.Single<InnService>();
    services.Single<StageService>();
    services.Single<FlightService>();
    // Maps kinds of hotspot action to the services that answer them. A new kind needs its service
    // registered above and a row in this table.
    services.Single<LocationServices>([](Services& s) {
        using enum GdsActionDispatch::ActionKind;
        // One shared instance serves both containers and shops, so whatever GoodsService keeps is
        // common to the two.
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
    services.Single<GdsSceneLoader, IResourceProviderService, GameSession>();
    AddScreen<LocationScreen>(services, {.Name = "LocationScreen",
                                         .CursorSet = "POINTERG",
                                         .FadeSeconds = 0,
                                         .Order = -1,
                                         .WithBackground = false,
                                         .NeedsButtons = false});
    // Registered under its interface too, so that callers can start a visit without knowing this
    // class.
    services.Single<LocationScenePlayer>().As<ILocationScenePlayer>();
}

static void ComposeRiddles(Services& services)
{
    AddScreen<PuzzleScreen>(services, {"PuzzleScreen"});
    services
        .Single<PuzzleService>([](Services& s) {
            // Only the loader of the riddles is made by hand here; whatever else Needs holds is
            // left to Fill.
            return std::make_shared<PuzzleService>(s.Fill<PuzzleService::Needs>({
                .Riddles = std::make_shared<DialogResourceLoader>(s.Share<IResourceProviderService>()),
            }));
        })
        .As<IPuzzleService>();
}

static void ComposeRests(Services& services)
{
    services.Single<PartyRest>();
    AddScreen<CampMenu>(services, {.Name = "CampMenu", .FadeSeconds = 0, .Order = 1, .WithBackground = false});
    AddPlainScreen<InnScreen>(services, Services::HandOver<InnScreen>, 0);
    // The panel is itself a service, so the sheet can be added only after every registration is
    // done and the container can hand the panel out.
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("camp.css")); });
}

static void ComposeFlights(Services& services)
{
    AddScreen<TeleportScreen>(services, {.Name = "TeleportScreen", .FadeSeconds = 0, .MustBeSeen = true});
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
