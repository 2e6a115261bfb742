/*
 * Runs the map as a screen on which the party can still be led. Each Update moves the party first,
 * then lets the view follow, and only then looks whether the map must close, so the picture shows
 * the place reached in the same frame. Buttons, keys, wheel and gestures zoom by changing the
 * camera height in the session, which the view reads on its next Follow. WalkIntoTownAsync instead
 * moves the party by itself, along a path from TownApproach.
 */
#include "game/ui/travel/map/OverheadMapScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/text/TravelHotkeys.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/travel/map/TownApproach.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

using LocalMapScreen::MapAction;

constexpr int ZoomUp = 73, ZoomDown = 81; // action ids of the zoom buttons

OverheadMapScreen::OverheadMapScreen() : RoadScreen(Logger::For<OverheadMapScreen>()) {}
OverheadMapScreen::~OverheadMapScreen() = default;

void OverheadMapScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    Use(_needs->Road);
}

void OverheadMapScreen::BuildWhileHidden()
{
    if (!Party())
        throw Errors::InvalidOperation("There is no land to show on the map.");
    // Making the view suspends the party's camera control, so a missing party is refused before
    // this.
    _view = std::make_unique<MapView>(_needs->View, Root(), [this](int step) { ZoomInRange(step); });
    AddPieces(EnhancedHudLayout::Map, _view->Element());
    Display().Refresh({});
    Root()->On<Ui::Wheel>([this](Ui::Wheel& wheel) { OnWheel(wheel); });
    ShowButtons();
}

void OverheadMapScreen::OnDisable()
{
    RoadScreen::OnDisable();
    // The view's destructor brings the travel camera back, so this must happen at every closing,
    // not just when the screen itself is destroyed.
    _view = nullptr;
    _cheatHeldSince.reset();
}

Task<> OverheadMapScreen::OpenAsync()
{
    // The map is being opened anyway, so a fight's closing is forgotten; otherwise
    // ReopenAfterFight could push the screen a second time.
    _closedIn.reset();
    return _needs->Road.Navigator->Push(Self());
}

void OverheadMapScreen::ReopenAfterFight()
{
    // The exchange empties `_closedIn`, so one closing leads to at most one reopening. The check
    // below also refuses if the old zone is still alive but no longer the current scene.
    const auto zone = std::exchange(_closedIn, {}).lock(); // null in another zone or another game
    if (zone && zone == _needs->View.World->Scene())
        Forget(OpenAsync(), _logger);
}

void OverheadMapScreen::Close()
{
    Forget(_needs->Road.Navigator->Close(*this), _logger);
}

void OverheadMapScreen::Update()
{
    PartyMovement* const party = Party();
    if (!party)
        return;
    const double seconds = FrameLoop::Current().Now().step;
    const bool hasKeys = HasKeys(), isLed = hasKeys && IsLed();
    _needs->Road.Lighting->Refresh();
    Walk(hasKeys, seconds);
    party->Tick(seconds, _needs->Road.Fight->FightInProgress());
    const GameKeys& keys = *_needs->Road.Walk.Keys;
    if (isLed && keys.WentDown(GameAction::MapNorthUp) && !keys.Walks()) {
        // ViewFromAbove::OverParty reads this option, so the Follow call below already aims at the
        // new upward direction.
        GameOptions::SetNorthUpMap(!GameOptions::NorthUpMap());
        _view->Recentre();
    }
    _view->Follow(seconds);
    ShowButtons();
    WatchCheatKey(isLed); // from here on the map may be gone
    // `hasKeys` dates from the start of the frame, but IsOnTop is asked afresh, as a step above
    // may have opened another screen.
    if (hasKeys && IsOnTop())
        GiveWay();
}

void OverheadMapScreen::LateUpdate()
{
    Display().Refresh({.HasKeys = HasKeys(), .IsLed = IsLed()});
}

/// Closes the map for a fight, and when the party is down. Otherwise starts events that had to wait.
void OverheadMapScreen::GiveWay()
{
    if (_needs->Road.Fight->FightInProgress()) {
        // Only this branch remembers the zone: a map that closes because the party is down isn't
        // meant to come back.
        _closedIn = _needs->View.World->Scene();
        Close();
    } else if (Game().PartyIsDown()) {
        Close();
    } else {
        ServeWorld();
    }
}

// Opens the cheat chest after the key was held for a second. Counting starts only in the frame in
// which the key goes down while the chord holds; later only the key itself must stay pressed and
// `hasKeys` true. If it starts at 10.0, frames before 11.0 return early, and the first one from
// then on clears the start, so one hold opens one chest.
void OverheadMapScreen::WatchCheatKey(bool hasKeys)
{
    constexpr double longEnough = 1;
    const GameKeys& keys = *_needs->Road.Walk.Keys;
    const double now = FrameLoop::Current().Now().realSeconds;
    if (!hasKeys || !keys.IsPressed(GameAction::CheatCentral))
        _cheatHeldSince.reset();
    else if (keys.WentDown(GameAction::CheatCentral) && keys.CheatChord())
        _cheatHeldSince = now;
    if (!_cheatHeldSince || now - *_cheatHeldSince < longEnough)
        return;
    _cheatHeldSince.reset();
    Forget(_needs->Road.Cheats->OpenCheatChestAsync(), _logger);
}

