#include "game/ui/travel/map/OverheadMapScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/text/TravelHotkeys.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/travel/TravelCommands.hpp"
#include "game/ui/travel/map/TownApproach.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

using LocalMapScreen::MapAction;

constexpr int ZoomUp = 73, ZoomDown = 81; // places of the old template

OverheadMapScreen::OverheadMapScreen() = default;
OverheadMapScreen::~OverheadMapScreen() = default;

void OverheadMapScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    _walk.emplace(_needs->Walk);
}

GameSession& OverheadMapScreen::Game() const
{
    return *_needs->View.Session;
}

// ---- Life

/// As the travel screen, when the party has walked into a town on the map.
Task<> OverheadMapScreen::ShowAsync(bool fade)
{
    return _needs->Places->IsRaisedOver() ? _needs->Places->RevealAsync() : ScreenBase::ShowAsync(fade);
}

Task<> OverheadMapScreen::HideAsync(bool fade)
{
    if (_needs->Places->IsRaisedOver())
        _needs->Places->Cover();
    return ScreenBase::HideAsync(fade);
}

Task<> OverheadMapScreen::BuildWhileHiddenAsync()
{
    _isClosing = false;
    _closedIn.reset();
    if (!_needs->View.World->IsBuilt())
        throw Errors::InvalidOperation("There is no land to show on the map.");
    _view = std::make_unique<MapView>(_needs->View, Root(), [this](int step) { ZoomInRange(step); });
    _pieces.push_back(_needs->View.Pieces->ShowHeads(Root(), TravelCommands::FirstMember));
    if (const auto place = Places().TryGetElementRect(UserInterface::CompassWindowActionId))
        _pieces.push_back(_needs->View.Pieces->ShowCompass(Root(), *place));
    _display = std::make_unique<TravelDisplay>(_needs->Display, EnhancedHudLayout::Map, Root(), _view->Element());
    _display->Refresh({});
    Root()->On<Ui::Wheel>([this](Ui::Wheel& wheel) { OnWheel(wheel); });
    _buttons.reset();
    ShowChances();
    return {};
}

void OverheadMapScreen::OnDisable()
{
    _display = nullptr;
    _pieces.clear();
    _view = nullptr;
    _cheatHeldSince.reset();
}

Task<> OverheadMapScreen::OpenAsync()
{
    return _needs->Navigator->Push(Self());
}

void OverheadMapScreen::ReopenAfterFight()
{
    const auto zone = std::exchange(_closedIn, {}).lock(); // not elsewhere, nor in another game
    if (zone && zone == _needs->View.World->Scene() && Game().Progress.PartyDeathState == 0)
        Forget(OpenAsync(), _logger);
}

void OverheadMapScreen::Close()
{
    if (!std::exchange(_isClosing, true))
        Forget(_needs->Navigator->Close(*this), _logger);
}

void OverheadMapScreen::Update()
{
    PartyMovement* const party = _needs->View.World->Party();
    if (!_view || !party)
        return;
    _needs->Lighting->Refresh();
    const double seconds = FrameLoop::Current().Now().step;
    const bool isOnTop = Object().Find<MenuLayerHost>()->IsInputActive();
    const bool hasKeys = isOnTop && IsLed();
    _display->Refresh({.HasKeys = isOnTop});
    if (const auto place = _display->TakeHeldPlace()) // a finger that stays is the other button
        Forget(SecondaryAction(*place), _logger);
    const bool isTalking = Game().Talk.DialogsPlaying > 0;
    if (isTalking && !isOnTop)
        _walk->StopToRead();
    _walk->Tick(*party, hasKeys && !isTalking, seconds);
    if (!_needs->Fight->FightInProgress())
        party->Tick(seconds);
    if (hasKeys && _needs->Walk.Keys->WentDown(GameAction::MapNorthUp)) {
        GameOptions::SetNorthUpMap(!GameOptions::NorthUpMap());
        _view->Recentre();
    }
    _view->Follow(seconds);
    ShowChances();
    WatchCheatKey(hasKeys); // from here on the map may be gone
    if (hasKeys)
        ServeWorld();
}

