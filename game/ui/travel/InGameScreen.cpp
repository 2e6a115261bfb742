/*
 * Runs the travel screen: it leads each frame of the world and sends clicks to the fight, the
 * ground or a button's task. Construct must come first, because it fills the helpers that the
 * other methods use unchecked. BuildWhileHidden then creates _showing, which holds what belongs to
 * one showing, and OnDisable drops it. Update takes input and moves camera and party in a fixed
 * order, and LateUpdate then brings the display up to date with the result. Both click handlers
 * first ask Takes whether the place may react now.
 */
#include "game/ui/travel/InGameScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/CameraLift.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

namespace {
// Action ids of places on the screen
enum Place {
    Options = 24,
    CastSpell = 46,
    Bookmark = 48,
    Map = 50,
    World = 192,
};
/// The dialogues that explain the places.
constexpr std::pair<int, int> Words[] = {
    {ClassicMovementDriver::Forward, 223},
    {ClassicMovementDriver::Backward, 224},
    {ClassicMovementDriver::Left, 225},
    {ClassicMovementDriver::Right, 226},
    {RoadScreen::FollowRoad, 227},
    {CastSpell, 228},
    {RoadScreen::Encamp, 229},
    {Bookmark, 230},
    {Options, 231},
    {Map, 232},
};
} // namespace

InGameScreen::InGameScreen() : RoadScreen(Logger::For<InGameScreen>()) {}
// Defined here, where CameraLift is a complete type: the header only declares it, and the
// unique_ptr needs the whole type to delete it.
InGameScreen::~InGameScreen() = default;

void InGameScreen::Construct(Needs needs)
{
    // Everything below reads the stored _needs, because the parameter has been moved from.
    _needs = std::move(needs);
    const RoadScreen::Needs& road = _needs->Road;
    Use(road);
    _look.emplace(_needs->Look);
    _fingers.emplace(_needs->FightFingers);
    _exit = std::make_shared<PartyDownExit>(
        PartyDownExit::Needs{.Session = road.Session, .Dialogs = road.Dialogs, .Flow = road.Flow});
}

void InGameScreen::BuildWhileHidden()
{
    const Ui::ElementPtr root = Root();
    TravelPieces& pieces = *_needs->Road.Pieces;
    _showing.emplace(Showing{
        .World = pieces.ShowWorld(root, {}),
        .Spells = pieces.ShowSpellStrip(root),
        .Stage = CanonicalStage::GetOrCreate(root),
    });
    AddPieces(EnhancedHudLayout::Travel, _showing->World.Element); // before the fight's frame, which covers the compass
    // Without a World entry in the old template there is no frame, so RefreshFight checks for
    // null.
    if (const auto world = OldTemplate().TryGetEntryRect(World))
        _showing->Fight = std::make_unique<OldFightFrame>(_needs->FightLook, _showing->Stage, world->Bottom());
    // A copy, because it is moved into the view while _needs must serve the next showing too. The
    // IsWorld callback is set on this copy alone.
    EnhancedFightView::Needs display = _needs->FightDisplay;
    display.Pointer.IsWorld = [this](Vec2 place) { return _look->IsWorld(place); };
    _showing->NewFight =
        std::make_unique<EnhancedFightView>(std::move(display), root, _showing->Stage, _showing->World.Element);
    // The connections are kept in _showing, so they go together with the views when OnDisable
    // resets it.
    TouchControlsView& fingers = Display().Fingers();
    _showing->FightButtons.push_back(
        fingers.MeleeRequested.Connect([this](bool isThrust) { _fingers->Strike(isThrust); }));
    _showing->FightButtons.push_back(fingers.MoveRequested.Connect([this] { _fingers->Go(); }));
    // This reads _showing->NewFight, so it can't run before the fight view has been made. It
    // passes false because the screen is still hidden and has no keys.
    RefreshDisplay(false);
    ShowButtons();
    _logger.LogInformation("InGameScreen shown (zone {Zone}).", Game().Place.CurrentZone);
}

void InGameScreen::OnDisable()
{
    // A lift left over here would make MayWalk return false at the next showing. Ending the look
    // brings back a pointer that a drag has hidden.
    _lift.reset();
    _look->End();
    RoadScreen::OnDisable();
    _showing.reset();
    _logger.LogInformation("InGameScreen hidden.");
}

