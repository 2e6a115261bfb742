#include "game/ui/travel/InGameScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/CameraLift.hpp"
#include "game/ui/travel/TravelCommands.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

namespace {
// Places of the old template. Arrows are in ClassicMovementDriver, portraits in TravelCommands
enum Place {
    Encamp = 18,
    FollowRoad = 19,
    Options = 24,
    FullMap = 33,
    CastSpell = 46,
    Bookmark = 48,
    Map = 50,
    World = 192,
};
} // namespace

InGameScreen::InGameScreen() = default;
InGameScreen::~InGameScreen() = default;

void InGameScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    _walk.emplace(_needs->Walk);
    _look.emplace(_needs->Look);
    _exit = std::make_shared<PartyDownExit>(
        PartyDownExit::Needs{.Session = _needs->Session, .Dialogs = _needs->Dialogs, .Flow = _needs->Flow});
    _actions = Actions();
}

// ---- Life

/// A screen that is raised over a town shows that town again in place of this one.
Task<> InGameScreen::ShowAsync(bool fade)
{
    return _needs->Places->IsRaisedOver() ? _needs->Places->RevealAsync() : ScreenBase::ShowAsync(fade);
}

Task<> InGameScreen::HideAsync(bool fade)
{
    if (_needs->Places->IsRaisedOver())
        _needs->Places->Cover();
    return ScreenBase::HideAsync(fade);
}

Task<> InGameScreen::BuildWhileHiddenAsync()
{
    const Ui::ElementPtr root = Root();
    ITravelPieces& pieces = *_needs->Pieces;
    _showing.emplace(Showing{
        .World = pieces.ShowWorld(root, {}),
        .Heads = pieces.ShowHeads(root, TravelCommands::FirstMember),
        .Spells = pieces.ShowSpellStrip(root),
        .Stage = CanonicalStage::GetOrCreate(root),
    });
    const auto& places = Places();
    if (const auto compass = places.TryGetElementRect(UserInterface::CompassWindowActionId))
        _showing->Compass = pieces.ShowCompass(root, *compass);
    else
        _logger.LogWarning("InGameScreen: compass window REQ element missing; compass skipped.");
    if (const auto world = places.TryGetEntryRect(World))
        _showing->Fight = std::make_unique<OldFightFrame>(_needs->FightLook, _showing->Stage, world->Bottom());
    EnhancedFightView::Needs display = _needs->FightDisplay;
    display.Pointer.IsWorld = [this](Vec2 place) { return _look->IsWorld(place); };
    _showing->NewFight =
        std::make_unique<EnhancedFightView>(std::move(display), root, _showing->Stage, _showing->World.Element);
    _showing->Display =
        std::make_unique<TravelDisplay>(_needs->Display, EnhancedHudLayout::Travel, root, _showing->World.Element);
    _showing->OldFight = std::make_unique<OldFightTouch>(_needs->FightFingers);
    TouchControlsView& fingers = _showing->Display->Fingers();
    _showing->FightButtons.push_back(
        fingers.MeleeRequested.Connect([this](bool isThrust) { _showing->OldFight->Strike(isThrust); }));
    _showing->FightButtons.push_back(fingers.MoveRequested.Connect([this] { _showing->OldFight->Go(); }));
    RefreshDisplay(false);
    ShowChances();
    _logger.LogInformation("InGameScreen shown (zone {Zone}).", _needs->Session->Place.CurrentZone);
    return {};
}

void InGameScreen::OnDisable()
{
    _lift.reset();
    _look->End();
    _showing.reset();
}

// ---- Frames

void InGameScreen::Update()
{
    PartyMovement* const party = _needs->World->Party();
    if (!_showing || !party)
        return;
    const double seconds = FrameLoop::Current().Now().step;
    const bool hasKeys = Object().Find<TravelLayerHost>()->IsInputActive();
    const bool travels = hasKeys && IsOnTop() && !ArenaIsShown();
    if (travels && PartyMayMove()) // or it would lie over a house that one enters
        _needs->Map->ReopenAfterFight();
    RefreshDisplay(hasKeys);
    _needs->Lighting->Refresh();
    ShowChances();
    RefreshFight(seconds);
    Lift(seconds, travels);
    if (!hasKeys && IsOnTop() && _needs->Session->Talk.DialogsPlaying > 0)
        _walk->StopToRead();
    _walk->Tick(*party, travels && PartyMayMove(), seconds);
    _look->Tick(*party, travels && !_lift, *_showing->Stage);
    if (travels) {
        OpenCheats();
        _needs->Ambient->Tick(seconds);
    }
    const bool inFight = _needs->Fight->FightInProgress();
    party->Tick(seconds, inFight);
    if (!inFight) // whoever fights doesn't go elsewhere, and hears no news
        ServeWorld(*party);
}

