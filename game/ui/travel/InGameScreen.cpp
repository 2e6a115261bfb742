#include "game/ui/travel/InGameScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/CompassView.hpp"
#include "game/ui/travel/IOverheadMapScreen.hpp"
#include "game/ui/travel/PartyHeadsView.hpp"
#include "game/ui/travel/WorldViewportView.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

namespace {
// Places of the old template. The arrows are in ClassicMovementDriver
enum Action {
    Member1 = 2,
    Member3 = 4,
    Encamp = 18,
    FollowRoad = 19,
    Options = 24,
    CastSpell = 46,
    Bookmark = 48,
    Map = 50,
    WorldView = 192,
    Compass = 1000,
};

bool IsArrow(int action)
{
    using Keys = ClassicMovementDriver;
    return action == Keys::Forward || action == Keys::Backward || action == Keys::Left || action == Keys::Right;
}

/// What a place is for, told by the old game.
int DescriptionOf(int action)
{
    switch (action) {
    case ClassicMovementDriver::Forward:
        return 223;
    case ClassicMovementDriver::Backward:
        return 224;
    case ClassicMovementDriver::Left:
        return 225;
    case ClassicMovementDriver::Right:
        return 226;
    case FollowRoad:
        return 227;
    case CastSpell:
        return 228;
    case Encamp:
        return 229;
    case Bookmark:
        return 230;
    case Options:
        return 231;
    case Map:
        return 232;
    default:
        return 0;
    }
}
} // namespace

InGameScreen::InGameScreen() = default;
InGameScreen::~InGameScreen() = default;

void InGameScreen::Construct(Needs needs, std::shared_ptr<TouchInputState> touch)
{
    _needs = std::move(needs);
    _walk.emplace(ClassicMovementDriver::Needs{
        .Panel = _needs->Panel,
        .Keys = _needs->Keys,
        .Pointer = _needs->Pointer,
        .Touch = std::move(touch),
        .IsSmooth = [] { return GameOptions::IsOn(EnhancedFeature::ContinuousMovement); },
    });
}

bool InGameScreen::IsVisible() const
{
    return IsActiveAndEnabled();
}

Task<> InGameScreen::BuildWhileHiddenAsync()
{
    _view = std::make_unique<WorldViewportView>(_needs->Viewport, _needs->World->Camera(), Root());
    _heads = std::make_unique<PartyHeadsView>(_needs->Session, _needs->Resources, Root(), Member1);
    _compass = std::make_shared<CompassView>(_needs->Session, _needs->Resources);
    if (const auto place = Object().Find<UserInterfaceLoader>()->TryGetElementRect(Compass))
        Forget(_compass->BuildAsync(CanonicalStage::GetOrCreate(Root()), *place), _logger);
    _road.reset();
    ShowWhatCanBeDone();
    _logger.LogInformation("InGameScreen shown (zone {Zone}).", _needs->Session->State.CurrentZone);
    return {};
}

void InGameScreen::OnDisable()
{
    _view = nullptr;
    _heads = nullptr;
    _compass = nullptr;
}

auto InGameScreen::Road() const -> RoadState
{
    PartyMovement* const party = _needs->World->Party();
    const bool isFollowed = party && party->IsTravelling();
    return {.IsNear = isFollowed || (party && party->StandsOnRoad()), .IsFollowed = isFollowed};
}

void InGameScreen::ShowWhatCanBeDone()
{
    const RoadState road = Road();
    auto& places = *Object().Find<UserInterfaceLoader>();
    if (std::exchange(_road, road) != road) {
        places.SetEntryState(FollowRoad, true, road.IsNear);
        places.SetEntryGate(FollowRoad, !road.IsNear);
        const bool hasCaster = std::ranges::any_of(_needs->Session->State.ActivePartyIndices, [&](int character) {
            const ActorStats* const stats = _needs->Session->Party.StatsOf(character);
            return stats && stats->at(static_cast<std::size_t>(ActorAttribute::AccuracyCasting)).Max > 0;
        });
        places.SetEntryState(CastSpell, true, hasCaster);
        places.SetEntryGate(CastSpell, !hasCaster);
    }
    places.RefreshToggles();
}

// ---- Frames

void InGameScreen::Update()
{
    PartyMovement* const party = _needs->World->Party();
    if (!_view || !party)
        return;
    const double seconds = FrameLoop::Current().Now().step;
    const GameState& game = _needs->Session->State;
    if (_view->Tick())
        _needs->World->RefreshTravelFov();
    _needs->Lighting->Refresh();
    _compass->Refresh();
    const bool hasKeys = Object().Find<TravelLayerHost>()->IsInputActive();
    const bool mayMove = hasKeys && game.DialogsPlaying < 1 && !_needs->Places->IsOpen() && !_needs->Clicks->Busy();
    _walk->Tick(*party, mayMove, seconds);
    Look(hasKeys);
    if (hasKeys)
        _needs->Ambient->Tick(seconds);
    if (_road != Road())
        ShowWhatCanBeDone();
    party->Tick(seconds);
    if (IGameFlow* const flow = _needs->Flow(); flow && !_needs->Clicks->Busy())
        flow->PumpWorldLoop();
    LeaveWhenThePartyIsDown();
}