void InGameScreen::Update()
{
    PartyMovement* const party = Party();
    if (!party)
        return;
    const double seconds = FrameLoop::Current().Now().step;
    // Both answers are taken once and hold for the whole frame, whereas MayWalk asks IsLed afresh
    // each time.
    const bool hasKeys = HasKeys(), isLed = hasKeys && IsLed();
    if (isLed)
        _needs->Map->ReopenAfterFight();
    TakeHold();
    _needs->Road.Lighting->Refresh();
    ShowButtons();
    _fingers->Tick(IsOldFightWithButtons(), *_showing->Stage, seconds);
    // This comes before the look and ServeWorld because it sets or clears _lift, which MayWalk
    // reads: a lift that begins in this frame already blocks both.
    Lift(seconds, isLed);
    Walk(hasKeys, seconds);
    _look->Tick(*party, hasKeys && MayWalk(), *_showing->Stage);
    if (isLed) {
        OpenCheats();
        _needs->Ambient->Tick(seconds);
    }
    // Read once, so that the party's tick and the check for the exit agree about the fight.
    // IsFalling is asked after the tick and so reflects this frame's movement.
    const bool inFight = _needs->Road.Fight->FightInProgress();
    party->Tick(seconds, inFight);
    if (!inFight && !party->IsFalling() && Game().Talk.DialogsPlaying == 0)
        _exit->Tick(Life());
    if (MayWalk()) // not while the camera is raised, because dialogues turn it
        ServeWorld();
}

void InGameScreen::LateUpdate()
{
    if (!Party())
        return;
    // RefreshDisplay sees NewFight's IsOn as it stands before RefreshFight calls
    // display.Refresh(). Swapping the two would change what ArenaIsShown reports in the frame in
    // which the fight's display goes.
    RefreshDisplay(HasKeys());
    RefreshFight();
}

bool InGameScreen::IsOldFightWithButtons() const
{
    // It needs _showing, so call it only between BuildWhileHidden and OnDisable.
    return _needs->Road.Fight->FightInProgress() && !_showing->NewFight->IsOn() && Display().Fingers().ShowsArrows();
}

void InGameScreen::RefreshDisplay(bool hasKeys)
{
    const IFightInView& fight = *_needs->Road.Fight;
    const EnhancedFightView& newFight = *_showing->NewFight;
    Display().Refresh({.HasKeys = hasKeys,
                       .IsLed = IsLed(),
                       .InFight = fight.FightInProgress() && fight.ArenaShown(), // not during a fight's first dialogue
                       .IsEnhancedFight = newFight.IsOn(),
                       .ArenaIsShown = fight.ArenaShown() || newFight.IsOn()}); // the fight's display must go first
}

void InGameScreen::TakeHold()
{
    TravelDisplay& display = Display();
    // While the old fight's buttons are in use or a drag is under way, the held press is forgotten
    // rather than left waiting, so it can't turn into a right click afterwards.
    if (IsOldFightWithButtons() || _showing->NewFight->IsDragging() || _look->IsDragging())
        display.ForgetHold();
    else if (const auto place = display.TakeHeldPlace()) // a long press counts as a right click
        Forget(SecondaryAction(*place), _logger);
}

void InGameScreen::RefreshFight()
{
    const IFightInView& fight = *_needs->Road.Fight;
    EnhancedFightView& display = *_showing->NewFight;
    display.Refresh();
    if (_showing->Fight)
        _showing->Fight->Refresh(display.IsOn(), _fingers->Cursor());
    // This repeats in each frame in which the arena shows without the enhanced view, so the look
    // can't drift during the fight.
    if (fight.ArenaShown() && !display.IsOn())
        Party()->LevelLook(); // so that the view is level after the fight
}

void InGameScreen::ClickWorld(bool isPrimary)
{
    const Ui::Element& stage = *_showing->Stage;
    // The drag check goes first because ConsumeClick must see each click once, whoever takes it
    // afterwards. The enhanced fight comes next, and a click that it takes goes no further.
    if (_look->ConsumeClick() || _showing->NewFight->Click(isPrimary))
        return;
    // Only a primary click looks for ground. When it is secondary, finds no ground, or Tap
    // declines it, the click goes on to the world's objects.
    const auto ground = isPrimary ? _needs->Clicks->GroundUnderPointer(stage) : std::nullopt;
    if (!ground || !_fingers->Tap(*ground))
        _needs->Clicks->Click(stage, isPrimary);
}