void InGameScreen::ServeWorld(const PartyMovement& party)
{
    const bool isFalling = party.IsFalling();
    const bool isLed = IsOnTop() && !_needs->Clicks->Busy();
    if (isLed && !_exit->IsDown())
        _needs->Commands->ServeWorld(); // from here on the zone may be gone
    if (!isFalling && !_needs->Commands->IsCamping() && _needs->Session->Talk.DialogsPlaying < 1)
        _exit->Tick(Life());
    if (isLed && !_lift) // whoever speaks turns the view
        _needs->Commands->TellNews(Left());
}

/// Until another screen is asked for: nobody walks on beneath it, into a fight or a town.
bool InGameScreen::IsOnTop() const
{
    return !_isCasting && !_needs->Commands->IsCamping() && _needs->Navigator->Current().get() == this &&
           !_needs->Navigator->IsChanging();
}

bool InGameScreen::ArenaIsShown() const
{
    return _needs->Fight->FightInProgress() || _needs->Fight->ArenaShown();
}

bool InGameScreen::PartyMayMove() const
{
    return !_lift && !_needs->Clicks->Busy() && !_needs->Places->IsOpen() && _needs->Session->Talk.DialogsPlaying < 1;
}

void InGameScreen::RefreshDisplay(bool hasKeys)
{
    const bool inFight = _needs->Fight->FightInProgress();
    const EnhancedFightView& newFight = *_showing->NewFight;
    TravelDisplay& display = *_showing->Display;
    display.Refresh({.HasKeys = hasKeys,
                     .InFight = inFight && _needs->Fight->ArenaShown(), // there are words before
                     .IsNewFight = newFight.IsOn(),
                     .ArenaIsShown = _needs->Fight->ArenaShown() || newFight.IsOn()}); // it clears away first
    const bool hasButtons = inFight && !newFight.IsOn() && display.Fingers().ShowsArrows();
    if (hasButtons || newFight.IsDragging() || _look->IsDragging())
        display.ForgetHold();
    else if (const auto place = display.TakeHeldPlace()) // a finger that stays is the other button
        Forget(SecondaryAction(*place), _logger);
}

void InGameScreen::RefreshFight(double seconds)
{
    EnhancedFightView& display = *_showing->NewFight;
    OldFightTouch& fingers = *_showing->OldFight;
    display.Refresh();
    fingers.Tick(_needs->Fight->FightInProgress() && !display.IsOn() && _showing->Display->Fingers().ShowsArrows(),
                 *_showing->Stage, seconds);
    if (_showing->Fight)
        _showing->Fight->Refresh(display.IsOn(), fingers.Cursor());
    if (_needs->Fight->ArenaShown() && !display.IsOn())
        _needs->World->Party()->LevelLook(); // whoever looked up finds the road again
}

void InGameScreen::ClickWorld(bool isPrimary)
{
    const Ui::Element& stage = *_showing->Stage;
    if (_look->ConsumeClick() || _showing->NewFight->Click(isPrimary))
        return;
    const auto ground = isPrimary ? _needs->Clicks->GroundUnderPointer(stage) : std::nullopt;
    if (!ground || !_showing->OldFight->Tap(*ground))
        _needs->Clicks->Click(stage, isPrimary);
}

void InGameScreen::Lift(double seconds, bool mayBegin)
{
    constexpr int wind = 12;
    if (mayBegin && !_lift) {
        _lift = CameraLift::TakeRequested(*_needs->Session, _needs->World);
        if (_lift)
            _needs->Sounds->Cue(wind);
    }
    if (_lift && !_lift->Tick(_needs->Walk.Keys->Value(GameAction::Move), seconds))
        _lift.reset();
}

void InGameScreen::OpenCheats()
{
    const GameKeys& keys = *_needs->Walk.Keys;
    if (keys.WentDown(GameAction::CheatCentral) && keys.CheatChord() && OrvResourceSettings::Config().KnockKnock)
        Forget(_needs->Cheats->OpenCheatCentralAsync(), _logger);
}

void InGameScreen::FloatText(FloatingText text)
{
    if (_showing && !text.Pens.empty())
        Forget(_needs->Texts->FloatAsync(_showing->World.Element, std::move(text)), _logger);
}

// ---- Buttons

auto InGameScreen::ChancesNow() const -> Chances
{
    const PartyMovement* const party = _needs->World->Party();
    const bool followsRoad = _needs->Commands->FollowsRoad();
    return {
        .RoadIsNear = followsRoad || (party && party->StandsOnRoad()),
        .FollowsRoad = followsRoad,
        .HasCaster = std::ranges::any_of(
            _needs->Session->Marching.ActivePartyIndices,
            [&](int character) {
                const ActorStats* const stats = _needs->Session->Party.StatsOf(character);
                return stats && stats->at(static_cast<std::size_t>(ActorAttribute::AccuracyCasting)).Max > 0;
            }),
        .IsCamping = _needs->Commands->IsCamping(),
    };
}