void InGameScreen::Look(bool mayLook)
{
    constexpr double steepest = 89;
    const bool isWanted = mayLook && GameOptions::IsOn(EnhancedFeature::MouseLook);
    PartyMovement& party = *_needs->World->Party();
    const Vec2 way = _look.Tick(_needs->Pointer->Now(), isWanted, [this](Vec2 place) {
        for (auto element = _needs->Panel->Pick(_needs->Panel->FromScreen(place)).get(); element;
             element = element->Parent()) {
            if (element->Name() == fmt::format("hotspot_{}", static_cast<int>(WorldView)))
                return true;
        }
        return false;
    });
    if (way != Vec2())
        party.ApplyLook(way.x, way.y, steepest);
    if (!GameOptions::IsOn(EnhancedFeature::MouseLook))
        party.LevelLook();
}

PartyDownState InGameScreen::HowThePartyIs() const
{
    return static_cast<PartyDownState>(_needs->Session->State.PartyDeathState);
}

void InGameScreen::LeaveWhenThePartyIsDown()
{
    PartyMovement* const party = _needs->World->Party(); // null when a flow has just left the zone
    if (_isLeaving || !PartyDownStates::EndsTheLoop(HowThePartyIs()) || !party || party->IsFalling() ||
        _needs->Session->State.DialogsPlaying > 0)
        return;
    _isLeaving = true;
    Forget(LeaveAsync(), _logger);
}

/// What fails is tried again in the next frame: nothing else leads out of here.
Task<> InGameScreen::LeaveAsync()
{
    co_await Finally(
        [this]() -> Task<> {
            if (PartyDownStates::PlaysTheNoticedDialog(HowThePartyIs()))
                co_await _needs->Dialogs->ShowById(PartyDownStates::NoticedDialogId);
            IGameFlow* const flow = _needs->Flow();
            if (!flow)
                co_return;
            co_await Until([flow] { return !flow->Busy(); }, Life());
            if (PartyDownStates::EndsTheLoop(HowThePartyIs())) // a new chapter heals
                co_await flow->ShowMainMenu();
        },
        [this] { _isLeaving = false; });
}

// ---- Places

void InGameScreen::ClickWorld(bool isPrimary)
{
    if (!_look.ConsumeClick())
        _needs->Clicks->Click(*CanonicalStage::GetOrCreate(Root()), isPrimary);
}

void InGameScreen::ToggleFollowRoad()
{
    PartyMovement& party = *_needs->World->Party();
    if (party.IsTravelling())
        party.DisengageTravel();
    else
        party.TryEngageTravel();
    ShowWhatCanBeDone();
}

void InGameScreen::PrimaryAction(int action)
{
    PartyMovement* const party = _needs->World->Party();
    if (!party || _needs->Navigator->Current().get() != this) // it may still be seen while it goes
        return;
    if (PartyDownStates::EndsTheLoop(HowThePartyIs()))
        return; // whoever saved now would never get past the title again
    if (IsArrow(action))
        return _walk->Tap(*party, action);
    if (action >= Member1 && action <= Member3) {
        const int member = action - Member1;
        if (_needs->Keys->Now().Shift)
            return Forget(_needs->Sheets->ShowSheetAsync(member), _logger);
        return Forget(_needs->Packs->OpenMemberAsync(member), _logger);
    }
    switch (action) {
    case WorldView:
        return ClickWorld(true);
    case FollowRoad:
        return ToggleFollowRoad();
    case Options:
        return Forget(_needs->Navigator->Push(_needs->Menu()), _logger);
    case Encamp: {
        constexpr int watched = 101;
        if (_needs->Encounters->CampIsWatched())
            return Forget(_needs->Dialogs->ShowById(watched), _logger);
        return Forget(_needs->Camp->OpenAsync(), _logger);
    }
    case CastSpell:
        _needs->Ambient->StopPlaying();
        return Forget(_needs->Spells->CastInWorldAsync(), _logger);
    case Bookmark:
        return Forget(_needs->Bookmarks->RunAsync(), _logger);
    case Map:
        return Forget(_needs->Map->OpenAsync(), _logger);
    default:
        _logger.LogDebug("InGameScreen unhandled primary action {ActionId}.", action);
    }
}

Task<> InGameScreen::SecondaryAction(int action)
{
    if (action == WorldView)
        ClickWorld(false);
    else if (action >= Member1 && action <= Member3)
        co_await _needs->Sheets->ShowSheetAsync(action - Member1);
    else if (const int dialog = DescriptionOf(action))
        co_await _needs->Dialogs->ShowById(dialog);
}

bool InGameScreen::GetToggleState(int action) const
{
    const PartyMovement* const party = _needs->World->Party();
    return action == FollowRoad && party && party->IsTravelling();
}

} // namespace Quillmere
