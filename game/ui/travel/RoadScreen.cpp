/*
 * Holds what the travel screen and the map from above have in common: walking, the shared buttons,
 * camp and the events of the world. A derived screen calls Use first, AddPieces when it opens, and
 * Walk and ShowButtons in each frame. Clicks go through Do, and tasks that may fail start through
 * Begin. IsLed decides whether the player is in charge, and by default MayWalk follows it.
 */
#include "game/ui/travel/RoadScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

RoadScreen::~RoadScreen() = default;

void RoadScreen::Use(const Needs& needs)
{
    _needs = needs;
    // _needs and _walk are empty before this, and the other methods use them without a check.
    _walk.emplace(needs.Walk);
    auto& host = *Object().Find<LayerHost>();
    host.LeavesKeysOf = RoadActions;
    constexpr double quick = 0.35; // who walks with the mouse soon clicks on after words
    host.DoubleClick = [this] { return _walk->HoldsArrow() ? quick : LayerHost::UsualDoubleClick; };
}

PartyMovement* RoadScreen::Party() const
{
    return _needs->World->Party();
}

Task<> RoadScreen::ShowAsync(bool fade)
{
    return _needs->Towns->CoversLand() ? _needs->Towns->RevealAsync() : ScreenBase::ShowAsync(fade);
}

Task<> RoadScreen::HideAsync(bool fade)
{
    // Showing only reveals the town, but hiding covers it and then hides this screen as well.
    if (_needs->Towns->CoversLand())
        _needs->Towns->Cover();
    return ScreenBase::HideAsync(fade);
}

void RoadScreen::AddPieces(const EnhancedHudLayout::Buttons& buttons, const Ui::ElementPtr& world)
{
    _pieces.push_back(_needs->Pieces->ShowHeads(Root(), FirstMember));
    // A template without a compass place costs only the compass; the other pieces are still added.
    if (const auto compass = OldTemplate().TryGetElementRect(UserInterface::CompassWindowActionId))
        _pieces.push_back(_needs->Pieces->ShowCompass(Root(), *compass));
    else
        _logger.LogWarning("{Screen}: compass window REQ element missing; compass skipped.", Object().name);
    _display = std::make_unique<TravelDisplay>(_needs->Display, buttons, Root(), world);
}

void RoadScreen::OnDisable()
{
    _display = nullptr;
    _pieces.clear();
    // Makes the next ShowButtons write every button again.
    _buttons.reset();
}

bool RoadScreen::IsOnTop() const
{
    return _needs->Navigator->Current().get() == this && !_needs->Navigator->IsChanging();
}

bool RoadScreen::HasKeys() const
{
    return Object().Find<LayerHost>()->IsInputActive();
}

bool RoadScreen::IsLed() const
{
    return IsOnTop() && Game().PartyIsFree() && !_needs->Fight->FightInProgress() && !_needs->Fight->ArenaShown();
}

void RoadScreen::Walk(bool hasKeys, double seconds)
{
    // A dialogue over this screen stops the walk. In other cases without keys the driver still
    // gets its tick, with walking forbidden.
    if (!hasKeys && IsOnTop() && Game().Talk.DialogsPlaying > 0)
        _walk->StopToRead();
    else
        _walk->Tick(*Party(), hasKeys && MayWalk(), seconds);
}

void RoadScreen::ServeWorld()
{
    IGameFlow* const flow = _needs->Flow();
    // The flow is asked for each time and may be null. Notices wait until PumpWorldLoop returns
    // true.
    if (!flow || !flow->PumpWorldLoop())
        return;
    _needs->Upkeep->QueueSkillNotice();
    if (!_needs->Upkeep->PendingAnnouncements().empty())
        Forget(_needs->Upkeep->PlayAnnouncementsAsync(_needs->Dialogs, Left()), _logger);
}

void RoadScreen::ShowButtons()
{
    const Buttons now{CanBeUsed(), GetToggleState(FollowRoad), _isCamping};
    // Compared as a whole, so the template is touched only when a button, the road toggle or the
    // camp has changed.
    if (_buttons == now)
        return;
    _buttons = now;
    auto& places = OldTemplate();
    for (const auto& [place, canBeUsed] : now.CanBeUsed) {
        places.SetEntryState(place, true, canBeUsed);
        places.SetEntryGate(place, !canBeUsed);
    }
    places.SetEntryHeld(Encamp, now.IsCamping);
    places.RefreshToggles();
}

bool RoadScreen::GetToggleState(int place) const
{
    return place == FollowRoad && Party() && Party()->IsTravelling();
}

void RoadScreen::Begin(std::function<Task<>()> run)
{
    Forget(TryOrSayThatItStops(_needs->Dialogs, std::move(run)), _logger);
}

bool RoadScreen::Do(int place)
{
    switch (place) {
    case ClassicMovementDriver::Forward:
    case ClassicMovementDriver::Backward:
    case ClassicMovementDriver::Left:
    case ClassicMovementDriver::Right:
        // A forbidden step still returns true: the place is known here, and the caller need not
        // look further.
        if (MayWalk())
            _walk->Tap(*Party(), place);
        return true;
    case Encamp:
        Begin([this] { return EncampAsync(); });
        return true;
    case FollowRoad:
        ToggleFollowRoad();
        return true;
    case FullMap:
        Begin([this] { return _needs->FullMap->OpenAsync(); });
        return true;
    default:
        if (!IsMember(place))
            return false;
        // ShowSheetAsync takes the place and works out the member itself, while OpenMemberAsync
        // wants the index. Place 3 is member 1.
        Begin([=, this] {
            return _needs->Walk.Keys->Shift() ? ShowSheetAsync(place)
                                              : _needs->Packs->OpenMemberAsync(place - FirstMember);
        });
        return true;
    }
}

Task<> RoadScreen::DescribeAsync(int place, int dialog)
{
    if (IsMember(place))
        co_await ShowSheetAsync(place);
    else if (dialog != 0)
        co_await _needs->Dialogs->ShowById(dialog);
}

Task<> RoadScreen::ShowSheetAsync(int place)
{
    const int member = place - FirstMember;
    // Places without a member do nothing: with two in the party, place 4 gives member 2, which is
    // not below 2. cmp_less compares the signed index with the unsigned size correctly.
    if (std::cmp_less(member, Game().Marching.ActivePartyIndices.size()))
        return _needs->Sheets->ShowSheetAsync(member);
    return {};
}

Task<> RoadScreen::EncampAsync()
{
    constexpr int watched = 101;
    if (_needs->Encounters->CampIsWatched()) {
        co_await _needs->Dialogs->ShowById(watched);
        co_return;
    }
    // A local, so that the hold lasts until the camp menu has closed. A watched camp returns
    // before it is taken.
    const Connection held = Game().HoldParty();
    // ShowButtons reads the flag and shows the camp button as held for that time.
    co_await Meanwhile(_isCamping, [this] { return _needs->Camp->OpenAsync(); });
}

void RoadScreen::ToggleFollowRoad()
{
    if (Party()->IsTravelling())
        Party()->DisengageTravel();
    else
        Party()->TryEngageTravel();
}

} // namespace Quillmere
