/*
 * Tells the service container how to build the menus, the objects that lead from screen to screen
 * and those that start the game. Each factory names the few dependencies that need a choice or a
 * delay, and `Fill` supplies the rest from the container. Screens are passed on as functions that
 * look them up when called, so menus and flow can refer to one another without a fixed order of
 * creation.
 */
#include "game/core/Composition.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/System.hpp"
#include "engine/services/Services.hpp"
#include "game/content/setup/MetaMenu.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/UpdateCheck.hpp"
#include "game/core/flow/GameFlow.hpp"
#include "game/core/flow/QuitQuestion.hpp"
#include "game/core/start/StartFault.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/core/start/StartStates.hpp"
#include "game/dialogue/DialogsApart.hpp"
#include "game/options/WebAddresses.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/menus/VersionBannerView.hpp"
#include "game/ui/menus/settings/EnhancedSettingsScreen.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

namespace {

// Looks the screen up when the returned function is called, not when it is made. The function
// holds a reference to the container, so it must not be called after the container is gone.
template <class T>
std::function<ScreenPtr()> ScreenOf(Services& services)
{
    return [&services]() -> ScreenPtr { return services.Share<T>(); };
}

// Makes a new handler on each call, so the title menu and the in-game menu don't share one. The
// mode is what sets the two apart; the menus they open are the same.
std::shared_ptr<MenuActionHandler> ActionsOf(Services& s, MenuActionHandler::Mode mode)
{
    return std::make_shared<MenuActionHandler>(mode, s.Fill<MenuActionHandler::Needs>({
                                                         .PreferencesMenu = ScreenOf<PreferencesMenu>(s),
                                                         .LoadMenu = ScreenOf<LoadGameMenu>(s),
                                                         .SaveMenu = ScreenOf<SaveGameMenu>(s),
                                                         .AskToQuit = [&s] { return s.Get<QuitQuestion>().AskAsync(); },
                                                     }));
}

void ComposeMenus(Services& services)
{
    AddScreen<MainMenu>(services, {"MainMenu"}, [](MainMenu& menu, Services& s) {
        menu.Construct(s.Fill<MainMenu::Needs>({.Actions = ActionsOf(s, MenuActionHandler::Mode::Title)}));
    });
    AddScreen<InGameMenu>(services, {"InGameMenu"}, [](InGameMenu& menu, Services& s) {
        menu.Construct(s.Fill<InGameMenu::Needs>({.Actions = ActionsOf(s, MenuActionHandler::Mode::InGame)}));
    });
    AddScreen<PreferencesMenu>(services, {"PreferencesMenu"}, [](PreferencesMenu& menu, Services& s) {
        // Read when the menu is set up, as the folders come from the container.
        const ProgramInfo program = ProgramInfo::Of(s.Get<Folders>());
        // `IsBookFont` is a function, so the menu sees the current font whenever it asks, and its
        // captured pointer keeps the fonts alive. `BuildInfo` is plain text, formatted once.
        menu.Construct(s.Fill<PreferencesMenu::Needs>({
            .Book = ScreenOf<EnhancedSettingsScreen>(s),
            .IsBookFont = [fonts = s.Share<GameFonts>()] { return fonts->IsBookFont(); },
            .BuildInfo = UiTemplates::Format(UiTemplates::BuildInfoKey,
                                             {{"version", program.version}, {"log", program.logFile.string()}}),
        }));
    });
    AddScreen<LoadGameMenu>(services, {"LoadGameMenu"});
    AddScreen<SaveGameMenu>(services, {"SaveGameMenu"});
}

void ComposeFlow(Services& services)
{
    services.Single<ChapterScenesPlayer>();
    services.Single<GroundPileFlow>();
    // One object serves under both its own type and the interface. `GiveUp` is its last resort: it
    // stores the error in `GameExit`, which ends the frame loop, and `Game::Run` then throws that
    // error to its caller.
    services
        .Single<GameFlow>([](Services& s) {
            return std::make_shared<GameFlow>(s.Fill<GameFlow::Needs>({
                .Title = ScreenOf<MainMenu>(s),
                .Travel = ScreenOf<InGameScreen>(s),
                .GiveUp = [&s](std::exception_ptr error) { s.Get<GameExit>().Fail(StartFault::OfCopy(error)); },
            }));
        })
        .As<IGameFlow>();
    // The dialogs are fetched through a function, when the question needs them and not when it is
    // created.
    services.Single<QuitQuestion>([](Services& s) {
        return std::make_shared<QuitQuestion>(
            s.Fill<QuitQuestion::Needs>({.Dialogs = [&s] { return DialogsApart(s); }}));
    });
    services
        .Single<UpdateCheck>([](Services& s) {
            // A development build passes no version, and `UpdateCheck` then asks no server. The
            // same happens when the program's version can't be parsed.
            const ProgramInfo program = ProgramInfo::Of(s.Get<Folders>());
            return std::make_shared<UpdateCheck>(WebAddresses::LatestVersion(),
                                                 program.development ? std::nullopt
                                                                     : SemVersion::TryParse(program.version));
        })
        .As<IUpdateCheck>();
    services.Single<MetaMenu>([](Services& s) {
        return std::make_shared<MetaMenu>(s.Fill<MetaMenu::Needs>({.Program = ProgramInfo::Of(s.Get<Folders>())}));
    });
    // `Begin` hands the container to whichever start state the sequence has reached, so the
    // sequence itself needn't know what a state uses.
    services.Single<StartSequence>([](Services& s) {
        return std::make_shared<StartSequence>(s.Fill<StartSequence::Needs>({
            .Begin = [&s](const StartState& state) { return state.Run(s); },
            .Mods = s.Get<Folders>().data / "mods",
            .Program = ProgramInfo::Of(s.Get<Folders>()),
        }));
    });
}

} // namespace

void ComposeGame(Services& services)
{
    ComposeMenus(services);
    ComposeFlow(services);
}

} // namespace Quillmere
