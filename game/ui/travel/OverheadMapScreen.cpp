/*
 * Runs a map of the land on which the party keeps walking, with a marker for its place and
 * heading. BuildWhileHiddenAsync creates the camera and views, Update moves the party and then
 * refreshes them, and OnDisable drops them again. Clicks and letters both pass through
 * PrimaryAction as action ids. Position, heading and zoom height live in the session's state, not
 * in the screen. While WalkIntoTownAsync moves the party by itself, _isApproaching makes the input
 * methods ignore the player. Construct has to run before anything else.
 */
#include "game/ui/travel/OverheadMapScreen.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/text/TravelHotkeys.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/travel/CompassView.hpp"
#include "game/ui/travel/FullMapView.hpp"
#include "game/ui/travel/MapCamera.hpp"
#include "game/ui/travel/PartyHeadsView.hpp"
#include "game/ui/travel/WorldViewportView.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/PartyMovement.hpp"

namespace Quillmere {

using LocalMapScreen::MapAction;

// Ids 2 to 4 stand for the party members, so an id less FirstMember gives the index: 3 becomes
// member 1.
constexpr int FirstMember = 2, LastMember = 4, ZoomUp = 73, ZoomDown = 81; // places of the old template

OverheadMapScreen::OverheadMapScreen() = default;
OverheadMapScreen::~OverheadMapScreen() = default;

void OverheadMapScreen::Construct(Needs needs, std::shared_ptr<TouchInputState> touch)
{
    _needs = std::move(needs);
    // The driver is made once and survives OnDisable, unlike the camera and the views.
    _walk.emplace(ClassicMovementDriver::Needs{
        .Panel = _needs->Panel,
        .Keys = _needs->Keys,
        .Pointer = _needs->Pointer,
        .Touch = std::move(touch),
        .IsSmooth = [] { return false; },
    });
}

// ---- Life

Task<> OverheadMapScreen::BuildWhileHiddenAsync()
{
    // Close leaves this set. Without the reset, a screen that opens again could not be closed.
    _isClosing = false;
    _camera = std::make_unique<MapCamera>(_needs->Session, _needs->World, _needs->Viewport);
    _view = std::make_unique<WorldViewportView>(_needs->Viewport, _needs->World->Camera(), Root());
    _heads = std::make_unique<PartyHeadsView>(_needs->Session, _needs->Resources, Root(), FirstMember);
    _compass = std::make_shared<CompassView>(_needs->Session, _needs->Resources);
    // If the template has no place for the compass, the object still exists but is not built.
    // Update calls Refresh on it without a null check.
    if (const auto place =
            Object().Find<UserInterfaceLoader>()->TryGetElementRect(UserInterface::CompassWindowActionId))
        Forget(_compass->BuildAsync(CanonicalStage::GetOrCreate(Root()), *place), _logger);
    _marker = std::make_shared<ArchiveImage>(_needs->Resources);
    _marker->SetName("OrvMapMarker");
    _marker->SetPicking(Ui::Picking::Ignore);
    // Shifts the marker back by half its own size, so that the Left and Top set in ShowMarker mean
    // its middle and not its corner.
    _marker->Style().Position(Ui::Position::Absolute).Translate(Ui::Percent(-50), Ui::Percent(-50));
    _view->Element()->Add(_marker);
    // An empty value differs from every pair, so the next call writes both buttons even if the
    // zoom limits are the same as last time.
    _canZoom.reset();
    ShowZoomButtons();
    ShowMarker();
    return {};
}

void OverheadMapScreen::OnDisable()
{
    // Clearing _camera is also what makes Update return early while the screen is off.
    _marker = nullptr;
    _compass = nullptr;
    _heads = nullptr;
    _view = nullptr;
    _camera = nullptr;
}

Task<> OverheadMapScreen::OpenAsync()
{
    co_await _needs->Navigator->Push(std::static_pointer_cast<OverheadMapScreen>(shared_from_this()));
}

void OverheadMapScreen::Close()
{
    // The exchange lets only the first call through. Update may ask to close in several frames in
    // a row while the navigator is still busy with it.
    if (!std::exchange(_isClosing, true))
        Forget(_needs->Navigator->Close(*this), _logger);
}

void OverheadMapScreen::Update()
{
    PartyMovement* const party = _needs->World->Party();
    if (!_camera || !party)
        return;
    const double seconds = FrameLoop::Current().Now().step;
    const GameState& game = _needs->Session->State;
    const bool hasKeys = Object().Find<MenuLayerHost>()->IsInputActive() && !_isApproaching;
    // The driver also runs without keys and is then told so, and the party itself moves on in
    // either case. Both come before the camera and marker, which thus show this frame's position.
    _walk->Tick(*party, hasKeys && game.DialogsPlaying < 1, seconds);
    party->Tick(seconds);
    if (hasKeys && _needs->Keys->Now().MapNorthUpPressed)
        GameOptions::SetNorthUpMap(!GameOptions::NorthUpMap());
    // Waits until this screen has the input and no approach is running. The state is checked again
    // in each Update, so the close is only put off.
    if (hasKeys && (game.ChapterTransitionPending != 0 || game.PartyDeathState != 0))
        Close(); // the travel screen goes on from there
    _camera->Follow(seconds);
    ShowMarker();
    _compass->Refresh();
    _view->Tick();
    ShowZoomButtons();
}

void OverheadMapScreen::ShowMarker()
{
    // Empty when the party is outside the view, and the marker is then hidden. Otherwise x and y
    // are shares of the view: 0.25 becomes 25 percent.
    const auto place = _camera->PartyInView();
    _marker->Style().Display(place ? Ui::Display::Flex : Ui::Display::None);
    if (!place)
        return;
    // A turn has 65536 steps. The cast brings a negative Rotation into that range, so -16384
    // becomes 49152, the same direction. Taking off the camera's yaw gives the heading relative to
    // the map as drawn.
    const int heading = static_cast<std::uint16_t>(_needs->Session->State.Rotation);
    _marker->SetAddress(
        fmt::format("MAPICONS.BMX#{}", OverheadMapMarker::IconIndexFor(heading - _camera->Yaw(), true)));
    _marker->Style().Left(Ui::Percent(place->x * 100)).Top(Ui::Percent(place->y * 100));
}

// ---- Zoom

void OverheadMapScreen::Zoom(MapAction action)
{
    const auto zone = _needs->World->Zone();
    if (!zone)
        return;
    // A reference into the session's state, so the new height outlasts this screen. Step and
    // limits come from the zone, and without one nothing changes.
    std::int64_t& height = _needs->Session->State.MapCameraZ;
    height = LocalMapScreen::CameraZAfter(action, height, zone->MapZoomStep, zone->MapMinZ, zone->MapMaxZ);
}

void OverheadMapScreen::ShowZoomButtons()
{
    const auto zone = _needs->World->Zone();
    if (!zone)
        return;
    const std::int64_t height = _needs->Session->State.MapCameraZ;
    const std::pair can{LocalMapScreen::CanZoomDown(height, zone->MapZoomStep, zone->MapMinZ),
                        LocalMapScreen::CanZoomUp(height, zone->MapZoomStep, zone->MapMaxZ)};
    // Runs in every Update, but touches the template only when one of the two answers has changed.
    if (std::exchange(_canZoom, can) == can)
        return;
    auto& places = *Object().Find<UserInterfaceLoader>();
    places.SetEntryState(ZoomDown, true, can.first);
    // The gate takes the opposite of the state: true blocks the button.
    places.SetEntryGate(ZoomDown, !can.first);
    places.SetEntryState(ZoomUp, true, can.second);
    places.SetEntryGate(ZoomUp, !can.second);
}

// ---- What one does there

void OverheadMapScreen::PrimaryAction(int actionId)
{
    using enum MapAction;
    PartyMovement* const party = _needs->World->Party();
    if (_isApproaching || !party)
        return;
    if (actionId >= FirstMember && actionId <= LastMember) {
        const int member = actionId - FirstMember;
        return Forget(_needs->Keys->Now().Shift ? _needs->Sheets->ShowSheetAsync(member)
                                                : _needs->Packs->OpenMemberAsync(member),
                      _logger);
    }
    const MapAction action = LocalMapScreen::ActionFor(actionId);
    switch (action) {
    case MoveForward:
    case MoveBackward:
    case TurnLeft:
    case TurnRight:
        // The driver wants the action id itself, not the MapAction made from it.
        return _walk->Tap(*party, actionId);
    case ZoomDownOneStep:
    case ZoomUpOneStep:
    case ZoomDownFiveSteps:
    case ZoomUpFiveSteps:
        return Zoom(action);
    case ToggleFollowRoad:
        if (party->IsTravelling())
            party->DisengageTravel();
        else
            party->TryEngageTravel();
        // Engaging may not succeed. The refresh reads GetToggleState again, so the button shows
        // what the party really does.
        return Object().Find<UserInterfaceLoader>()->RefreshToggles();
    case ShowFullMap:
        return Forget(OpenFullMapAsync(), _logger);
    case Encamp: {
        constexpr int watched = 101;
        if (_needs->Encounters->CampIsWatched())
            return Forget(_needs->Dialogs->ShowById(watched), _logger);
        return Forget(_needs->Camp->OpenAsync(), _logger);
    }
    case MapAction::Close:
        return this->Close();
    case None:
    case ToggleNonRotating:
        _logger.LogDebug("OverheadMapScreen unhandled primary action {ActionId}.", actionId);
    }
}

Task<> OverheadMapScreen::SecondaryAction(int actionId)
{
    // Explains a place instead of using it. A dialogue number of 0 means that there is nothing to
    // tell.
    if (_isApproaching)
        co_return;
    if (actionId >= FirstMember && actionId <= LastMember)
        co_await _needs->Sheets->ShowSheetAsync(actionId - FirstMember);
    else if (const int dialog = LocalMapScreen::DescribeDialogFor(LocalMapScreen::ActionFor(actionId)))
        co_await _needs->Dialogs->ShowById(dialog);
}

bool OverheadMapScreen::GetToggleState(int actionId) const
{
    const PartyMovement* const party = _needs->World->Party();
    return LocalMapScreen::ActionFor(actionId) == MapAction::ToggleFollowRoad && party && party->IsTravelling();
}

bool OverheadMapScreen::OnDirection(NavDirection direction, bool)
{
    // Counts as handled, so the direction is swallowed during an approach.
    if (_isApproaching)
        return true;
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
        return false;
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
    if (!_isApproaching)
        Close();
}

Task<> OverheadMapScreen::OpenFullMapAsync()
{
    // The marker is placed only when both files are there. Otherwise the map opens with the marker
    // the session already has. Zone 3 reads Z03REF.DAT.
    const auto positions = co_await _needs->Resources->LoadAssetAsync<const FullMapPositions>("FMAP_XY.DAT");
    const auto tiles = co_await _needs->Resources->LoadAssetAsync<const ZoneRef>(
        fmt::format("Z{:02}REF.DAT", static_cast<int>(_needs->Session->State.CurrentZone)));
    if (positions && tiles)
        _needs->Session->PlaceMapMarker(*positions, *tiles);
    const auto map = _needs->FullMap;
    map->Marker = _needs->Session->State.MapMarker;
    // The map keeps this callback itself, so it holds a plain pointer to the map. A shared one
    // would make the map own itself and never be freed.
    map->OnExit = [navigator = _needs->Navigator, view = map.get()] { Forget(navigator->Close(*view)); };
    co_await _needs->Navigator->Push(map);
}

// ---- For others

/// The party walks straight to the gate.
Task<> OverheadMapScreen::WalkIntoTownAsync(int x, int y, int heading)
{
    constexpr double seconds = 2;
    constexpr int halfTurn = 0x8000;
    // Remembered so that the end closes the screen only if this call opened it.
    const bool opens = !IsOpen();
    if (opens)
        co_await _needs->Navigator->PushUnfaded(std::static_pointer_cast<OverheadMapScreen>(shared_from_this()));
    _isApproaching = true;
    // The flag is cleared even when the walk ends with an error or is cancelled. Otherwise the
    // screen would stay deaf to the player.
    co_await Finally(
        [&]() -> Task<> {
            GameState& game = _needs->Session->State;
            const int fromX = game.PositionX, fromY = game.PositionY;
            const double start = FrameLoop::Current().Now().seconds;
            // The party faces the opposite of the given heading: 0x4000 becomes -0x4000, wrapped
            // to 16 bits.
            game.Rotation = Wrap<std::int16_t>(heading - halfTurn);
            for (double share = 0; share < 1 && IsOpen();) {
                // Each position is worked out from the start, so rounding does not add up. From
                // 100 to 300, half a second gives a share of 0.25 and x = 150. The cap at 1 makes
                // the last step land exactly on the target, however late the frame. Closing the
                // screen ends the walk early.
                share = std::min(1.0, (FrameLoop::Current().Now().seconds - start) / seconds);
                game.PositionX = fromX + Truncate((x - fromX) * share);
                game.PositionY = fromY + Truncate((y - fromY) * share);
                co_await NextUpdate(Life());
            }
        },
        [this] { _isApproaching = false; });
    if (opens)
        co_await _needs->Navigator->Close(*this);
}

} // namespace Quillmere
