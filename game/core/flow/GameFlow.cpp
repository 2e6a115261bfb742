/*
 * Carries out the large moves of the game: to the title, into a new or saved game, from chapter to
 * chapter and from zone to zone. The public calls go through `Run`, which admits one flow at a
 * time and decides after an error what can still be shown. Most flows first leave the current
 * screens and world, then change the session, and end by building the world and showing the travel
 * screen. `PumpWorldLoop` starts such flows by itself when the session holds a waiting request.
 */
#include "game/core/flow/GameFlow.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/GameTick.hpp"
#include "game/records/cutscenes/AttractLoop.hpp"
#include "game/rules/ZoneTransition.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

GameFlow::GameFlow(Needs needs) : _needs(std::move(needs)) {}

// The gate for all flows. A second flow is dropped, not queued, and gives false. Helpers that run
// inside a flow, such as `ShowTitleAsync` and `BeginChapter`, must not call this again, as they
// would be refused.
Task<bool> GameFlow::Run(const char* flow, std::function<Task<>()> body)
{
    if (_isBusy) {
        _logger.LogWarning("GameFlow busy; ignoring {Flow}.", flow);
        co_return false;
    }
    _isBusy = true;
    // True once there is no world to go back to. It starts true without a world, and
    // `LeaveCurrentAsync` sets it; after an error it decides whether the title must show.
    _hasLeft = !_needs.World->IsBuilt();
    std::exception_ptr error;
    try {
        co_await body();
    } catch (...) {
        // The busy flag stays set here, so no other flow can begin while the program shuts down.
        if (FrameLoop::Current().Quitting().IsCancelled())
            throw; // the program ends
        error = std::current_exception();
        _logger.LogError(error, "Error in flow {Flow}", flow);
    }
    // Handled outside the `catch` block, because C++ allows no `co_await` inside a handler.
    if (error) {
        try {
            if (_hasLeft)
                co_await ShowTitleAsync();
            // not awaited: the screen may stay dark until the flow's caller goes on
            Forget(SayThatItStops(_needs.Dialogs), _logger);
        } catch (...) {
            _logger.LogError(std::current_exception(), "Nothing else can be shown, either");
            // The title failed as well and no world is left, so the game ends with the first
            // error, the cause of the trouble. With a world still standing, play goes on.
            if (_hasLeft)
                _needs.GiveUp(error);
        }
    }
    _isBusy = false;
    co_return !error;
}

Task<> GameFlow::LeaveCurrentAsync()
{
    // Set before the first step, so that a failure halfway already counts as having left.
    _hasLeft = true;
    _needs.Triggers->LetGo();
    _needs.Towns->Abandon();
    co_await _needs.Navigator->Clear();
    _needs.Dialogs->ClearDialog();
    // The world goes last, after the triggers, towns and screens that may use it. The test lets
    // this run twice in a row, as it does when one chapter ends and the next begins.
    if (_needs.World->IsBuilt())
        _needs.World->Teardown();
}

Task<> GameFlow::ShowTitleAsync()
{
    co_await LeaveCurrentAsync();
    co_await _needs.Navigator->ResetTo(_needs.Title());
}

Task<> GameFlow::ShowMainMenu()
{
    co_await Run("ShowMainMenu", [this] { return ShowTitleAsync(); });
}

static bool Moves(ZoneTransitionKind kind)
{
    return kind == ZoneTransitionKind::Reposition || kind == ZoneTransitionKind::ChangeZone;
}

/// Before the world is built, so that nobody sees another land first.
void GameFlow::FollowTeleport()
{
    GameSession& game = *_needs.Session;
    PendingTeleport& teleport = game.Teleport;
    const auto destination = teleport.Place();
    // A destination that needs no move leaves the party where it is.
    if (destination && Moves(ZoneTransition::KindOf(*destination, game.Place.CurrentZone)))
        game.PlaceAt(*destination);
    // A teleport with a scene stays pending, and `PumpWorldLoop` takes it once the party is in the
    // world.
    if (!teleport.HasScene()) // a town is entered from the world
        teleport.Clear();
}

// The common last step of the flows that lead into the world. The session must hold its final
// place by now, since the world is built from it, and the travel screen comes after the build so
// that it has a world to show.
Task<> GameFlow::EnterWorldCoreAsync()
{
    FollowTeleport();
    co_await _needs.World->BuildAsync();
    _needs.Dialogs->ClearDialog();
    co_await _needs.Navigator->ResetTo(_needs.Travel());
}

Task<> GameFlow::Boot()
{
    co_await Run("Boot", [this]() -> Task<> {
        if (_needs.Preferences->Current().Introduction)
            co_await PlayIntroAsync();
        else
            _logger.LogInformation("Intro disabled in Preferences; going straight to the main menu.");
        co_await ShowTitleAsync();
    });
}