/// Not from a yes at a town's gate on, nor once another screen is asked for.
bool OverheadMapScreen::IsLed() const
{
    return !_isApproaching && !_needs->Places->IsOpen() && !_needs->Commands->IsCamping() &&
           _needs->Navigator->Current().get() == this && !_needs->Navigator->IsChanging();
}

/// As the travel screen does, which goes on where the map closes.
void OverheadMapScreen::ServeWorld()
{
    if (_needs->Fight->FightInProgress()) {
        _closedIn = _needs->View.World->Scene();
        Close();
    } else if (Game().Progress.PartyDeathState != 0 || _needs->View.World->Party()->IsFalling()) {
        Close();
    } else {
        _needs->Commands->ServeWorld();
        _needs->Commands->TellNews(Left());
    }
}

void OverheadMapScreen::WatchCheatKey(bool hasKeys)
{
    constexpr double longEnough = 1;
    const GameKeys& keys = *_needs->Walk.Keys;
    const double now = FrameLoop::Current().Now().realSeconds;
    if (!hasKeys || !keys.IsPressed(GameAction::CheatCentral))
        _cheatHeldSince.reset();
    else if (keys.WentDown(GameAction::CheatCentral) && keys.CheatChord())
        _cheatHeldSince = now;
    if (!_cheatHeldSince || now - *_cheatHeldSince < longEnough)
        return;
    _cheatHeldSince.reset();
    Forget(_needs->Cheats->OpenCheatChestAsync(), _logger);
}

// ---- Zoom

auto OverheadMapScreen::ChancesNow() const -> Chances
{
    const auto zone = _needs->View.World->Zone();
    if (!zone)
        return {};
    const std::int64_t height = Game().Place.MapCameraZ;
    return {.CanZoomDown = LocalMapScreen::CanZoomDown(height, zone->MapZoomStep, zone->MapMinZ),
            .CanZoomUp = LocalMapScreen::CanZoomUp(height, zone->MapZoomStep, zone->MapMaxZ),
            .FollowsRoad = _needs->Commands->FollowsRoad()};
}

void OverheadMapScreen::Zoom(MapAction action)
{
    const auto zone = _needs->View.World->Zone();
    if (!zone || !IsLed())
        return;
    std::int64_t& height = Game().Place.MapCameraZ;
    height = LocalMapScreen::CameraZAfter(action, height, zone->MapZoomStep, zone->MapMinZ, zone->MapMaxZ);
}

void OverheadMapScreen::ZoomInRange(int step)
{
    const Chances now = ChancesNow();
    if (step < 0 ? now.CanZoomDown : now.CanZoomUp)
        Zoom(step < 0 ? MapAction::ZoomDownOneStep : MapAction::ZoomUpOneStep);
}

void OverheadMapScreen::OnWheel(Ui::Wheel& wheel)
{
    if (wheel.dy == 0)
        return;
    ZoomInRange(wheel.dy < 0 ? -1 : 1);
    wheel.Stop();
}

void OverheadMapScreen::ShowChances()
{
    const Chances now = ChancesNow();
    if (std::exchange(_buttons, now) == now)
        return;
    auto& places = Places();
    for (const auto& [action, canZoom] : {std::pair(ZoomDown, now.CanZoomDown), {ZoomUp, now.CanZoomUp}}) {
        places.SetEntryState(action, true, canZoom);
        places.SetEntryGate(action, !canZoom);
    }
    places.RefreshToggles();
}

// ---- What one does there

void OverheadMapScreen::PrimaryAction(int actionId)
{
    using enum MapAction;
    TravelCommands& commands = *_needs->Commands;
    PartyMovement* const party = _needs->View.World->Party();
    if (!IsLed() || !party)
        return;
    if (TravelCommands::IsMember(actionId))
        return Forget(commands.OpenMemberAsync(actionId), _logger);
    const MapAction action = LocalMapScreen::ActionFor(actionId);
    switch (action) {
    case MoveForward:
    case MoveBackward:
    case TurnLeft:
    case TurnRight:
        if (Game().Talk.DialogsPlaying < 1)
            _walk->Tap(*party, actionId);
        return;
    case ZoomDownOneStep:
    case ZoomUpOneStep:
    case ZoomDownFiveSteps:
    case ZoomUpFiveSteps:
        return Zoom(action);
    case ToggleFollowRoad:
        return commands.ToggleFollowRoad();
    case ShowFullMap:
        return Forget(commands.OpenFullMapAsync(), _logger);
    case Encamp:
        return Forget(commands.EncampAsync(), _logger);
    case MapAction::Close:
        return this->Close();
    case None:
    case ToggleNonRotating:
        _logger.LogDebug("OverheadMapScreen unhandled primary action {ActionId}.", actionId);
    }
}