void InGameScreen::ShowChances()
{
    const Chances now = ChancesNow();
    if (std::exchange(_showing->Buttons, now) == now)
        return;
    auto& places = Places();
    for (const auto& [place, isOpen] : {std::pair(FollowRoad, now.RoadIsNear), {CastSpell, now.HasCaster}}) {
        places.SetEntryState(place, true, isOpen);
        places.SetEntryGate(place, !isOpen);
    }
    places.SetEntryHeld(Encamp, now.IsCamping);
    places.RefreshToggles();
}

auto InGameScreen::Actions() -> std::map<int, Action>
{
    const auto& commands = _needs->Commands;
    // Begins a flow that nobody waits for.
    const auto begin = [this](std::function<Task<>()> run) {
        return [=, this] { Forget(TryOrSayThatItStops(_needs->Dialogs, run), _logger); };
    };
    const auto step = [this](int arrow) {
        return [=, this] {
            if (PartyMayMove())
                _walk->Tap(*_needs->World->Party(), arrow);
        };
    };
    std::map<int, Action> actions{
        {ClassicMovementDriver::Forward, {.Do = step(ClassicMovementDriver::Forward), .Words = 223}},
        {ClassicMovementDriver::Backward, {.Do = step(ClassicMovementDriver::Backward), .Words = 224}},
        {ClassicMovementDriver::Left, {.Do = step(ClassicMovementDriver::Left), .Words = 225}},
        {ClassicMovementDriver::Right, {.Do = step(ClassicMovementDriver::Right), .Words = 226}},
        {FollowRoad, {.Do = [=] { commands->ToggleFollowRoad(); }, .Words = 227}},
        {CastSpell,
         {.Do = begin([this]() -> Task<> {
              _needs->Ambient->StopPlaying();
              co_await Meanwhile(_isCasting, [this] { return _needs->Spells->CastInWorldAsync(); });
          }),
          .Words = 228}},
        {Encamp, {.Do = begin([=] { return commands->EncampAsync(); }), .Words = 229}},
        {Bookmark, {.Do = begin([this] { return _needs->Bookmarks->RunAsync(); }), .Words = 230}},
        {Options, {.Do = begin([this] { return _needs->Navigator->Push(_needs->Menu()); }), .Words = 231}},
        {Map, {.Do = begin([this] { return _needs->Map->OpenAsync(); }), .Words = 232}},
        {FullMap, {.Do = begin([=] { return commands->OpenFullMapAsync(); })}},
        {World,
         {.Do = [this] { ClickWorld(true); },
          .DoOther = [this]() -> Task<> {
              ClickWorld(false);
              return {};
          }}},
    };
    for (int member = TravelCommands::FirstMember; member <= TravelCommands::LastMember; member++)
        actions[member] = {.Do = begin([=] { return commands->OpenMemberAsync(member); }),
                           .DoOther = [=] { return commands->ShowSheetAsync(member); }};
    return actions;
}

/// Not while the screen goes, nor from a yes at a town's gate on: a pack would open beneath the town. In a fight, or
/// while a thing answers, only clicks on the world: nobody saves the game halfway over a pit.
bool InGameScreen::Takes(int actionId) const
{
    return _showing && _needs->World->IsBuilt() && IsOnTop() && !_needs->Map->IsApproaching() &&
           !_needs->Places->IsOpen() && !_needs->Bookmarks->IsWriting() &&
           (actionId == World || !(_needs->Fight->FightInProgress() || _needs->Clicks->Busy()));
}

void InGameScreen::PrimaryAction(int actionId)
{
    if (!Takes(actionId) || _exit->IsDown()) // whoever saved now would never get past the title again
        return;
    if (const auto action = _actions.find(actionId); action != _actions.end())
        action->second.Do();
    else
        _logger.LogDebug("InGameScreen unhandled primary action {ActionId}.", actionId);
}

Task<> InGameScreen::SecondaryAction(int actionId)
{
    const auto found = _actions.find(actionId);
    if (!Takes(actionId) || found == _actions.end())
        co_return;
    if (const Action& action = found->second; action.DoOther)
        co_await action.DoOther();
    else if (action.Words != 0)
        co_await _needs->Dialogs->ShowById(action.Words);
}

bool InGameScreen::GetToggleState(int actionId) const
{
    return actionId == FollowRoad && _needs->Commands->FollowsRoad();
}

} // namespace Quillmere