Task<> GameFlow::PlayIntroAsync()
{
    using enum AttractLoop::Stage;
    // Goes up with each showing of the introduction, so the credits after the first one get round
    // 1.
    int round = 0;
    const auto play = [&](AttractLoop::Stage stage) {
        if (stage == Credits)
            return _needs.Books->PlayCreditsAsync(round);
        if (stage == PauseBeforeRepeat)
            return PauseBeforeRepeatAsync();
        _logger.LogInformation("Playing INTRO cutscene (attract pass {Pass}).", ++round);
        return PlayOnce(_needs.Cutscenes->View(),
                        [this] { return _needs.Cutscenes->PlayCutsceneAsync("INTRO", true); });
    };
    // Each stage returns false when the player interrupts it. That ends the loop, and `Boot` goes
    // on to the title; otherwise the stages repeat without end.
    for (auto stage = IntroAnimation; co_await play(stage);)
        stage = AttractLoop::Next(stage);
}

Task<bool> GameFlow::PlayOnce(ScreenPtr view, std::function<Task<bool>()> play)
{
    if (view)
        co_await _needs.Navigator->Push(view);
    // Closes the view however the playing ends, and passes its result on.
    co_return co_await Finally([&] { return play(); },
                               [&]() -> Task<> {
                                   if (view)
                                       co_await _needs.Navigator->Close(*view);
                               });
}

Task<bool> GameFlow::PauseBeforeRepeatAsync()
{
    constexpr int ticks = 140;
    // Measured in real time, so a paused or slowed game clock doesn't stretch the wait.
    const double end = FrameLoop::Current().Now().realSeconds + GameTick::Seconds(ticks);
    bool isInterrupted = false;
    const auto interrupt = [&] { isInterrupted = true; };
    // Takes the input during the pause, when no screen of its own is open. The layer lasts as long
    // as this variable.
    const Connection layer = _needs.Layers->Push({.Id = "attract-pause",
                                                  .OnActivate = interrupt,
                                                  .OnCancel = interrupt,
                                                  .AnyIntentActivates = true,
                                                  .SkipActivates = true,
                                                  .EitherButtonSkips = true});
    co_await Until([&] { return isInterrupted || FrameLoop::Current().Now().realSeconds >= end; });
    co_return !isInterrupted;
}

Task<> GameFlow::StartNewGame(bool playChapterScenes)
{
    co_await Run("StartNewGame", [this, playChapterScenes]() -> Task<> {
        co_await LeaveCurrentAsync();
        // The old game has been left by now, so a failure here leads `Run` to the title.
        if (!_needs.Loader->LoadNewGame())
            throw Errors::InvalidData("New-game hydration failed; returning to main menu.");
        if (playChapterScenes) // now those who speak in them have names
            co_await _needs.Scenes->PlayAsync(1, ChapterScenesMode::StartOnly);
        co_await ShowMapAndChapterDialogAsync();
        co_await EnterWorldCoreAsync();
    });
}

Task<> GameFlow::GoToChapter(int chapter)
{
    co_await Run("GoToChapter", [this, chapter] { return BeginChapter(chapter); });
}

Task<> GameFlow::BeginChapter(int chapter)
{
    co_await LeaveCurrentAsync();
    // Cleared early, or `PumpWorldLoop` would find the same request in the new chapter and start
    // another change.
    _needs.Session->Progress.ChapterTransitionPending = 0;
    if (!_needs.Loader->ApplyChapterStart(chapter))
        throw Errors::InvalidData(fmt::format("Chapter {} data failed to apply; returning to main menu.", chapter));
    _needs.Upkeep->ForgetAnnouncements();
    co_await _needs.Scenes->PlayAsync(chapter, ChapterScenesMode::StartOnly);
    co_await ShowMapAndChapterDialogAsync();
    co_await EnterWorldCoreAsync();
}

// Plays the closing scenes, then begins the next chapter within the same flow, so no other flow
// can slip in between.
Task<> GameFlow::FinishChapter(int chapter)
{
    co_await Run("FinishChapter", [this, chapter]() -> Task<> {
        co_await LeaveCurrentAsync();
        _needs.Session->Progress.ChapterTransitionPending = 0;
        co_await _needs.Scenes->PlayAsync(chapter, ChapterScenesMode::EndOnly);
        if (ChapterTransition::EndsTheGame(chapter))
            co_await ShowTitleAsync();
        else
            co_await BeginChapter(ChapterTransition::NextChapter(chapter));
    });
}

Task<> GameFlow::ShowMapAndChapterDialogAsync()
{
    constexpr int beforeChapters = 293;
    const GameSession& game = *_needs.Session;
    // Unlike the summary among the chapter scenes, this map marks where the party is.
    _needs.Map->Marker = game.Place.MapMarker;
    // Not closed here: the map stays until `EnterWorldCoreAsync` resets the screens, and so covers
    // the building of the world.
    co_await _needs.Navigator->Push(_needs.Map);
    // Chapter 1 shows dialog 294, chapter 2 shows 295.
    const int dialog = game.Progress.Chapter + beforeChapters;
    _logger.LogInformation("Showing chapter description dialog DDX {DialogId}.", dialog);
    co_await _needs.Dialogs->ShowById(dialog);
}

