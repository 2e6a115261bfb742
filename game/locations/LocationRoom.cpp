/*
 * Plays one room of a town: shows its picture and hotspots, answers clicks with a dialogue, a
 * service or a way out, and gives the letter of the next room to whoever waits in WayOutAsync.
 * Clicks come in through the callbacks handed to the screen and pass through AloneAsync, which
 * runs one answer at a time and then leaves or describes the room again. The picture's late words
 * use the same gate. OpenAsync comes first and Begin after it, since _isBusy starts true and turns
 * answers away until Begin clears it. Setting _wayOut ends the room: AloneAsync starts nothing
 * after that.
 */
#include "game/locations/LocationRoom.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/LocationPicture.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/locations/LocationServices.hpp"
#include "game/locations/rules/GdsSceneInteraction.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

using namespace GdsActionDispatch;
using GdsSceneInteraction::HotspotActionIdBase;

// What a service sees of the room, bound to one hotspot. It shares ownership of the room, so the
// room lives as long as the service keeps its place. The code is stored apart from the hotspot
// because the answer to a dialogue may have changed it.
class LocationRoom::Place final : public ILocationPlace {
public:
    Place(std::shared_ptr<LocationRoom> room, HotspotPtr hotspot, int code)
        : _room(std::move(room)), _hotspot(std::move(hotspot)), _code(code)
    {
    }

    const GdsScene& Scene() const override { return *_room->_scene; }
    const GdsHotspot& Hotspot() const override { return *_hotspot; }
    int ActionCode() const override { return _code; }
    std::shared_ptr<RuntimeContainer> Goods() const override { return _room->_ledger.Goods(); }
    std::shared_ptr<RuntimeContainer> Prices() const override { return _room->_ledger.Prices(); }
    CancelToken Left() const override { return _room->_left; }
    Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws) override
    {
        return _room->RaiseAsync(std::move(screens), redraws);
    }
    Task<> RedrawAsync() override { return _room->DescribeAsync(); }
    void Cover() override { _room->Cover(); }
    void Leave(int letter) override { _room->Leave(letter); }

private:
    const std::shared_ptr<LocationRoom> _room;
    const HotspotPtr _hotspot;
    const int _code;
};

// Members are initialised in the order of their declaration, so _words can use _tools and take its
// copy of left before _left moves it away. _timesSent records how many teleports had been queued
// on arrival; IsSentAway compares with it, so only one queued later sends the party out of this
// room.
LocationRoom::LocationRoom(std::shared_ptr<const LocationTools> tools, std::shared_ptr<LocationPicture> picture,
                           std::shared_ptr<const GdsScene> scene, GdsSceneRules::Room where, CancelToken left)
    : _tools(std::move(tools)), _picture(std::move(picture)), _words(std::make_shared<RoomWords>(_tools, left)),
      _scene(std::move(scene)), _ledger(_tools->Session, where), _left(std::move(left)),
      _timesSent(_tools->Session->Teleport.TimesQueued())
{
}

// ---- Coming and going

Task<bool> LocationRoom::OpenAsync()
{
    Cover(); // the previous room's words
    MarkTempleVisited();
    _ledger.RestockFund();
    co_await ShowPlacesAsync();
    const bool isThere = co_await ShowPictureAsync(_scene->IdleAnimationTag);
    _left.ThrowIfCancelled();
    // A hotspot that acts on arrival starts in Begin. The room's own text would get in its way
    // here, and AloneAsync describes the room after that answer anyway, unless the party leaves.
    const bool hotspotSpeaksFirst = _tools->Scenes->ArrivalHotspot(*_scene).has_value();
    if (isThere && !hotspotSpeaksFirst)
        co_await _words->DescribeAsync(_scene->SceneDialogId);
    co_return isThere;
}

void LocationRoom::MarkTempleVisited() const
{
    // The bit 128 marks a temple and the seven bits below it hold its number. A word of 131 has
    // the bit set, and 131 & 127 gives 3 for VisitedFlagFor.
    constexpr int isTemple = 128;
    if ((_scene->EntryFlagWord & isTemple) != 0)
        _tools->Session->Story.SetGlobalFlag(TeleportMenu::VisitedFlagFor(_scene->EntryFlagWord & (isTemple - 1)),
                                             true);
}

