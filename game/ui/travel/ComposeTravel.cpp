/*
 * Registers the travel screen, the two maps, the bookmark flow and the travel pieces with the
 * services. Each screen that needs parts gets them through Fill, and only the fields with a choice
 * to make are spelled out here: how the party walks, the texts, the menu and the fight's display.
 * The style sheet waits for OnBuilt, because it goes to the finished panel.
 */
#include "game/core/Composition.hpp"

#include "engine/input/Devices.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

static void ComposeTravelParts(Services& services)
{
    // The types after BookmarkFlow stand in the order of its constructor's parameters.
    services.Single<BookmarkFlow, GameSession, IDialogManager, SaveGameDirectoryService, SaveGameService, Devices>();
    services.Single<TravelPieces>();
}

static void ComposeMaps(Services& services)
{
    AddScreen<FullMapView>(services, {.Name = "FullMapView", .FadeSeconds = 0.5f, .NeedsButtons = false});
    AddScreen<OverheadMapScreen>(
        services, {.Name = "OverheadMapScreen", .CursorSet = "POINTERG"},
        [](OverheadMapScreen& screen, Services& s) {
            // On this map the party moves in steps, whatever the player's option for continuous
            // movement says.
            screen.Construct(s.Fill<OverheadMapScreen::Needs>({.Road = {.Walk = {.IsSmooth = [] { return false; }}}}));
        })
        .As<OverheadMapScreen, IOverheadMapScreen>();
}

void ComposeTravel(Services& services)
{
    ComposeTravelParts(services);
    ComposeMaps(services);
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("travel.css")); });
    constexpr float belowTheFightsStones = -1; // the fight's buttons stay open while another screen shows
    AddScreen<InGameScreen>(
        services,
        {.Name = "InGameScreen", .CursorSet = "POINTERG", .Order = belowTheFightsStones, .Keys = OldScreen::Travel},
        [](InGameScreen& screen, Services& s) {
            // IsSmooth reads the option at every call, so a change works at once, even in the
            // middle of a glide. The menu and the fight's display are fetched only when asked for.
            // Their lambdas keep a reference to the services, which must outlive the screen.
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