Task<bool> GameFlow::LoadSave(std::string path)
{
    bool isLoaded = false;
    const bool wentWell = co_await Run("LoadSave", [&]() -> Task<> {
        // Loads before anything is left, so a file that can't be loaded doesn't disturb the
        // current screen.
        isLoaded = _needs.Loader->LoadFromFile(path);
        if (!isLoaded)
            co_return; // the game goes on where it was
        co_await LeaveCurrentAsync();
        co_await ShowMapAndChapterDialogAsync();
        co_await EnterWorldCoreAsync();
    });
    // Both are needed: a refused file throws nothing, so `Run` reports success, while `isLoaded`
    // stays true if a later step fails.
    co_return (wentWell && isLoaded);
}

Task<> GameFlow::EnterWorld()
{
    co_await Run("EnterWorld", [this]() -> Task<> {
        co_await LeaveCurrentAsync();
        // Without an active session there is no place to build, so a new game is loaded first.
        if (!_needs.Session->IsActive()) {
            _logger.LogInformation("EnterWorld with an un-hydrated session (debug direct-boot); loading new game "
                                   "first.");
            if (!_needs.Loader->LoadNewGame())
                throw Errors::InvalidData("Direct-boot new-game hydration failed; aborting EnterWorld.");
        }
        co_await EnterWorldCoreAsync();
    });
}

Task<ZoneTransitionKind> GameFlow::TransitionTo(Location destination, bool isSent)
{
    const GameSession& game = *_needs.Session;
    const ZoneTransitionKind kind = ZoneTransition::KindOf(destination, game.Place.CurrentZone);
    // Kinds that move nobody are returned at once, without occupying the flow.
    if (!Moves(kind))
        co_return kind;
    if (game.PartyIsDown()) // the game is over, and the title shows soon
        co_return ZoneTransitionKind::Failed;
    if (isSent) // it has left the road that it followed
        _needs.Session->Place.IsAutoTravelling = false;
    const bool wentWell = co_await Run("TransitionTo", [&]() -> Task<> {
        // Within the same zone the world stays built; only the party and its camera move.
        if (kind == ZoneTransitionKind::Reposition) {
            _needs.Session->PlaceAt(destination);
            if (PartyMovement* const party = _needs.World->Party())
                party->SyncToCamera();
        } else {
            // A copy, as `PlaceAt` overwrites the place that a failed transition has to return to.
            const SessionPlace here = game.Place;
            co_await LeaveCurrentAsync();
            _needs.Session->PlaceAt(destination);
            const Task<> way = EnterWorldCoreAsync();
            // Waits for the end without throwing, so that the status can be examined and the way
            // back awaited outside a handler.
            co_await way.Ended();
            if (!isSent && way.Status() == TaskStatus::Faulted) { // the game goes on where it was
                _needs.Session->Place = here;
                co_await EnterWorldCoreAsync();
                // Reached only when the old zone stands again: `Run` then reports the error but
                // shows no title. If the way back fails too, the flag stays true and the title
                // shows.
                _hasLeft = false;
            }
            // Throws the first error again even after a successful return, so that the result is
            // `Failed`.
            co_await way;
        }
    });
    co_return wentWell ? kind : ZoneTransitionKind::Failed;
}

// Starts at most one thing per call, in a fixed order: a pile on the ground, a scene, a teleport,
// a chapter's end. Flows are started without waiting, because this runs within a frame.
bool GameFlow::PumpWorldLoop()
{
    GameSession& game = *_needs.Session;
    if (_isBusy || !game.PartyIsFree() || _needs.GroundPile->TryBegin())
        return false;
    if (const auto scene = game.Teleport.TakeScene()) {
        Forget(VisitQueuedPlaceAsync(*scene), _logger);
        return false;
    }
    if (const auto place = game.Teleport.TakeLocation()) {
        // `true` marks the party as sent: if the destination fails, it is not put back.
        Forget(TransitionTo(*place, true), _logger);
        return false;
    }
    const int request = game.Progress.ChapterTransitionPending;
    if (request == 0)
        return true;
    if (ChapterTransition::Advances(request)) {
        if (ChapterTransition::EndsTheGame(game.Progress.Chapter))
            _logger.LogInformation("Chapter {Chapter} finished: that is the end of the game.", game.Progress.Chapter);
        Forget(FinishChapter(game.Progress.Chapter), _logger);
        return false;
    }
    // Cleared, or this request would block the party and fill the log in every frame.
    game.Progress.ChapterTransitionPending = 0;
    _logger.LogInformation("World loop exit request {Request} is not a chapter advance; cleared.", request);
    return false;
}

// Runs outside `Run`, so it doesn't set the busy flag. An error is logged and the party stays in
// the world, with no title shown.
Task<> GameFlow::VisitQueuedPlaceAsync(PendingTeleport::Scene scene)
{
    try {
        co_await _needs.Towns->RunAsync(scene.Number, scene.Letter);
    } catch (const Errors::Cancelled&) {
        throw; // the program ends
    } catch (...) {
        _logger.LogError(std::current_exception(), "Error running queued location GDS{Scene}/{Letter}", scene.Number,
                         scene.Letter);
    }
}

} // namespace Quillmere