Task<> LocationRoom::ShowPlacesAsync()
{
    const auto places = _tools->Scenes->VisibleHotspots(*_scene, _lots);
    // Compares the list shown so far with the new one while storing the new one. _places is empty
    // before the first call, which differs even from a list without hotspots, so the first call
    // gets through to the screen.
    if (std::exchange(_places, places) == places)
        co_return;
    const auto self = std::static_pointer_cast<LocationRoom>(shared_from_this());
    const auto leadsBack = [this](int place) {
        return GdsSceneInteraction::LeadsBack(_scene->Hotspots[place], *_scene);
    };
    // On touch a back button is added if none of the visible places leads back. The callbacks
    // share ownership of the room, so it stays alive while the screen keeps them.
    co_await _tools->Screen->ShowRoomAsync(
        _scene, places, _tools->Pointer->Now().IsTouch() && std::ranges::none_of(places, leadsBack),
        {
            .Use = [self](int actionId) { self->Use(actionId); },
            .LookAt = [self](int actionId) { return self->LookAtAsync(actionId); },
            .IsTheWayOut = [self](int actionId) { return self->IsTheWayOut(actionId); },
        });
}

Task<bool> LocationRoom::ShowPictureAsync(int script)
{
    const auto self = std::static_pointer_cast<LocationRoom>(shared_from_this());
    const Connection flat = _tools->Pages->Suppress(); // it may open a book
    co_return co_await _picture->ShowAsync(_scene, script, [self](std::function<Task<>()> words, CancelToken left) {
        return self->HearPictureAsync(std::move(words), std::move(left));
    });
}

// Keeps offering the words until they have been said. AloneAsync returns at once while another
// answer runs, so the loop tries again on the next update. That other answer may also say them
// itself at its end, which clears _pictureSays and ends the loop.
Task<> LocationRoom::HearPictureAsync(std::function<Task<>()> words, CancelToken left)
{
    // The shared pointer also serves as identity: comparing it with _pictureSays shows whether
    // these words are still the ones waiting. Newer words end this loop, and the clean-up below
    // doesn't wipe them.
    const auto own = std::make_shared<const std::function<Task<>()>>(std::move(words));
    _pictureSays = own;
    const auto hear = [this]() -> Task<> {
        co_await LetPictureSpeakAsync();
        co_await DescribeAsync();
    };
    co_await Finally(
        [&]() -> Task<> {
            while (_pictureSays == own) {
                co_await AloneAsync(hear);
                co_await NextUpdate(left);
            }
        },
        [&] {
            if (_pictureSays == own)
                _pictureSays = nullptr;
        });
}

Task<> LocationRoom::LetPictureSpeakAsync()
{
    const auto words = _pictureSays;
    if (!words)
        co_return;
    Cover();
    // Ended waits without passing on a failure, so the words are struck off even if they fail.
    // Otherwise HearPictureAsync would say them again.
    co_await RaiseAsync(*words, false).Ended(); // it may be a book
    _pictureSays = nullptr;
    _left.ThrowIfCancelled();
}

bool LocationRoom::IsSentAway() const
{
    return _tools->Session->Teleport.TimesQueued() != _timesSent;
}

bool LocationRoom::MustGo() const
{
    return IsSentAway() || _tools->Session->HasEnded();
}

Task<> LocationRoom::DescribeAsync()
{
    // Set before the first await, so AloneAsync knows that the answer has seen to the room and
    // doesn't describe it a second time.
    _isDescribed = true;
    if (MustGo()) {
        Leave(0);
        co_return;
    }
    co_await ShowPictureAsync(_scene->IdleAnimationTag);
    _left.ThrowIfCancelled();
    co_await ShowPlacesAsync();
    _left.ThrowIfCancelled();
    co_await _words->DescribeAsync(_scene->SceneDialogId);
}

void LocationRoom::Begin()
{
    // Must come before Use, whose answer would be dropped while _isBusy is true.
    _isBusy = false;
    if (const auto arrival = _tools->Scenes->ArrivalHotspot(*_scene))
        Use(HotspotActionIdBase + *arrival);
}