Task<> OverheadMapScreen::SecondaryAction(int actionId)
{
    if (!IsLed())
        co_return;
    if (TravelCommands::IsMember(actionId))
        co_await _needs->Commands->ShowSheetAsync(actionId);
    else if (const int dialog = LocalMapScreen::DescribeDialogFor(LocalMapScreen::ActionFor(actionId)))
        co_await _needs->Dialogs->ShowById(dialog);
}

bool OverheadMapScreen::GetToggleState(int actionId) const
{
    return LocalMapScreen::ActionFor(actionId) == MapAction::ToggleFollowRoad && _needs->Commands->FollowsRoad();
}

bool OverheadMapScreen::OnDirection(NavDirection direction, bool)
{
    switch (direction) {
    case NavDirection::PageUp:
        Zoom(MapAction::ZoomUpOneStep);
        return true;
    case NavDirection::PageDown:
        Zoom(MapAction::ZoomDownOneStep);
        return true;
    case NavDirection::First:
        Zoom(MapAction::ZoomUpFiveSteps);
        return true;
    case NavDirection::Last:
        Zoom(MapAction::ZoomDownFiveSteps);
        return true;
    default:
        return !IsLed();
    }
}

void OverheadMapScreen::OnText(char32_t letter)
{
    const int action = TravelHotkeys::ActionFor(letter);
    if (action != TravelHotkeys::NoAction)
        PrimaryAction(action);
}

void OverheadMapScreen::OnCancel()
{
    if (IsLed())
        Close();
}

// ---- The walk into a town

Task<DarknessPtr> OverheadMapScreen::WalkIntoTownAsync(int x, int y, int heading, CancelToken left)
{
    // Nobody opens a pack any more: the town would stand over it.
    co_return co_await Meanwhile(_isApproaching, [&]() -> Task<DarknessPtr> {
        const bool opens = !IsOpen();
        if (opens)
            co_await _needs->Navigator->PushUnfaded(Self());
        co_await WalkAsync(x, y, heading, left);
        if (!opens || !IsOpen())
            co_return nullptr;
        const DarknessPtr dark = co_await _needs->Fade->FadeOutAsync();
        co_await _needs->Navigator->Close(*this);
        co_return dark;
    });
}

Task<> OverheadMapScreen::WalkAsync(int x, int y, int heading, CancelToken left)
{
    left.ThrowIfCancelled();
    const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
    PartyMovement* const party = _needs->View.World->Party();
    if (!party)
        co_return;
    Game().Place.PositionX = x;
    Game().Place.PositionY = y;
    const PartyPlace& place = party->Place();
    place.LookAround();
    const TownApproach::Pace pace{.Step = place.Steps().StepDistanceFor(place.Chosen().StepSize) >>
                                          (place.Underground() ? 1 : 0),
                                  .Turn = place.TurnStride()};
    const auto path = TownApproach::WalkPath({x, y, Wrap<std::uint16_t>(heading)},
                                             [party](int cellX, int cellY) { return party->IsRoadAt(cellX, cellY); });
    const double total = TownApproach::BeatsFor(path, pace), perBeat = TownApproach::SecondsPerBeat(total);
    const double start = now();
    for (double beats = 0; beats < total && IsOpen(); co_await NextUpdate(left)) {
        beats = (now() - start) / perBeat;
        const auto pose = TownApproach::PoseAt(path, pace, beats);
        Game().Place.PositionX = pose.X;
        Game().Place.PositionY = pose.Y;
        Game().Place.Rotation = Wrap<std::int16_t>(pose.Heading);
    }
}

} // namespace Quillmere
