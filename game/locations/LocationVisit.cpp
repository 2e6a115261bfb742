/*
 * Carries a visit from the first fade to the return to the world. RunAsync notes the land's song,
 * lets StayAsync go from room to room through EnterAsync, and has ReturnAsync restore the travel
 * screen and carry out a waiting teleport or chapter end. Abandon cuts this short: it cancels the
 * token the rooms share and takes the town down at once, and RunAsync then skips ReturnAsync. Code
 * after an await therefore checks for cancellation before it touches the screens again.
 */
#include "game/locations/LocationVisit.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/locations/GdsSceneLoader.hpp"
#include "game/locations/LocationPicture.hpp"
#include "game/locations/LocationRoom.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/locations/rules/GdsActionDispatch.hpp"
#include "game/locations/rules/LocationTiming.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

LocationVisit::LocationVisit(std::shared_ptr<const LocationTools> tools)
    : _tools(std::move(tools)), _picture(std::make_shared<LocationPicture>(_tools->Resources, _tools->Cutscenes))
{
}

Task<> LocationVisit::RunAsync(GdsSceneRules::Room where, std::function<void()> leaving)
{
    if (IsAbandoned())
        co_return;
    _songOfTheLand = co_await _tools->Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    _isUp = true;
    _tools->Dialogs->SetSceneSpeakerBackdrop([tools = std::weak_ptr(_tools), // weak: the tools hold the dialogues
                                              land = std::weak_ptr(_tools->Navigator->Current())] {
        const auto here = tools.lock();
        // No value means that the town isn't in view; an empty SlotPicture means that it is, but
        // the slot has nothing to give.
        std::optional<SlotPicture> room;
        const bool isInView = here && here->Navigator->Current() == land.lock(); // false while a shop covers it
        if (isInView)
            room = here->Cutscenes->TryGetSlotResources(PartySpeakerBackdrop::Slot).value_or(SlotPicture());
        return room;
    });
    const Task<bool> stay = StayAsync(where);
    co_await stay.Ended();
    if (IsAbandoned()) {
        co_await NextUpdate(2); // until a dialogue that was cut short has brought the town's song back
        if (_song)
            co_await FollowSongAsync(_tools->Music, *_song, _songOfTheLand);
        co_return;
    }
    // Runs even if the stay failed, so the player gets the world back; awaiting stay afterwards
    // passes the failure on. Result is read only after success.
    co_await ReturnAsync(stay.Status() == TaskStatus::Succeeded && stay.Result(), std::move(leaving));
    co_await stay;
}

Task<bool> LocationVisit::StayAsync(GdsSceneRules::Room where)
{
    for (bool isFirst = true; !GdsActionDispatch::TransitionLeavesTheLocation(where.Letter); isFirst = false) {
        if (!co_await EnterAsync(where, isFirst))
            co_return false;
        _room->Begin();
        where.Letter = co_await _room->WayOutAsync();
        // Replaces town and letter together. A room left with 0 because of such a teleport would
        // otherwise end the loop, but the party goes straight on to the new scene.
        if (const auto scene = _tools->Session->Teleport.TakeScene())
            where = {scene->Number, scene->Letter};
    }
    co_return true;
}

Task<bool> LocationVisit::EnterAsync(GdsSceneRules::Room where, bool isFirst)
{
    _logger.LogInformation("LocationScenePlayer: showing scene {Scene}/{Sub}.", where.Number, where.Letter);
    _scene = where.Number;
    _left.Token().ThrowIfCancelled(); // the way out of the room before may have taken time
    const auto scene = _tools->Scenes->Load(where);
    if (!scene) {
        _logger.LogError("LocationScenePlayer: scene {Scene}/{Sub} did not resolve.", where.Number, where.Letter);
        co_return false;
    }
    // A room without a song of its own keeps the one that is playing.
    if (scene->Song > 0)
        PlaySong(*(_song = scene->Song));

    _room = std::make_shared<LocationRoom>(_tools, _picture, scene, where, _left.Token());
    std::optional<Task<bool>> opening; // none when a cancelled visit hasn't begun to open the room
    const auto present = [&]() -> Task<> {
        _left.Token().ThrowIfCancelled();
        constexpr double longest = 3;
        const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
        // The flight map has to go first, or it would be the current screen and be hidden in place
        // of the travel screen.
        co_await CloseFlightsAsync();
        if (const ScreenPtr beneath = _tools->Navigator->Current())
            co_await beneath->HideAsync(false);
        // Kept rather than awaited, so that the darkness lasts three seconds at most. If opening
        // takes five, the last two pass in view, and the await at the end of EnterAsync still gets
        // the result.
        opening = _room->OpenAsync();
        co_await Until([&, end = now() + longest] { return opening->IsDone() || now() >= end; });
    };
    if (isFirst) {
        using LocationTiming::FadeSeconds;
        const DarknessPtr dark = co_await _tools->Fade->FadeOutAsync(FadeSeconds, FadeSeconds);
        co_await present();
        // With nothing to show, the dark isn't lifted on an empty room: StayAsync ends with false
        // and ReturnAsync brings the world back.
        const bool hasFailed = opening->IsDone() && !opening->Result();
        if (!hasFailed)
            co_await dark->LiftAsync();
    } else {
        co_await _tools->Fade->CutAsync(present);
    }
    if (co_await *opening)
        co_return true;
    _logger.LogError("LocationScenePlayer: {Resource} has no scripts for scene {SceneId} (entry {Entry}, idle {Idle}); "
                     "nothing to show.",
                     scene->AnimationResource, scene->Id, scene->EntryAnimationTag, scene->IdleAnimationTag);
    co_return false;
}