Task<int> LocationRoom::WayOutAsync() const
{
    co_await Until([this] { return _wayOut.has_value(); }, _left);
    co_return *_wayOut;
}

// ---- Clicks

auto LocationRoom::HotspotFor(int actionId) const -> HotspotPtr
{
    // Ids count up from HotspotActionIdBase in the order of the scene's hotspots: base + 2 is the
    // third. An id below the base gives a negative index and is turned down.
    const int index = actionId - HotspotActionIdBase;
    // Points at the hotspot but shares ownership of the whole scene.
    if (index >= 0 && index < std::ssize(_scene->Hotspots))
        return {_scene, &_scene->Hotspots[index]};
    // The back button has no hotspot, yet the screen may ask IsTheWayOut about it, so its id is no
    // reason for a warning.
    if (actionId != GdsSceneInteraction::LeaveActionId)
        _logger.LogWarning("Location {Scene}: action id {Id} has no hotspot.", _scene->Id, actionId);
    return nullptr;
}

bool LocationRoom::IsTheWayOut(int actionId) const
{
    const HotspotPtr hotspot = HotspotFor(actionId);
    return hotspot && KindOf(hotspot->ActionCode) == ActionKind::SubScene &&
           (hotspot->ActionCode == WayOutCode || TransitionLeavesTheLocation(hotspot->NextSceneLetter));
}

Task<> LocationRoom::AloneAsync(std::function<Task<>()> answer)
{
    if (_isBusy || _wayOut)
        co_return;
    // Reset only past the gate: a click that is turned away mustn't undo what the running answer
    // has noted.
    _isDescribed = false;
    // The room stays busy through the new description as well, so clicks during the cut are
    // dropped too.
    co_await Meanwhile(_isBusy, [&]() -> Task<> {
        co_await answer();
        _left.ThrowIfCancelled();
        if (_wayOut)
            co_return;
        if (MustGo()) {
            Leave(0);
        } else if (!_isDescribed) {
            co_await LetPictureSpeakAsync(); // before it goes
            co_await _tools->Fade->CutAsync([this]() -> Task<> {
                Cover(); // only now: the last page is seen until the room is there
                co_await DescribeAsync();
            });
        }
    });
}

void LocationRoom::Use(int actionId)
{
    // Ids without a hotspot stop here, which is why ActAsync can use its hotspot without a null
    // check.
    if (actionId == GdsSceneInteraction::LeaveActionId || HotspotFor(actionId))
        Forget(AloneAsync([=, this] { return ActAsync(actionId); }), _logger);
}

Task<> LocationRoom::LookAtAsync(int actionId)
{
    const HotspotPtr hotspot = HotspotFor(actionId);
    if (!hotspot || hotspot->ExamineDialogId == 0)
        return {};
    return AloneAsync([=, this]() -> Task<> {
        _ledger.TellWhatIsMended();
        co_await _words->LookCloserAsync(hotspot->ExamineDialogId);
        // Describing the room here, without a cut, keeps AloneAsync from doing it again with one.
        co_await DescribeAsync();
    });
}

// ---- What a click sets off

/// Whether a service speaks in the room. The other kinds go on from the dialogue's last page and the room's sign, or
/// cover them themselves.
static bool SpeaksInTheRoom(ActionKind kind)
{
    using enum ActionKind;
    return kind == Barding || kind == Teleport || kind == ShopServices;
}

Task<> LocationRoom::ActAsync(int actionId)
{
    if (actionId == GdsSceneInteraction::LeaveActionId) {
        Leave(_scene->NextSceneLetter);
        co_return;
    }
    const HotspotPtr hotspot = HotspotFor(actionId);
    CountVisit(actionId);
    int code = hotspot->ActionCode;
    if (GdsSceneInteraction::ShowsActionDialogFirst(*hotspot)) {
        const int answer = co_await AskAsync(hotspot);
        code = OutcomeFor(answer, code);
        _logger.LogDebug("GDS hotspot dialog {Dialog} answered {Answer}; action {Before} -> {After}.",
                         hotspot->ActionDialogId, answer, hotspot->ActionCode, code);
        // Nothing more to do: AloneAsync sees through MustGo that the session has ended, and
        // leaves.
        if (_tools->Session->HasEnded())
            co_return;
        if (!IsSentAway() && SpeaksInTheRoom(KindOf(code)))
            _tools->Dialogs->ClearDialog();
    }
    co_await DispatchAsync(hotspot, code);
}