void InGameScreen::Lift(double seconds, bool mayBegin)
{
    // mayBegin guards only the start. A lift under way goes on without it, until a fight begins or
    // its Tick returns false.
    constexpr int wind = 12;
    if (mayBegin && !_lift) {
        // TakeRequested can come back empty, so the sound is cued only when a lift has really
        // begun.
        _lift = CameraLift::TakeRequested(Game(), _needs->Road.World);
        if (_lift)
            _needs->Sounds->Cue(wind);
    }
    // The fight is asked first, so the lift doesn't tick again once one has begun.
    const bool isOver = _lift && (_needs->Road.Fight->FightInProgress() ||
                                  !_lift->Tick(_needs->Road.Walk.Keys->Value(GameAction::Move), seconds));
    if (isOver)
        _lift.reset();
}

void InGameScreen::OpenCheats()
{
    const GameKeys& keys = *_needs->Road.Walk.Keys;
    if (keys.WentDown(GameAction::CheatCentral) && keys.CheatChord() && OrvResourceSettings::Config().KnockKnock)
        Forget(_needs->Road.Cheats->OpenCheatCentralAsync(), _logger);
}

void InGameScreen::FloatText(FloatingText text)
{
    // The text needs the shown world element to float over, and its pens determine how long it
    // lasts, so it is dropped when either is missing.
    if (_showing && !text.Pens.empty())
        Forget(_needs->Texts->FloatAsync(_showing->World.Element, std::move(text)), _logger);
}

std::map<int, bool> InGameScreen::CanBeUsed() const
{
    const PartyMovement* const party = Party();
    // One caster among the marching members is enough: with members 0 and 2 marching and only 2 a
    // caster, the spell button can be used. Those who aren't marching don't count.
    const bool hasCaster = std::ranges::any_of(Game().Marching.ActivePartyIndices,
                                               [this](int character) { return Game().Party.IsCaster(character); });
    return {{FollowRoad, party && (party->IsTravelling() || party->StandsOnRoad())}, {CastSpell, hasCaster}};
}

Task<> InGameScreen::CastAsync()
{
    // The coroutine keeps this connection until the casting has ended, so the hold spans the whole
    // wait and not just the start.
    const Connection held = Game().HoldParty();
    _needs->Ambient->StopPlaying();
    co_await _needs->Spells->CastInWorldAsync();
}

/// In a fight only the world takes clicks.
bool InGameScreen::Takes(int place) const
{
    // During a fight the world asks only that this screen is on top. Outside one it follows the
    // same IsLed rule as the buttons.
    return place == World && _needs->Road.Fight->FightInProgress() ? IsOnTop() : IsLed();
}

void InGameScreen::PrimaryAction(int place)
{
    if (!Takes(place))
        return;
    switch (place) {
    case World:
        return ClickWorld(true);
    case CastSpell:
        return Begin([this] { return CastAsync(); });
    case Bookmark:
        return Begin([this] { return _needs->Bookmarks->RunAsync(); });
    case Options:
        return Begin([this] { return _needs->Road.Navigator->Push(_needs->Menu()); });
    case Map:
        return Begin([this] { return _needs->Map->OpenAsync(); });
    // Places not listed above, such as the movement arrows, go to Do. One that it refuses is only
    // logged.
    default:
        if (!Do(place))
            _logger.LogDebug("InGameScreen unhandled primary action {ActionId}.", place);
    }
}

Task<> InGameScreen::SecondaryAction(int place)
{
    if (!Takes(place))
        co_return;
    // The search compares the first number of each pair: Bookmark, 48, yields dialogue 230. A
    // place without a pair passes 0 to DescribeAsync.
    const auto* const words = std::ranges::find(Words, place, &std::pair<int, int>::first);
    if (place == World)
        ClickWorld(false);
    else
        co_await DescribeAsync(place, words == std::end(Words) ? 0 : words->second);
}

} // namespace Quillmere
