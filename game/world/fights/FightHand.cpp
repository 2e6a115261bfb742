/*
 * Runs the turns of the party's members and turns the player's input into orders for the fight.
 * Clicks, menu commands and requests for the pack or sheet don't act at once: each puts an Order
 * into _orders, and the loop in TakeTurnAsync awaits one, carries it out and asks again until the
 * turn is over or the party has fled. A click is carried out by the Do overload for whatever
 * FightAim has armed. When the members act alone, the loop plays each turn without asking. PutAway
 * cuts the ties to menus and board when the fight is done.
 */
#include "game/world/fights/FightHand.hpp"

#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/spells/SpellCastTail.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/world/fights/InspectionPage.hpp"

namespace Quillmere {

FightHand::FightHand(Fight& fight) : _fight(fight), _game(fight.Game)
{
    // The board keeps a callback that holds this object, which is why PutAway has to clear it.
    _fight.Board->RingedCells = [this] { return _aim.MarkedCells(); };
}

// ---- Turns

Task<> FightHand::TakeTurnAsync(CombatantPtr member)
{
    const FightPanels& panels = _fight.Runtime->Panels;
    _fight.BeginTurn();
    Plans.Held = {};
    Plans.IsNewTurn = true;
    // The number lets the menu tell one turn's question from the next; see Question in Connect.
    _turn++;
    // Not awaited, so the player can give orders while the view still moves to the member.
    Forget(_game->Arena->LookAtAsync(member), Logger::For<FightHand>());
    _game->Menu->SetCapabilities(panels.WhyNotShoot(*member) == CombatCapability::ShootRefusal::None,
                                 panels.WhyNotCast(*member) == CombatCapability::CastRefusal::None);
    _game->Arena->Redraw();
    // One order need not end the turn: arming a shot or a failed dialogue leaves the member
    // acting, and the loop asks again.
    while (_fight.Orders().Acting() && !_flight) {
        _isObeying = false;
        if (!_membersActAlone)
            OpenMenu(); // this may let the members act by themselves at once
        try {
            // Checked anew, because OpenMenu may just have switched the members to acting alone.
            if (_membersActAlone) {
                co_await ResolveTurnAsync(member);
            } else {
                const Order order = co_await NextOrderAsync();
                // Set only once an order has arrived. From here Waiting gives null until the next
                // round, so nobody is told that the fight awaits input.
                _isObeying = true;
                co_await order();
                // Only an order that ended the turn is shown here.
                if (!_fight.Orders().Acting())
                    _fight.Show();
            }
        } catch (const Errors::Cancelled&) {
            // Abandoning the fight has to unwind the whole flow, so it must not be swallowed by
            // the handler below.
            throw;
        } catch (...) { // an error only costs this turn
            ReportLostError(Logger::For<FightHand>(), std::current_exception());
            // Ends the loop as well, so a failing order can't be tried over and over.
            _fight.Orders().EndTurn();
        }
        _fight.Left.ThrowIfCancelled();
    }
    // Read before Disarm clears it. Disarm must in turn come before OpenMenu, which does nothing
    // while a shot is armed.
    const bool hasShot = _aim.As<Armed::Shot>();
    Disarm();
    if (hasShot) {
        co_await _fight.CalmAsync();
        OpenMenu(); // it comes back when the shot has landed
    }
}

auto FightHand::NextOrderAsync() -> Task<Order>
{
    // A command that interrupted the members acting alone comes first. It is wrapped as an order,
    // so the loop treats it like one that the player gave just now.
    if (const auto command = std::exchange(_waiting, {}))
        return Start([=, this] { return Order([=, this] { return ObeyAsync(*command); }); });
    // The question is put before Asked is raised, so a listener can answer at once.
    const Task<Order> order = _orders.Ask(_fight.Left);
    Asked.Raise();
    return order;
}

void FightHand::OpenMenu()
{
    // Connects at the first opening, and again only if the connections have been cleared.
    if (_heard.empty())
        Connect();
    // While a shot is armed the quarrel menu stands in place of this one.
    if (_aim.As<Armed::Shot>() || _game->Menu->IsOpen())
        return;
    _game->Quarrels->Close();
    _game->Menu->Open();
}

void FightHand::Connect()
{
    // While a thing is aimed or a decoy awaits its cell, the menu's buttons are ignored; Escape
    // likewise won't drop such a decoy.
    _game->Menu->IgnoresButtons = [this] {
        const auto* const spell = _aim.As<Armed::Spell>();
        return _aim.As<Armed::Thing>() || (spell && spell->LooksLike);
    };
    // Gives the menu a number for what is being asked. In turn 3 that is 3 while an order is
    // awaited, -1 while the members act alone, and 0 while an order is set or being carried out.
    _game->Menu->Question = [this] {
        constexpr int takeOver = -1;
        return Waiting() ? _turn : _membersActAlone ? takeOver : 0;
    };
    const auto help = [host = _fight.Host](int dialog) { host->ShowDialog(dialog); };
    _heard.push_back(_game->Menu->CommandIssued.Connect([this](CombatCommand command) { Command(command); }));
    _heard.push_back(_game->Menu->HelpRequested.Connect(help));
    _heard.push_back(_game->Quarrels->HelpRequested.Connect(help));
    _heard.push_back(_game->Quarrels->QuarrelChosen.Connect([this](int kind) { ChooseQuarrel(kind); }));
    // The quarrel menu also serves as the display when members act alone, so cancelling it means
    // taking over. PutQuarrelsAway then matters only if a shot is armed.
    _heard.push_back(_game->Quarrels->Cancelled.Connect([this] {
        TakeOver();
        PutQuarrelsAway();
    }));
}

void FightHand::PutAway()
{
    // Cleared first, so signals raised while the menus close no longer reach this object.
    _heard.clear();
    _orders.Cancel();
    _fight.Board->RingedCells = {};
    Disarm();
    _resolving = nullptr;
    _game->Quarrels->Close();
    // Like the board's callback, these two hold this object and must not stay behind in the menu.
    _game->Menu->IgnoresButtons = {};
    _game->Menu->Question = {};
    _game->Menu->Close();
}

void FightHand::Command(CombatCommand command)
{
    if (command == CombatCommand::AutoResolve) {
        LetMembersAct();
    } else if (_membersActAlone) {
        TakeOver();
        // No order is awaited while the members act alone, so the command is kept until
        // NextOrderAsync fetches it.
        _waiting = command;
    } else {
        _orders.Set([this, command] { return ObeyAsync(command); });
    }
}

void FightHand::LetMembersAct()
{
    if (!_fight.Encounter().AutoResolveAllowed(_fight.Runtime->State.Board.Grid)) {
        Logger::For<FightHand>().LogDebug("Auto-resolve refused: this fight has an objective, or beams.");
        return;
    }
    _membersActAlone = true;
    // The empty order does nothing but wake the loop, which then finds the flag set. The flag must
    // therefore be set first.
    _orders.Set([] { return Task<>(); });
}

/// Lets a member act by himself.
Task<> FightHand::ResolveTurnAsync(CombatantPtr member)
{
    Disarm();
    // An enhanced board keeps the ordinary menu; otherwise the quarrel menu takes its place,
    // opened once and left open for the following turns.
    if (_fight.Board->IsEnhanced) {
        OpenMenu(); // its keys let the player take over again
    } else {
        _game->Menu->Close();
        if (!_game->Quarrels->IsOpen())
            _game->Quarrels->OpenForAutoResolve();
    }
    _resolving = member;
    co_await _fight.LetActAsync(member);
    // A fleeing fighter keeps the facing of his flight instead of being turned back to his target.
    if (!member->Has(CombatantFlags::Fleeing))
        _fight.Encounter().FaceTarget(*member);
    _fight.Orders().EndTurn();
}

CombatantPtr FightHand::Waiting() const
{
    // An order that is set but not yet taken also counts as no longer waiting.
    return _isObeying || _membersActAlone || _orders.IsSet() ? nullptr : Acting();
}

void FightHand::Inspect(CombatantPtr enemy)
{
    // The enemy's cell is read when the order runs, not when it is given, and the captured pointer
    // keeps the enemy alive until then.
    _orders.Set([=, this] {
        _aim.Arm(Armed::Look());
        return ClickAsync({enemy, enemy->Cell});
    });
}

void FightHand::OpenPack()
{
    _orders.Set([this] { return OpenPackAsync(); });
}

void FightHand::ShowSheet()
{
    _orders.Set([this] { return ShowSheetAsync(); });
}

// ---- Commands

Task<> FightHand::ObeyAsync(CombatCommand command)
{
    FightOrders& orders = _fight.Orders();
    const auto acting = Acting();
    switch (command) {
    case CombatCommand::Rest:
        orders.Rest();
        break;
    case CombatCommand::Defend:
        orders.Defend();
        break;
    case CombatCommand::Shoot:
        // Asked again at this point, because the menu's buttons were set only at the start of the
        // turn.
        if (_fight.Runtime->Panels.WhyNotShoot(*acting) == CombatCapability::ShootRefusal::None)
            ChooseQuarrel(Quarrels::AnyKind);
        break;
    case CombatCommand::Cast:
        co_await CastAsync(0);
        break;
    case CombatCommand::BackOrRetreat:
        // With the quarrel menu open this command must not make the party run.
        if (!_game->Quarrels->IsOpen())
            co_await RunAwayAsync();
        break;
    case CombatCommand::AbortGame:
        if (_game->Keys->IsPressed(GameAction::Ctrl))
            co_await GiveUpAsync();
        break;
    case CombatCommand::CharacterScreen:
        if (!_game->Keys->Shift()) {
            co_await OpenPackAsync();
        } else {
            co_await ShowSheetAsync();
            // Looking at the sheet costs the turn, unless something is armed by then.
            if (!_aim.IsArmed())
                orders.EndTurn();
        }
        break;
    case CombatCommand::Inspect:
        _aim.Arm(Armed::Look());
        // A cursor moved by buttons already points somewhere, so the inspection happens at once
        // and Look is dropped again. Otherwise Look stays armed for the next click. Look is armed
        // before Under is asked, since a spell that seeks bodies would give a fallen fighter.
        if (const auto cursor = _aim.ButtonCursor()) {
            Combatant* const who = _aim.Under(*cursor);
            co_await ClickAsync({who ? who->shared_from_this() : nullptr, *cursor});
            Disarm();
        }
        break;
    case CombatCommand::Escape:
        Escape();
        break;
    default:
        Logger::For<FightHand>().LogDebug("Combat HUD: {0} (id {1}) is not wired yet.", command,
                                          CombatCommands::ActionIdFor(command));
        break;
    }
}

void FightHand::Escape()
{
    // Empty hands, a shot and a decoy whose model is chosen are left as they are. Look and other
    // spells are dropped without cost, and a thing costs the turn.
    const auto* const spell = _aim.As<Armed::Spell>();
    if (_aim.As<Armed::Thing>())
        _fight.Orders().EndTurn(); // taking the thing out of the pack has cost the turn
    else if (!_aim.As<Armed::Look>() && (!spell || spell->LooksLike))
        return;
    Disarm();
}

void FightHand::DropAim()
{
    // Escape ignores an armed shot, so the quarrel menu is put away directly. Anything else goes
    // through Command and so waits its turn as an order.
    if (_aim.As<Armed::Shot>())
        PutQuarrelsAway();
    else if (_aim.IsArmed())
        Command(CombatCommand::Escape);
}

void FightHand::Disarm()
{
    _aim.Arm({});
    // Undoes the blank menu that UseAsync sets while helpers are being placed.
    _game->Menu->SetBlank(false);
}

int FightHand::PortraitOf(const Combatant& member) const
{
    const auto& party = _game->Session->Marching.ActivePartyIndices;
    // The portrait is the character's position in the marching order: with indices 4, 0, 2,
    // character 0 has portrait 1. A character who isn't in the party would give the party's size,
    // here 3.
    return static_cast<int>(std::ranges::find(party, member.Character) - party.begin());
}

Task<> FightHand::ShowSheetAsync()
{
    _game->Menu->Close(); // its buttons would show while the screens fade
    co_await _game->Sheets->ShowSheetAsync(PortraitOf(*Acting()));
    // The fight may have been abandoned while the sheet was open; the menu must not be reopened
    // then.
    _fight.Left.ThrowIfCancelled();
    _game->Menu->Open();
}

Task<> FightHand::OpenPackAsync()
{
    Disarm(); // an armed shot or spell would keep the turn open
    _game->Menu->Close();
    const int thing = co_await _game->Packs->OpenInFightAsync(PortraitOf(*Acting()), _fight.Host->Visit());
    _fight.Left.ThrowIfCancelled();
    _game->Menu->Open();
    // The pack may have changed what the members carry, so they are read again before anything is
    // used.
    _fight.Runtime->Fighters.ReadMembers();
    if (thing != 0)
        co_await UseAsync(thing);
    // Opening the pack costs the turn even if nothing was taken. Only something armed, such as a
    // thing to throw or an amplified spell, keeps it open for the click.
    if (!_aim.IsArmed())
        _fight.Orders().EndTurn();
}

Task<> FightHand::UseAsync(int objectId)
{
    const CombatItemUse* const use = CombatItemUse::For(objectId);
    const GameSession& game = *_game->Session;
    // Returns with nothing armed, so OpenPackAsync ends the turn.
    if (!use)
        co_return;
    // Whether an object works depends on being underground and on the chapter. One that doesn't
    // work skips the aiming and goes to the plain use at the end.
    const bool works = use->Works(game.Place.CurrentZoneUnderground, game.Progress.Chapter);
    if (works && use->Effect == CombatItemUse::Effect::CastSpell && !_game->Files->Spells.Find(use->SpellId)) {
        Logger::For<FightHand>().LogDebug(
            "Combat item {0} casts spell {1}, which is not in the catalogue; not arming target selection.", objectId,
            use->SpellId);
        co_return;
    }
    const bool calls = use->Effect == CombatItemUse::Effect::Summon;
    if (works && use->Effect == CombatItemUse::Effect::AmplifiedCast) {
        co_await CastAsync(objectId);
    } else if (works && (calls || use->Targeting != CombatItemUse::Targeting::None)) {
        _aim.Arm(Armed::Thing{objectId});
        _game->Menu->SetBlank(calls);
        // Helpers take two kinds of Use: this one without a target, then one for each cell
        // clicked, from Do.
        if (calls)
            _fight.Orders().Use(objectId, {}); // calls the helpers, whose cells the player then chooses
    } else {
        _fight.Orders().Use(objectId, {});
    }
}

/// `amplifier` is an object that makes the spell stronger, 0 for none. It is spent once a spell is chosen.
Task<> FightHand::CastAsync(int amplifier)
{
    const CombatantPtr acting = Acting();
    if (_fight.Runtime->Panels.WhyNotCast(*acting) != CombatCapability::CastRefusal::None)
        co_return;
    Disarm();
    // School shares ownership with the fighter but points at his SpellSchool, so the spell screen
    // can change it in place and the fighter lives as long as the pointer does.
    const auto choice = co_await _game->Spells->ChooseInFightAsync(
        {.PartySlot = PortraitOf(*acting),
         .FightActorCount = static_cast<int>(_fight.Encounter().Party.size()),
         .Caster = std::make_shared<const CombatPanelContent>(_fight.Runtime->Panels.StatsOf(*acting)),
         .School = std::shared_ptr<int>(acting, &acting->SpellSchool)});
    _fight.Left.ThrowIfCancelled();
    _game->Menu->Open();
    // A power below 1 counts as no choice. Leaving here spends no amplifier and arms nothing.
    if (!choice || choice->Power < 1)
        co_return;
    if (amplifier != 0)
        _fight.Orders().Use(amplifier, {});
    _aim.Arm(Armed::Spell{choice->SpellId, choice->Power});
}

Task<> FightHand::RunAwayAsync()
{
    const auto [escaped, dialog] = _fight.Orders().Retreat();
    // Setting _flight ends the loop in TakeTurnAsync. A failed attempt only brings its dialogue.
    if (escaped)
        _flight = dialog;
    else
        co_await _fight.SayAndLogAsync(dialog);
}

Task<> FightHand::GiveUpAsync()
{
    IGameFlow* const flow = _game->Flow();
    const int choice = co_await _game->Dialogs->ShowChoiceIndexById(CombatCommands::AbortGameDialogId, _fight.Left);
    _fight.Left.ThrowIfCancelled();
    if (choice == 0 && flow)
        co_await flow->ShowMainMenu(); // this closes the zone, and the fight with it
}

void FightHand::ChooseQuarrel(int kind)
{
    const CombatantPtr acting = Acting();
    // Reached from the quarrel menu's signal as well as from orders, so there may be no acting
    // member, or the members may act alone.
    if (!acting || _membersActAlone)
        return;
    if (kind != Quarrels::AnyKind) {
        acting->RememberedQuarrelKind = kind;
        _aim.Arm(Armed::Shot{kind});
        Logger::For<FightHand>().LogDebug(
            "Shoot menu: quarrel kind {0} (id {1}) selected; click a target on the field to fire.", kind,
            CombatMenuSlots::ActionIdFor(kind));
        return;
    }
    // Counts the quarrels of kinds 0 to 7. The initial choice is made from these and from the kind
    // that the fighter used last.
    std::array<int, 8> counts;
    for (int each = 0; each < std::ssize(counts); each++)
        counts[each] = _fight.Runtime->Fighters.QuarrelsOf(*acting, each);
    const int chosen = CombatMenuSlots::InitialQuarrelKind(acting->RememberedQuarrelKind, counts);
    _aim.Arm(Armed::Shot{chosen});
    _game->Menu->Close();
    _game->Quarrels->Open(counts, chosen);
}

void FightHand::PutQuarrelsAway()
{
    // Without an armed shot the quarrel menu may be showing the members acting alone, and must
    // stay.
    if (!_aim.As<Armed::Shot>())
        return;
    _aim.Arm({});
    _game->Quarrels->Close();
    _game->Menu->Open();
}

// ---- Clicks

CombatantPtr FightHand::Acting() const
{
    Combatant* const acting = _fight.Orders().Acting();
    // A shared pointer is given so that the fighter survives the waits in the flows that use it.
    return acting ? acting->shared_from_this() : nullptr;
}

void FightHand::Click(CombatantPtr who, bool isPrimary)
{
    if (who)
        _orders.Set([=, this] { return ClickAsync({who, who->Cell, isPrimary}); });
}

void FightHand::Click(BoardCell cell)
{
    _orders.Set([=, this] { return ClickAsync({.Cell = cell}); });
}

Task<> FightHand::ClickAsync(Target at)
{
    // The Do overloads take the armed value by copy, so they can arm something else or disarm
    // without losing what they work with.
    return std::visit([&](const auto& armed) { return Do(armed, at); }, _aim.What());
}

Task<> FightHand::Do(Armed::Nothing, Target at)
{
    FightOrders& orders = _fight.Orders();
    const CombatantPtr acting = Acting();
    if (!at.Who) {
        // A cell without a way is ignored, and the turn goes on.
        if (!_fight.Runtime->Forecasts.WayTo(*acting, at.Cell).empty())
            orders.MoveTo(at.Cell);
    } else if (at.Who == acting) {
        const auto [health, stamina] = _fight.Runtime->Fighters.PoolOf(*acting);
        // Health and stamina count together: 30 of 40 health and 10 of 20 stamina are passed as 40
        // of 60. Any click but the primary one defends whatever the sums are.
        if (!at.IsPrimary || DefendAction::LeftClickDefends(health.Base + stamina.Base, health.Max + stamina.Max))
            orders.Defend();
        else
            orders.Rest();
    } else if (_aim.IsLivingEnemy(*at.Who)) {
        if (at.IsPrimary)
            orders.Thrust(*at.Who);
        else
            orders.Swing(*at.Who);
    }
    return {};
}

Task<> FightHand::Do(Armed::Look, Target at)
{
    // A click on empty ground costs nothing and leaves Look armed for another try.
    if (!at.Who || !_fight.Encounter().IndexOf(*at.Who))
        co_return;
    co_await InspectionPage::ShowAsync(_fight, Acting(), at.Who);
    Disarm();
    _fight.Orders().EndTurn();
}

Task<> FightHand::Do(Armed::Shot shot, Target at)
{
    // The shot is not disarmed here, because TakeTurnAsync must still see it to wait for the
    // landing before the menu returns.
    if (at.Who)
        _fight.Orders().Shoot(*at.Who, shot.QuarrelKind);
    return {};
}

Task<> FightHand::Do(Armed::Spell spell, Target at)
{
    // The first click of a decoy picks the fighter to copy and casts nothing; a fighter whom the
    // spell can't take changes nothing. The second click comes past this branch with LooksLike
    // set.
    if (SpellCastTail::PlacesDecoy(spell.Id) && !spell.LooksLike) {
        if (at.Who && _aim.Takes(spell, *Acting(), at.Who.get(), at.Cell))
            _aim.Arm(Armed::Spell{spell.Id, spell.Power, at.Who});
        return {};
    }
    // For a decoy the target is the copied fighter, while the cell is the one just clicked.
    Combatant* const target = spell.LooksLike ? spell.LooksLike.get() : at.Who.get();
    _fight.Orders().Cast(spell.Id, spell.Power, {target, at.Cell});
    return {};
}

Task<> FightHand::Do(Armed::Thing thing, Target at)
{
    _fight.Orders().Use(thing.ObjectId, {at.Who.get(), at.Cell});
    // The turn stays open as long as helpers are left to place, and the Thing stays armed for the
    // next cell.
    if (_fight.Orders().Acting())
        _game->Arena->Redraw(); // one helper has a place, and others wait for theirs
    return {};
}

void FightHand::Face(BoardCell cell)
{
    const CombatantPtr acting = Acting();
    // The direction is taken from the difference of the cells. When it gives none, or the fighter
    // already faces that way, nothing is redrawn.
    const auto octant = acting ? ArenaFacing::OctantToward(cell - acting->Cell) : std::nullopt;
    if (!octant || acting->FacingOctant == *octant)
        return;
    acting->FacingOctant = *octant;
    _game->Arena->Redraw();
}

std::shared_ptr<const CombatPanelContent> FightHand::Panel(CombatantPtr pointedAt) const
{
    // _resolving is still set after the member's turn, so the flag is checked too; once the player
    // takes over, the panel follows the aim again.
    return _resolving && _membersActAlone
               ? std::make_shared<const CombatPanelContent>(_fight.Runtime->Panels.StatsOf(*_resolving))
               : _aim.Panel(pointedAt.get());
}

} // namespace Quillmere
