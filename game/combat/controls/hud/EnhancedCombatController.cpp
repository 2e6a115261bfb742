/*
 * Leads the player's input on its way to an order. Point stores what is under the pointer in
 * _focus, Now turns that into a Moment, and a function of HoldRules answers with the action to
 * hold. Hold stores the answer in _held and, when it is an order, lets Act check the forecast and
 * Do hand it to FightHand. Begin sets up the choice again when the hand asks for an order. _held
 * and _linesShown are references into the hand's plans, so this state is kept there and not here.
 * Model and State read the same state, and Changed tells listeners to look again.
 */
#include "game/combat/controls/hud/EnhancedCombatController.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/controls/hud/CombatHudModelBuilder.hpp"
#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/world/fights/Fight.hpp"

namespace Quillmere {

using enum ForecastAction;

// `fight` must not be null, because the references are taken from it at once. Members are set in
// the order of their declaration: Of comes before _hand and _fight, and _plans before _held and
// _linesShown, which point into it.
EnhancedCombatController::EnhancedCombatController(std::shared_ptr<Fight> fight, ICombatHud& hud, bool isTouch)
    : Of(std::move(fight)), _hand(*Of->Hand), _fight(*Of), _isTouch(isTouch), _plans(_hand.Plans), _held(_plans.Held),
      _linesShown(_plans.LinesShown)
{
    _heard.push_back(Of->TurnBegan.Connect([this] { Changed.Raise(); }));
    _heard.push_back(_hand.Asked.Connect([this] { Begin(); }));
    _heard.push_back(hud.ConfirmPressed.Connect([this] { Confirm(); }));
    _heard.push_back(hud.CancelPressed.Connect([this] { Cancel(); }));
    _heard.push_back(hud.StoneActivated.Connect([this](CombatCommand command) { Stone(command); }));
    _heard.push_back(hud.StoneDescribed.Connect([this](CombatCommand command) { Describe(command); }));
    _heard.push_back(hud.FoeRowHovered.Connect([this](std::optional<EnemyIndex> foe) { PointAtFoe(foe); }));
    // PointAtFoe must come first, since Primary reads the foe from _focus. With a mouse a click on
    // a row only points. On a touch screen it counts as a tap on the foe himself, or gives him to
    // a waiting shot or spell.
    _heard.push_back(hud.FoeRowChosen.Connect([this](EnemyIndex foe) {
        PointAtFoe(foe);
        if (_isTouch && Picking())
            Aim(foe);
        else if (_isTouch)
            Primary(false);
    }));
    _heard.push_back(hud.FoeRowHeld.Connect([this](EnemyIndex foe) {
        PointAtFoe(foe);
        if (Picking())
            Aim(foe);
        else
            LongPress();
    }));
    _heard.push_back(hud.HeroCardRequested.Connect([this] { ShowSheet(); }));
    _heard.push_back(hud.SwitchPressed.Connect([this](ForecastAction action) { SwitchTo(action); }));
    // A member may be waiting already, before the handler for Asked was connected.
    if (Acting())
        Begin();
}

// ---- The acting member and his target

const Combatant* EnhancedCombatController::Acting() const
{
    return _hand.Waiting().get();
}

const Combatant* EnhancedCombatController::Ready() const
{
    // The handlers for orders ask this first, so they do nothing while a target is being picked or
    // while the board is not in its enhanced form.
    return Picking() || !_fight.Board->IsEnhanced ? nullptr : Acting();
}

bool EnhancedCombatController::Picking() const
{
    return _hand.Aim().IsArmed();
}

std::optional<EnemyIndex> EnhancedCombatController::LivingFoe() const
{
    if (!_focus.Who || _focus.Who->IsParty)
        return {};
    const auto& enemies = _fight.Encounter().Enemies;
    // A negative slot becomes a huge number in this cast, so the one comparison with the size
    // rejects it as well as a slot past the end.
    const auto place = static_cast<std::size_t>(_focus.Who->Slot);
    return place < enemies.size() && !enemies[place]->IsDead() ? std::optional(EnemyIndex(_focus.Who->Slot))
                                                               : std::nullopt;
}

HoldRules::Moment EnhancedCombatController::Now() const
{
    const Combatant* const acting = Acting();
    // A party member or a dead foe sets IsTaken but leaves Foe empty. HoldRules then offers
    // neither a blow nor a move there.
    return {.IsTouch = _isTouch,
            .Cell = _focus.Cell,
            .Foe = LivingFoe(),
            .IsTaken = _focus.Who.has_value(),
            .CanBeReached = acting && _focus.Cell && !_fight.Runtime->Forecasts.WayTo(*acting, *_focus.Cell).empty(),
            .Now = FrameLoop::Current().Now().realSeconds,
            .SecondTapFrom = _layout.RetapCommitMinSeconds};
}

std::optional<CombatForecast> EnhancedCombatController::ForecastOf(const Combatant& acting, ForecastAction action) const
{
    const FightForecasts& forecasts = _fight.Runtime->Forecasts;
    // The foe comes from _held even when `action` is not the held one. Model relies on this to get
    // the forecast of the other blow against the same foe.
    const Combatant* const foe = _held.Foe ? _fight.Encounter().EnemyAt(*_held.Foe).get() : nullptr;
    switch (action) {
    case Move:
        return _held.Cell ? std::optional(forecasts.Move(acting, *_held.Cell)) : std::nullopt;
    case Thrust:
    case Swing:
        return foe ? std::optional(
                         forecasts.Melee(acting, *foe, action == Swing ? MeleeAttack::Swing : MeleeAttack::Thrust))
                   : std::nullopt;
    case Inspect:
        return foe ? std::optional(forecasts.Inspect(*foe)) : std::nullopt;
    default:
        return forecasts.Command(acting, action);
    }
}

std::optional<CombatForecast> EnhancedCombatController::Current() const
{
    const Combatant* const acting = Ready();
    return acting && _held.Action ? ForecastOf(*acting, *_held.Action) : std::nullopt;
}

auto EnhancedCombatController::State() const -> TurnState
{
    const Combatant* const current = _fight.Encounter().Current;
    if (!current || current->IsDead() || !current->IsPartyMember())
        return TurnState::TheirTurn;
    // Ready is also null while a target is being picked, so that counts as Acting too.
    if (!Ready())
        return TurnState::Acting;
    return Current() ? TurnState::Forecast : TurnState::Ready;
}

// ---- The chosen action

/// On a touch screen the board's cursor marks the target of the chosen action.
void EnhancedCombatController::Set(const HeldAction& held)
{
    _held = held;
    if (_isTouch)
        _hand.SetCursor(held.Foe || held.Action == Move ? held.Cell : std::nullopt);
}

void EnhancedCombatController::Hold(HoldRules::Next next)
{
    // Compared before Set, which overwrites _held. Act raises Changed itself, so the signal is
    // raised here only for a new choice that is not an order.
    const bool isNew = next.Held != _held;
    Set(next.Held);
    if (next.IsOrder)
        Act();
    else if (isNew)
        Changed.Raise();
}

/// An action that isn't allowed stays chosen, so that its forecast tells the reason.
void EnhancedCombatController::Act()
{
    const auto forecast = Current();
    if (forecast && forecast->Allowed) {
        // A copy, because _held is emptied before the order goes out. If the hand asks for the
        // next order during Do, Begin then finds no old choice. The struck foe is noted first,
        // while Acting still names the member who gives the order.
        const HeldAction order = _held;
        if (order.Foe)
            _plans.StruckLast = _plans.Struck[Acting()] = *order.Foe;
        Set({});
        Do(order);
    }
    Changed.Raise();
}

void EnhancedCombatController::Do(const HeldAction& order)
{
    // Action must be set, and so must the cell of a move and the foe of a blow or an inspection.
    // Act makes sure of this: without them Current gives no forecast, and Do is not called.
    const CombatantPtr foe = order.Foe ? _fight.Encounter().EnemyAt(*order.Foe) : nullptr;
    switch (*order.Action) {
    case Move:
        return _hand.Click(*order.Cell);
    case Thrust:
        return _hand.Click(foe, true);
    case Swing:
        return _hand.Click(foe, false);
    case Inspect:
        return _hand.Inspect(foe);
    case Pack:
        return _hand.OpenPack();
    default:
        return _hand.Command(CommandOf(*order.Action));
    }
}

void EnhancedCombatController::Begin()
{
    if (const Combatant* const acting = Ready()) {
        // The flag is cleared as it is read, so the foe struck last is proposed once in a turn.
        // When the hand asks again in the same turn, `struck` is empty.
        const auto struck = std::exchange(_plans.IsNewTurn, false) ? StruckLast(*acting) : std::nullopt;
        _plans.SpellGoesTo.reset();
        // No finger rests on the board at this point, so the focus is put on the foe. It must be
        // done before Now is called, so that the proposed thrust gets his cell and Set can put the
        // cursor there.
        if (_isTouch && struck)
            _focus = {_fight.Encounter().EnemyAt(*struck)->Cell, RosterIdentity{static_cast<int>(*struck), false}};
        Set(HoldRules::Begin(_held, Now(), struck).Held);
    } else {
        Set({});
        // Emptied before the click, so that the same foe can't be aimed at twice if the click
        // leads back to Begin.
        if (Picking() && _plans.SpellGoesTo) // he was chosen before the spell was
            Aim(*std::exchange(_plans.SpellGoesTo, {}));
    }
    Changed.Raise();
}

/// The foe whom this member struck last, or else the one whom the party struck last. None when both are dead.
std::optional<EnemyIndex> EnhancedCombatController::StruckLast(const Combatant& acting) const
{
    const auto own = _plans.Struck.find(&acting);
    // If he last struck foe 2, who is dead now, and the party last struck foe 0, who lives, the
    // result is 0.
    for (const auto foe : {own != _plans.Struck.end() ? std::optional(own->second) : std::nullopt, _plans.StruckLast}) {
        if (foe && !_fight.Encounter().EnemyAt(*foe)->IsDead())
            return foe;
    }
    return {};
}

/// The target of a shot or a spell that waits for one.
void EnhancedCombatController::Aim(EnemyIndex foe)
{
    const CombatantPtr enemy = _fight.Encounter().EnemyAt(foe);
    if (!enemy->IsDead() && _fight.Board->IsEnhanced)
        _hand.Click(enemy, true);
}

// ---- On the board

void EnhancedCombatController::Point(std::optional<BoardCell> cell, std::optional<RosterIdentity> who)
{
    _focus = {cell, who};
    // A finger only moves the focus, and the held action waits for a tap. A mouse changes the held
    // action at once, or clears it when nobody is ready for an order.
    if (!_isTouch) {
        _hand.SetCursor(cell);
        _held = Ready() ? HoldRules::Point(_held, Now()).Held : HeldAction();
    }
    Changed.Raise();
}

void EnhancedCombatController::Primary(bool shift)
{
    if (Ready())
        Hold(HoldRules::Press(_held, Now(), shift && !_isTouch));
}

void EnhancedCombatController::Middle()
{
    const bool isBehindPage = _fight.Host->IsBusy(); // no layer keeps this press from the board
    // Without a living foe under the pointer, Primary could order a move to the cell instead.
    if (!_isTouch && !isBehindPage && LivingFoe())
        Primary(true);
}

void EnhancedCombatController::Secondary()
{
    if (Ready())
        Hold(HoldRules::PressOther(_held, Now()));
}

void EnhancedCombatController::LongPress()
{
    if (Ready())
        Hold(HoldRules::LongPress(_held, Now()));
}

// ---- Buttons and keys

void EnhancedCombatController::Confirm()
{
    // Goes straight to Act, so the shortest time between two taps doesn't apply to this button.
    if (Ready() && _held.Action)
        Act();
}

/// Also gives up a shot or a spell that waits for its target: a phone has no other button for that.
void EnhancedCombatController::Cancel()
{
    if (Picking() && Acting())
        _hand.DropAim();
    else if (_held.Action)
        Hold(HoldRules::Drop(_held, Now()));
}

void EnhancedCombatController::SwitchTo(ForecastAction action)
{
    if (Ready())
        Hold(HoldRules::Switch(_held, Now(), action));
}

void EnhancedCombatController::Stone(CombatCommand command, bool isKey)
{
    // Comes before the test of Ready, so that the player can take over even when no member waits
    // for an order.
    if (command == CombatCommand::AutoResolve && _hand.MembersActAlone()) {
        _hand.TakeOver();
        Changed.Raise();
        return;
    }
    const Combatant* const acting = Ready();
    if (!acting)
        return;
    if (command == CombatCommand::Shoot || command == CombatCommand::Cast)
        ShootOrCast(*acting);
    else if (const auto action = ActionOf(command))
        Hold(HoldRules::Command(_held, Now(), *action, isKey));
}

/// The button that shoots or casts. The player picks the target later, but a spell goes to a foe who is chosen already.
void EnhancedCombatController::ShootOrCast(const Combatant& acting)
{
    auto buttons = _fight.Runtime->Panels.AvailabilityFor(acting);
    // The two commands share a button, and the member's available commands decide between them,
    // whichever of the two came in.
    const auto command = CombatHudText::SharedSlotShoots(buttons) ? CombatCommand::Shoot : CombatCommand::Cast;
    if (!buttons[command].Enabled)
        return;
    // A foe under the mouse is not yet a choice. If a thrust at foe 1 was chosen by a tap, the
    // spell goes to foe 1; if the pointer merely rests on him, the player still has to pick.
    const bool isChosen = command == CombatCommand::Cast && _held.How != HeldAction::By::Pointing;
    // _held must be read before Set empties it, and the foe must be stored before the command goes
    // out, because Begin looks for him once the spell waits for its target.
    _plans.SpellGoesTo = isChosen ? _held.Foe : std::nullopt;
    Set({});
    _hand.Command(command);
    Changed.Raise();
}

void EnhancedCombatController::Describe(CombatCommand command) const
{
    if (const auto words = CombatCommands::HelpRecordFor(CombatCommands::ActionIdFor(command)))
        _fight.Host->ShowDialog(*words);
}

void EnhancedCombatController::PointAtFoe(std::optional<EnemyIndex> foe)
{
    const CombatEncounter& fight = _fight.Encounter();
    if (foe && static_cast<std::size_t>(*foe) < fight.Enemies.size())
        Point(fight.EnemyAt(*foe)->Cell, RosterIdentity{static_cast<int>(*foe), false});
    else
        Point({}, {});
    // Point replaces the whole focus and so resets IsRow. It has to be set afterwards, and Changed
    // raised again for those who read it.
    _focus.IsRow = foe.has_value();
    Changed.Raise();
}

void EnhancedCombatController::ShowSheet()
{
    if (!_isTouch && Ready())
        _hand.ShowSheet();
}

bool EnhancedCombatController::Key(int scancode)
{
    constexpr int enter = 28, pack = 25, sheet = 35;
    if (!_fight.Board->IsEnhanced || Picking())
        return false;
    switch (scancode) {
    // Escape undoes one thing at a time: first the members acting alone, then the held action.
    // With neither, the key is left to the rest of the game.
    case CombatCommands::EscapeId:
        if (_hand.MembersActAlone())
            Stone(CombatCommand::AutoResolve, true);
        else if (_held.Action)
            Cancel();
        else
            return false;
        return true;
    case enter:
        Confirm();
        return true;
    case pack:
        Stone(CombatCommand::CharacterScreen, true);
        return true;
    case sheet:
        ShowSheet();
        return true;
    case CombatCommands::RestId:
    case CombatCommands::AutoResolveId:
    case CombatCommands::DefendId:
    case CombatCommands::BackOrRetreatId:
    case CombatCommands::CastId:
        Stone(CombatCommands::For(scancode), true);
        return true;
    case CombatCommands::CharacterScreenId: // the hidden old menu would hear them
    case CombatCommands::ShootId:
    case CombatCommands::InspectId:
        return true;
    default:
        return false;
    }
}

// ---- The model for the display

/// All lines of a turn appear together, when nothing moves any more.
std::size_t EnhancedCombatController::RevealedLines()
{
    const std::size_t all = _fight.Runtime->State.Log.Count();
    const double now = FrameLoop::Current().Now().realSeconds;
    if (all > _linesShown && !_linesCameAt)
        _linesCameAt = now;
    // The clock starts at the first call that sees a new line. With 5 lines shown and 8 in the log
    // at second 20, the result stays 5 until the arena is still and the minimum time since 20 is
    // over, then it is 8. A ninth line that comes meanwhile doesn't restart the clock.
    // _linesCameAt is read only when there are new lines, and then it is set.
    if (all <= _linesShown || (!_fight.Game->Arena->IsBusy() && now - *_linesCameAt >= _layout.LogRevealMinSeconds)) {
        _linesShown = all;
        _linesCameAt.reset();
    }
    return _linesShown;
}

std::shared_ptr<const CombatHudModel> EnhancedCombatController::Model(int logLines)
{
    if (_fight.Runtime->State.HasEnded)
        return nullptr;
    CombatHudModelBuilder::Moment moment{.Forecast = Current(), .LogLines = logLines, .LogUpTo = RevealedLines()};
    // Acting can't be null here, because a forecast exists only when a member is ready.
    if (moment.Forecast && IsBlow(_held.Action))
        moment.Alternative = ForecastOf(*Acting(), _held.Action == Thrust ? Swing : Thrust);
    // Shift turns a click into a swing, so the forecast under the mouse shows the swing while the
    // key is down. If the swing isn't allowed, the thrust stays in front.
    if (!_isTouch && _held.Action == Thrust && _held.How == HeldAction::By::Pointing && moment.Alternative &&
        moment.Alternative->Allowed && _fight.Game->Keys->Shift())
        std::swap(moment.Forecast, moment.Alternative);
    const bool isFoe = _focus.Who && !_focus.Who->IsParty;
    // The target of the forecast goes before the foe under the pointer. A negative TargetSlot
    // means that the forecast has no foe. While the pointer is on a row of the list, no foe's card
    // is asked for.
    if (!_focus.IsRow && moment.Forecast && moment.Forecast->TargetSlot >= 0)
        moment.CardFoe = EnemyIndex(moment.Forecast->TargetSlot);
    else if (!_focus.IsRow && !_isTouch && isFoe)
        moment.CardFoe = EnemyIndex(_focus.Who->Slot);
    if (!_isTouch && _focus.Who && _focus.Who->IsParty)
        moment.CardHero = _focus.Who->Slot;
    if (Picking() && !_hand.MembersActAlone())
        moment.ChanceToHit = [this](const Combatant& enemy) { return _hand.Aim().HitChance(enemy); };

    auto model = std::make_shared<CombatHudModel>(
        CombatHudModelBuilder::Build(*_fight.Runtime, _fight.Board->Marks->Marks(), moment));
    model->AutoRunning = _hand.MembersActAlone();
    model->Waiting = Ready() != nullptr;
    const FightAim& aim = _hand.Aim();
    if (const std::string name = aim.Name(); !name.empty())
        model->Sentence = UiTemplates::Format(
            aim.SeeksGround() ? UiTemplates::HudChooseSquare : UiTemplates::HudChooseTarget, {{"action", name}});
    return model;
}

} // namespace Quillmere