void LocationRoom::CountVisit(int actionId)
{
    // The dialogue gets the number from before this click: a new entry starts at 0, so the first
    // click stores 0 and only then moves the count on. Counts belong to this room object and start
    // again when the room is entered anew.
    int& visits = _visits[actionId];
    _tools->Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, visits);
    visits = NextVisitCount(visits);
}

Task<int> LocationRoom::AskAsync(HotspotPtr hotspot)
{
    _ledger.TellWhatIsMended();
    _ledger.LendFund();
    const ThisGame game(*_tools->Session);
    // The fund is lent for the dialogue and taken back even if the dialogue fails or is cancelled,
    // unless the game it was lent in is over by then.
    co_return co_await Finally(
        [&]() -> Task<int> {
            co_await PlayAnimationAsync(hotspot);
            _words->TakeSignDown();
            co_return co_await _tools->Dialogs->ShowByIdLeavingLastPage(hotspot->ActionDialogId, _left);
        },
        [&] {
            if (!game.IsOver())
                _ledger.TakeFundBack();
        });
}

Task<> LocationRoom::PlayAnimationAsync(HotspotPtr hotspot)
{
    if (hotspot->AnimationSceneId == 0)
        co_return;
    co_await _tools->Fade->CutAsync([&]() -> Task<> {
        _words->TakeSignDown(); // the picture may speak
        co_await ShowPictureAsync(hotspot->AnimationSceneId);
    });
    _left.ThrowIfCancelled();
}

Task<> LocationRoom::DispatchAsync(HotspotPtr hotspot, int code)
{
    const ActionKind kind = KindOf(code);
    if (kind == ActionKind::SubScene) {
        Leave(TransitionLetter(code, _scene->NextSceneLetter, hotspot->NextSceneLetter));
        co_return;
    }
    if (kind == ActionKind::EndChapter) {
        // Set before leaving, because LocationVisit looks for the request once the town has been
        // taken down.
        _tools->Session->Progress.ChapterTransitionPending = ChapterTransition::AdvanceRequest;
        Leave(0);
        co_return;
    }
    if (kind == ActionKind::Barding)
        co_await PlayAnimationAsync(hotspot);
    const auto& services = _tools->Services->ByKind;
    if (const auto service = services.find(kind); service != services.end()) {
        const auto self = std::static_pointer_cast<LocationRoom>(shared_from_this());
        if (SpeaksInTheRoom(kind))
            _words->TakeSignDown();
        co_await service->second->RunAsync(std::make_shared<Place>(self, hotspot, code));
    } else if (kind != ActionKind::DialogOnly) {
        _logger.LogInformation("Location {Scene}: hotspot {Index} action {Kind} (code {Code}) has no screen yet.",
                               _scene->Id, hotspot.get() - _scene->Hotspots.data(), kind, hotspot->ActionCode);
    }
}

// ---- Screens over the room

Task<> LocationRoom::RaiseAsync(std::function<Task<>()> screens, bool redraws)
{
    _left.ThrowIfCancelled();
    // Lets the first RevealAsync while the screens are up describe the room. The flag is cleared
    // when they end, also by failure, so a later reveal doesn't redraw on their behalf.
    _redrawsOnReturn = redraws;
    const Connection flat = _tools->Pages->Suppress();
    co_await Finally(std::move(screens), [this] { _redrawsOnReturn = false; });
    _left.ThrowIfCancelled();
}

Task<> LocationRoom::RevealAsync()
{
    // Taking the flag down at once means that one raise redraws the room at most once through
    // here, however often it is revealed.
    return std::exchange(_redrawsOnReturn, false) ? DescribeAsync() : Task<>();
}

} // namespace Quillmere