Task<> LocationVisit::CloseFlightsAsync()
{
    const bool areOpen = _tools->Navigator->Current() == _tools->Flights;
    return areOpen ? _tools->Navigator->CloseUnfaded(*_tools->Flights) : Task<>();
}

Task<> LocationVisit::ReturnAsync(bool hasLeft, std::function<void()> leaving)
{
    // An error in the caller's function is only logged, since the town must still be taken down.
    try {
        if (leaving)
            leaving();
    } catch (...) {
        _logger.LogError(std::current_exception(), "LocationScenePlayer: error finishing the visit to scene {Scene}.",
                         _scene);
    }
    PlaySong(_songOfTheLand);
    // Before the fade, so that no place can be clicked while the town goes dark.
    _tools->Screen->CloseRoom();
    const DarknessPtr dark = co_await _tools->Fade->FadeOutAsync();
    // The visit may have been abandoned during the fade. Abandon has then taken the town down, and
    // the caller shows something else.
    if (IsAbandoned())
        co_return;
    co_await CloseFlightsAsync();
    TakeDown();
    if (const ScreenPtr beneath = _tools->Navigator->Current())
        co_await beneath->ShowAsync(false);
    IGameFlow* const flow = _tools->Flow();
    if (hasLeft && !IsAbandoned() && flow && !flow->Busy()) { // a busy flow takes the teleport later
        const auto destination = _tools->Session->Teleport.TakeLocation();
        // The chapter ends only if there was no teleport to make or the teleport didn't fail.
        const bool goesOn =
            !destination || co_await flow->TransitionTo(*destination, true) != ZoneTransitionKind::Failed;
        if (goesOn && _tools->Session->Progress.ChapterTransitionPending != 0)
            co_await EndChapterAsync();
    }
    co_await dark->LiftAsync();
}

/// To be called while the screen is dark: the world disappears at once.
Task<> LocationVisit::EndChapterAsync()
{
    IGameFlow* const flow = _tools->Flow();
    // Remembered before the flow runs on: the wait below ends when the flow is idle or when a
    // different screen has fully replaced this one.
    const ScreenPtr world = _tools->Navigator->Current();
    _tools->Session->LetPartyGo(); // the gate or the house through which the party came may still hold it
    flow->PumpWorldLoop();
    co_await Until(
        [&] { return !flow->Busy() || (_tools->Navigator->Current() != world && !_tools->Navigator->IsChanging()); });
}

void LocationVisit::Abandon()
{
    // Cancelled first, so whatever TakeDown sets off already finds the visit abandoned.
    _left.Cancel();
    TakeDown();
}

void LocationVisit::PlaySong(int song)
{
    Forget(_tools->Music->PlayTrackAsync(song), _logger); // not awaited: the song fades in while the player looks about
}

void LocationVisit::TakeDown()
{
    // Both ReturnAsync and Abandon come here. The flag lets only the first call through, so a late
    // second one can't clear a dialogue or hide a screen that a newer visit is using.
    if (!std::exchange(_isUp, false))
        return;
    _tools->Dialogs->SetSceneSpeakerBackdrop({});
    _tools->Dialogs->ClearDialog();
    _picture->End();
    Forget(_tools->Screen->HideAsync(false), _logger);
}

} // namespace Quillmere