std::map<int, bool> OverheadMapScreen::CanBeUsed() const
{
    const auto zone = _needs->View.World->Zone();
    if (!zone)
        return {};
    const std::int64_t height = Game().Place.MapCameraZ;
    return {{ZoomDown, LocalMapScreen::CanZoomDown(height, zone->MapZoomStep, zone->MapMinZ)},
            {ZoomUp, LocalMapScreen::CanZoomUp(height, zone->MapZoomStep, zone->MapMaxZ)}};
}

// Changes the height in the session through a reference. Follow applies it to the picture, and
// clamps it once more to the zone's limits.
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
    // Wheel and gestures come through here and stop at the limits. Without a zone CanBeUsed is
    // empty, and the missing entry reads as false, so nothing happens.
    if (CanBeUsed()[step < 0 ? ZoomDown : ZoomUp])
        Zoom(step < 0 ? MapAction::ZoomDownOneStep : MapAction::ZoomUpOneStep);
}

void OverheadMapScreen::OnWheel(Ui::Wheel& wheel)
{
    if (wheel.dy == 0)
        return;
    // Only the sign counts, so one event is one step, however far the wheel turned. The event is
    // stopped even if the zoom is at its limit.
    ZoomInRange(wheel.dy < 0 ? -1 : 1);
    wheel.Stop();
}

void OverheadMapScreen::PrimaryAction(int place)
{
    if (!IsLed())
        return;
    const MapAction action = LocalMapScreen::ActionFor(place);
    if (LocalMapScreen::ZoomStepsFor(action) != 0)
        Zoom(action);
    else if (action == MapAction::Close)
        Close();
    else if (!Do(place))
        _logger.LogDebug("OverheadMapScreen unhandled primary action {ActionId}.", place);
}

Task<> OverheadMapScreen::SecondaryAction(int place)
{
    if (IsLed())
        co_await DescribeAsync(place, LocalMapScreen::DescribeDialogFor(LocalMapScreen::ActionFor(place)));
}

// The zoom keys answer true even when Zoom refuses, which checks the zone and IsLed itself. Other
// directions answer true only while the party isn't led.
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

// Shows the party walking into a town and returns the darkness in which the map ends. The map is
// closed here only if it was opened here. If it gets closed during the walk, the result is null
// and no fade has begun.
Task<DarknessPtr> OverheadMapScreen::WalkIntoTownAsync(int x, int y, int heading, CancelToken left)
{
    ScreenNavigator& navigator = *_needs->Road.Navigator;
    const bool opens = !IsOpen();
    if (opens)
        co_await navigator.PushUnfaded(Self());
    if (IsOpen())
        Display().FollowTalk();
    co_await WalkAsync(x, y, heading, left);
    if (!IsOpen())
        co_return nullptr;
    const DarknessPtr dark = co_await _needs->Fade->FadeOutAsync(); // the party then turns round
    // Closes only after the fade out, so that the travel view doesn't flash up, and needs no fade
    // of its own.
    if (opens)
        co_await navigator.CloseUnfaded(*this);
    co_return dark;
}

// Takes the party's pose from the real time gone by, not from the number of frames, so a low frame
// rate doesn't lengthen the walk noticeably. When the map closes, the party stays at the latest
// pose.
Task<> OverheadMapScreen::WalkAsync(int x, int y, int heading, CancelToken left)
{
    left.ThrowIfCancelled();
    const auto now = [] { return FrameLoop::Current().Now().realSeconds; };
    PartyMovement* const party = Party();
    if (!party)
        co_return;
    Game().Place.PositionX = x;
    Game().Place.PositionY = y;
    // Underground the shift halves the step: 800 becomes 400.
    const PartyPlace& place = party->Place();
    const TownApproach::Pace pace{.Step = place.Steps().StepDistanceFor(place.Chosen().StepSize) >>
                                          (place.Underground() ? 1 : 0),
                                  .Turn = place.TurnStride()};
    const auto path = TownApproach::WalkPath({x, y, Wrap<std::uint16_t>(heading)},
                                             [party](int cellX, int cellY) { return party->IsRoadAt(cellX, cellY); });
    const double total = TownApproach::BeatsFor(path, pace), perBeat = TownApproach::SecondsPerBeat(total);
    const double start = now();
    // The wait stands in the loop's last clause, so the first pose is set at once. The end isn't
    // missed either: with a total of 12, a frame at 12.3 beats still runs the body, where PoseAt
    // gives the path's last pose, and then the loop ends.
    for (double beats = 0; beats < total && IsOpen(); co_await NextUpdate(left)) {
        beats = (now() - start) / perBeat;
        const auto pose = TownApproach::PoseAt(path, pace, beats);
        Game().Place.PositionX = pose.X;
        Game().Place.PositionY = pose.Y;
        // The session keeps headings signed: 49152 becomes -16384.
        Game().Place.Rotation = Wrap<std::int16_t>(pose.Heading);
        _needs->View.World->Scene()->Residency.Apply(pose.X, pose.Y); // the road may lead over several tiles
    }
}

} // namespace Quillmere
