#include "game/world/fights/FightHand.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/rules/shots/SpellAims.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/spells/SpellCastTail.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/ICombatMenu.hpp"
#include "game/world/fights/IShootMenu.hpp"
#include "game/world/fights/InspectionPage.hpp"
#include "game/world/fights/TurnMarks.hpp"

namespace Quillmere {

FightHand::FightHand(std::shared_ptr<RunningFight> fight) : _fight(std::move(fight))
{
    _fight->Board->Marked = [this] { return MarkedCells(); };
}

// ---- Turns

Task<> FightHand::TakeTurnAsync(CombatantPtr member)
{
    const FightPanels& panels = _fight->Runtime->Panels;
    _fight->BeginTurn();
    Forget(_game->Arena->LookAtAsync(member), Logger::For<FightHand>());
    _game->Menu->SetCapabilities(panels.WhyNotShoot(*member) == CombatCapability::ShootRefusal::None,
                                 panels.WhyNotCast(*member) == CombatCapability::CastRefusal::None);
    _game->Arena->Redraw();
    while (_fight->Orders().Acting() && !_flight) {
        _isObeying = false;
        if (!_leavesItToThem)
            OpenMenu(); // which may leave it to them at once
        try {
            if (_leavesItToThem) {
                co_await ResolveTurnAsync(member);
            } else {
                const Order order = co_await NextOrderAsync();
                _isObeying = true;
                co_await order();
                if (!_fight->Orders().Acting())
                    _fight->Show();
            }
        } catch (const Errors::Cancelled&) {
            throw;
        } catch (...) { // it costs this turn alone
            ReportLostError(Logger::For<FightHand>(), std::current_exception());
            _fight->Orders().EndTurn();
        }
        _fight->Left.ThrowIfCancelled();
    }
    if (std::holds_alternative<Armed::Shot>(_armed)) {
        co_await _fight->CalmAsync();
        PutQuarrelsAway(); // the stones come back when it has hit
    }
    Disarm();
}

auto FightHand::NextOrderAsync() -> Task<Order>
{
    if (const int command = std::exchange(_waiting, 0))
        return Start([=, this] { return Order([=, this] { return ObeyAsync(command); }); });
    const Task<Order> order = _orders.Ask(_fight->Left);
    Asked.Raise();
    return order;
}

void FightHand::OpenMenu()
{
    if (_heard.empty())
        Connect();
    if (std::holds_alternative<Armed::Shot>(_armed) || _game->Menu->IsOpen())
        return;
    _game->Quarrels->Close();
    _game->Menu->Open();
}

void FightHand::Connect()
{
    _game->Menu->IgnoresButtons = [this] {
        const auto* const spell = std::get_if<Armed::Spell>(&_armed);
        return std::holds_alternative<Armed::Thing>(_armed) || (spell && spell->LooksLike);
    };
    const auto help = [stage = _fight->Stage](int dialog) { stage->ShowDialog(dialog); };
    _heard.push_back(_game->Menu->CommandIssued.Connect([this](int actionId) { Command(actionId); }));
    _heard.push_back(_game->Menu->HelpRequested.Connect(help));
    _heard.push_back(_game->Quarrels->HelpRequested.Connect(help));
    _heard.push_back(_game->Quarrels->QuarrelChosen.Connect([this](int kind) { ChooseQuarrel(kind); }));
    _heard.push_back(_game->Quarrels->Cancelled.Connect([this] {
        TakeItBack();
        PutQuarrelsAway();
    }));
}

void FightHand::PutAway()
{
    _heard.clear();
    _orders.Cancel();
    _fight->Board->Marked = {};
    Disarm();
    _resolving = nullptr;
    _game->Quarrels->Close();
    _game->Menu->IgnoresButtons = {};
    _game->Menu->Close();
}

void FightHand::Command(int actionId)
{
    if (actionId == CombatCommands::AutoResolveId) {
        LeaveItToThem();
    } else if (_leavesItToThem) {
        TakeItBack();
        _waiting = actionId;
    } else {
        _orders.Set([this, actionId] { return ObeyAsync(actionId); });
    }
}

void FightHand::LeaveItToThem()
{
    if (_fight->Encounter().ObjectiveExitRow) {
        Logger::For<FightHand>().LogDebug("Auto-resolve refused: this fight has an objective.");
        _orders.Set([this] { return RefuseAutoAsync(); });
        return;
    }
    _leavesItToThem = true;
    _orders.Set([] { return Task<>(); });
}

/// On the page that else says what the stone is for.
Task<> FightHand::RefuseAutoAsync()
{
    const std::string why =
        UiTemplates::Format(UiTemplates::HudJoin, {{"a", UiTemplates::Format(UiTemplates::HudStoneAuto)},
                                                   {"b", UiTemplates::Format(UiTemplates::EnhancedAvailAutoRefused)}});
    co_await ShowOwnWords(_game->Dialogs, *CombatCommands::HelpRecordFor(CombatCommands::AutoResolveId), why,
                          _fight->Left);
    _fight->Left.ThrowIfCancelled();
}

/// One turn of somebody whom the player has let go.
Task<> FightHand::ResolveTurnAsync(CombatantPtr member)
{
    Disarm();
    if (_fight->Board->IsEnhanced) {
        OpenMenu(); // whose keys can stop it
    } else {
        _game->Menu->Close();
        if (!_game->Quarrels->IsOpen())
            _game->Quarrels->OpenForAutoResolve();
    }
    _resolving = member;
    co_await _fight->LetActAsync(member);
    if (!member->Has(CombatantFlags::Fleeing))
        _fight->Encounter().FaceTarget(*member);
    _fight->Orders().EndTurn();
}

CombatantPtr FightHand::Waiting() const
{
    return _isObeying || _leavesItToThem || _orders.IsSet() ? nullptr : Acting();
}

void FightHand::Inspect(CombatantPtr enemy)
{
    _orders.Set([=, this] {
        Arm(Armed::Look());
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

Task<> FightHand::ObeyAsync(int actionId)
{
    FightOrders& orders = _fight->Orders();
    const auto acting = Acting();
    switch (CombatCommands::For(actionId)) {
    case CombatCommand::Rest:
        orders.Rest();
        break;
    case CombatCommand::Defend:
        orders.Defend();
        break;
    case CombatCommand::Shoot:
        if (_fight->Runtime->Panels.WhyNotShoot(*acting) == CombatCapability::ShootRefusal::None)
            ChooseQuarrel(Quarrels::AnyKind);
        break;
    case CombatCommand::Cast:
        co_await CastAsync(0);
        break;
    case CombatCommand::BackOrRetreat:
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
            if (!IsArmed())
                orders.EndTurn();
        }
        break;
    case CombatCommand::Inspect:
        Arm(Armed::Look());
        if (_cursor && _cursorIsByButtons) {
            Combatant* const who = Under(*_cursor);
            co_await ClickAsync({who ? who->shared_from_this() : nullptr, *_cursor});
            Disarm();
        }
        break;
    case CombatCommand::Escape:
        Escape();
        break;
    default:
        Logger::For<FightHand>().LogDebug("Combat HUD: {0} (id {1}) is not wired yet.", CombatCommands::For(actionId),
                                          actionId);
        break;
    }
}

void FightHand::Escape()
{
    if (std::holds_alternative<Armed::Thing>(_armed))
        _fight->Orders().EndTurn();                   // he has looked for it
    if (!std::holds_alternative<Armed::Shot>(_armed)) // its own menu is left by its own stone
        Disarm();
}

void FightHand::DropAim()
{
    if (std::holds_alternative<Armed::Shot>(_armed))
        PutQuarrelsAway();
    else if (IsArmed())
        Command(CombatCommands::EscapeId);
}

void FightHand::Arm(Weapon armed)
{
    _armed = std::move(armed);
    _fight->Board->Marks->IsArmed = IsArmed();
}

void FightHand::Disarm()
{
    Arm({});
    _game->Menu->SetBlank(false);
}

int FightHand::PortraitOf(const Combatant& member) const
{
    const auto& party = _game->Session->Marching.ActivePartyIndices;
    return static_cast<int>(std::ranges::find(party, member.Character) - party.begin());
}

Task<> FightHand::ShowSheetAsync()
{
    co_await _game->Sheets->ShowSheetAsync(PortraitOf(*Acting()));
    _fight->Left.ThrowIfCancelled();
    _game->Menu->Open();
}

Task<> FightHand::OpenPackAsync()
{
    Disarm(); // else what was armed before would give the turn back
    const int thing = co_await _game->Packs->OpenInFightAsync(PortraitOf(*Acting()), _fight->Stage->Visit());
    _fight->Left.ThrowIfCancelled();
    _game->Menu->Open();
    _fight->Runtime->Fighters.ReadMembers();
    if (thing != 0)
        co_await UseAsync(thing);
    if (!IsArmed())
        _fight->Orders().EndTurn();
}

Task<> FightHand::UseAsync(int objectId)
{
    const CombatItemUse* const use = CombatItemUse::For(objectId);
    const GameSession& game = *_game->Session;
    if (!use)
        co_return;
    const bool works = use->Works(game.Place.CurrentZoneUnderground, game.Progress.Chapter);
    const bool calls = use->Effect == CombatItemUse::Effect::Summon;
    if (works && use->Effect == CombatItemUse::Effect::AmplifiedCast) {
        co_await CastAsync(objectId);
    } else if (works && (calls || use->Targeting != CombatItemUse::Targeting::None)) {
        Arm(Armed::Thing{objectId});
        _game->Menu->SetBlank(calls);
    } else {
        _fight->Orders().Use(objectId, {});
    }
}

/// The amplifier is an object that makes the spell stronger, 0 for none. It is spent once a spell is chosen.
Task<> FightHand::CastAsync(int amplifier)
{
    const CombatantPtr acting = Acting();
    if (_fight->Runtime->Panels.WhyNotCast(*acting) != CombatCapability::CastRefusal::None)
        co_return;
    Disarm();
    const auto choice = co_await _game->Spells->ChooseInFightAsync(
        {.PartySlot = PortraitOf(*acting),
         .FightActorCount = static_cast<int>(_fight->Encounter().Party.size()),
         .Caster = std::make_shared<const CombatPanelContent>(_fight->Runtime->Panels.StatsOf(*acting)),
         .School = std::shared_ptr<int>(acting, &acting->SpellSchool)});
    _fight->Left.ThrowIfCancelled();
    _game->Menu->Open();
    if (!choice || choice->Power < 1)
        co_return;
    if (amplifier != 0)
        _fight->Orders().Use(amplifier, {});
    Arm(Armed::Spell{choice->SpellId, choice->Power});
}

Task<> FightHand::RunAwayAsync()
{
    const auto [escaped, dialog] = _fight->Orders().Retreat();
    if (escaped)
        _flight = dialog;
    else
        co_await _fight->SayAndLogAsync(dialog);
}

Task<> FightHand::GiveUpAsync()
{
    IGameFlow* const flow = _game->Flow();
    const int choice = co_await _game->Dialogs->ShowChoiceIndexById(CombatCommands::AbortGameDialogId, _fight->Left);
    _fight->Left.ThrowIfCancelled();
    if (choice == 0 && flow)
        co_await flow->ShowMainMenu(); // which ends the zone, and the fight with it
}

void FightHand::ChooseQuarrel(int kind)
{
    const CombatantPtr acting = Acting();
    if (!acting || _leavesItToThem)
        return;
    if (kind != Quarrels::AnyKind) {
        acting->RememberedQuarrelKind = kind;
        Arm(Armed::Shot{kind});
        return;
    }
    std::array<int, 8> counts;
    for (int each = 0; each < std::ssize(counts); each++)
        counts[static_cast<std::size_t>(each)] = _fight->Runtime->Fighters.QuarrelsOf(*acting, each);
    const int chosen = CombatMenuSlots::InitialQuarrelKind(acting->RememberedQuarrelKind, counts);
    Arm(Armed::Shot{chosen});
    _game->Menu->Close();
    _game->Quarrels->Open(counts, chosen);
}

void FightHand::PutQuarrelsAway()
{
    if (!std::holds_alternative<Armed::Shot>(_armed))
        return;
    Arm({});
    _game->Quarrels->Close();
    _game->Menu->Open();
}

// ---- Clicks

CombatantPtr FightHand::Acting() const
{
    Combatant* const acting = _fight->Orders().Acting();
    return acting ? acting->shared_from_this() : nullptr;
}

Combatant* FightHand::Under(BoardCell cell) const
{
    const auto* const spell = std::get_if<Armed::Spell>(&_armed);
    const bool seeksBodies =
        spell && SpellTargetingRules::AimOf(TargetingOf(*spell)) == SpellTargetingRules::Aim::DownedActor;
    return seeksBodies ? _fight->Encounter().BodyAt(cell) : _fight->Encounter().LiveCombatantAt(cell);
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

Task<> FightHand::ClickAsync(Aim aim)
{
    return std::visit([&](const auto& armed) { return Do(armed, aim); }, _armed);
}

Task<> FightHand::Do(Armed::Nothing, Aim aim)
{
    FightOrders& orders = _fight->Orders();
    const CombatantPtr acting = Acting();
    if (!aim.Who) {
        if (!_fight->Runtime->Forecasts.WayTo(*acting, aim.Cell).empty())
            orders.MoveTo(aim.Cell);
    } else if (aim.Who == acting) {
        const auto [health, stamina] = _fight->Runtime->Fighters.PoolOf(*acting);
        if (!aim.IsPrimary || DefendAction::LeftClickDefends(health.Base + stamina.Base, health.Max + stamina.Max))
            orders.Defend();
        else
            orders.Rest();
    } else if (IsLivingEnemy(*aim.Who)) {
        if (aim.IsPrimary)
            orders.Thrust(*aim.Who);
        else
            orders.Swing(*aim.Who);
    }
    return {};
}

Task<> FightHand::Do(Armed::Look, Aim aim)
{
    if (!aim.Who || !_fight->Encounter().IndexOf(*aim.Who))
        co_return;
    co_await InspectionPage::ShowAsync(_fight, Acting(), aim.Who);
    Disarm();
    _fight->Orders().EndTurn();
}

Task<> FightHand::Do(Armed::Shot shot, Aim aim)
{
    if (aim.Who)
        _fight->Orders().Shoot(*aim.Who, shot.QuarrelKind);
    return {};
}

Task<> FightHand::Do(Armed::Spell spell, Aim aim)
{
    if (SpellCastTail::PlacesDecoy(spell.Id) && !spell.LooksLike) {
        if (aim.Who && Takes(spell, *Acting(), aim.Who.get(), aim.Cell))
            Arm(Armed::Spell{spell.Id, spell.Power, aim.Who});
        return {};
    }
    Combatant* const target = spell.LooksLike ? spell.LooksLike.get() : aim.Who.get();
    _fight->Orders().Cast(spell.Id, spell.Power, {target, aim.Cell});
    return {};
}

Task<> FightHand::Do(Armed::Thing thing, Aim aim)
{
    _fight->Orders().Use(thing.ObjectId, {aim.Who.get(), aim.Cell});
    if (_fight->Orders().Acting())
        _game->Arena->Redraw(); // one of several has come
    return {};
}

bool FightHand::IsLivingEnemy(const Combatant& who) const
{
    return !who.IsDead() && _fight->Encounter().IndexOf(who);
}

bool FightHand::HasShotAt(const Combatant& acting, const Combatant& target) const
{
    constexpr int likeAttacks = 0; // spells that fly to an enemy in sight
    return SpellAims::Takes(_fight->Encounter(), _fight->Runtime->State.Board, likeAttacks, acting, target);
}

int FightHand::TargetingOf(const Armed::Spell& spell) const
{
    const auto& spells = _game->Files->Spells.Spells;
    const auto found = spells.find(spell.Id);
    return found == spells.end() ? -1 : found->second.TargetingType;
}

bool FightHand::Takes(const Armed::Spell& spell, const Combatant& acting, const Combatant* who, BoardCell cell) const
{
    const TrapPuzzle& board = _fight->Runtime->State.Board;
    const int type = TargetingOf(spell);
    if (spell.LooksLike)
        return CombatPlacement::AcceptsSummon(board.Grid, cell);
    return SpellTargetingRules::CastsWithoutATarget(type)
               ? SpellAims::Takes(_fight->Encounter(), board, type, cell)
               : who && SpellAims::Takes(_fight->Encounter(), board, type, acting, *who);
}

bool FightHand::IsInReach(const Combatant& acting, const Combatant& who) const
{
    return !_fight->Runtime->Forecasts.WayToThrustAt(acting, who).empty();
}

void FightHand::SetCursor(std::optional<BoardCell> cell, bool isByButtons)
{
    _cursor = _fight->Board->Marks->Cursor = cell;
    _cursorIsByButtons = isByButtons;
}

bool FightHand::TakesCell(BoardCell cell) const
{
    const CombatantPtr acting = Acting();
    const bool looks = std::holds_alternative<Armed::Look>(_armed); // which rings any cell
    return acting && RingFor(*acting, cell) && (!looks || Under(cell));
}

void FightHand::Face(BoardCell cell)
{
    const CombatantPtr acting = Acting();
    const auto octant = acting ? ArenaFacing::OctantToward(cell - acting->Cell) : std::nullopt;
    if (!octant || acting->FacingOctant == *octant)
        return;
    acting->FacingOctant = *octant;
    _game->Arena->Redraw();
}

// ---- What one sees of it

int FightHand::PreviewedQuarrel(const Combatant& acting, int selected) const
{
    return ShootTargetPanel::PreviewedKind(_game->Quarrels->HoveredActionId(), selected, [&](int kind) {
        return _fight->Runtime->Fighters.QuarrelsOf(acting, kind);
    });
}

std::string FightHand::ArmedName() const
{
    if (std::holds_alternative<Armed::Shot>(_armed))
        return UiTemplates::Format(UiTemplates::HudStoneShoot);
    if (const auto* const thing = std::get_if<Armed::Thing>(&_armed))
        return _game->Session->Containers.ObjectInfo()->KindOf(thing->ObjectId).Name;
    const auto* const spell = std::get_if<Armed::Spell>(&_armed);
    const auto& spells = _game->Files->Spells.Spells;
    const auto found = spell ? spells.find(spell->Id) : spells.end();
    return found == spells.end() ? "" : found->second.Name;
}

std::optional<int> FightHand::HitChance(const Combatant& enemy) const
{
    const CombatantPtr acting = Acting();
    const FightPanels& panels = _fight->Runtime->Panels;
    if (!acting || _leavesItToThem)
        return {};
    if (const auto* const shot = std::get_if<Armed::Shot>(&_armed)) {
        const auto aim = HasShotAt(*acting, enemy)
                             ? panels.AimOfShot(*acting, &enemy, PreviewedQuarrel(*acting, shot->QuarrelKind))
                             : std::nullopt;
        return aim ? std::optional(aim->HitChance) : std::nullopt;
    }
    const auto* const spell = std::get_if<Armed::Spell>(&_armed);
    if (!spell || !Takes(*spell, *acting, &enemy, enemy.Cell))
        return {};
    const auto aim = panels.AimOfSpell(*acting, &enemy, spell->Id, spell->Power);
    return aim ? std::optional(aim->HitChance) : std::nullopt;
}

std::shared_ptr<const CombatPanelContent> FightHand::Panel(CombatantPtr pointedAt) const
{
    const FightPanels& panels = _fight->Runtime->Panels;
    const auto show = [](CombatPanelContent content) {
        return std::make_shared<const CombatPanelContent>(std::move(content));
    };
    if (_resolving && _leavesItToThem)
        return show(panels.StatsOf(*_resolving));
    const CombatantPtr acting = Acting();
    if (!acting)
        return nullptr;
    if (const auto* const shot = std::get_if<Armed::Shot>(&_armed)) {
        return show(
            panels.ShotAt(*acting, pointedAt.get(), PreviewedQuarrel(*acting, shot->QuarrelKind), shot->QuarrelKind));
    }
    if (const auto* const spell = std::get_if<Armed::Spell>(&_armed))
        return show(panels.SpellAt(*acting, spell->LooksLike ? nullptr : pointedAt.get(), spell->Id, spell->Power));
    if (std::holds_alternative<Armed::Thing>(_armed))
        return show(SpellTargetPanel::Content("", {}));
    return show(!IsArmed() && pointedAt && IsInReach(*acting, *pointedAt) ? panels.MeleeAgainst(*acting, *pointedAt)
                                                                          : panels.StatsOf(*acting));
}

std::vector<FightBoard::Mark> FightHand::MarkedCells() const
{
    const Combatant* const current = _fight->Encounter().Current;
    std::vector<FightBoard::Mark> marks;
    if (!current || current->IsDead())
        return marks;
    const CombatantPtr acting = Acting();
    const bool isPainted = acting && _fight->Board->IsEnhanced; // with marks that tell more
    if (!isPainted)
        marks.push_back({ArenaOverlayKind::ActingCell, current->Cell});
    const auto* const spell = std::get_if<Armed::Spell>(&_armed);
    if (isPainted && spell && spell->LooksLike)
        marks.push_back({ArenaOverlayKind::PickCell, spell->LooksLike->Cell});
    if (!acting || !_cursor || *_cursor == acting->Cell || (isPainted && !IsArmed()))
        return marks;
    if (const auto ring = RingFor(*acting, *_cursor))
        marks.push_back({*ring, *_cursor});
    else if (_cursorIsByButtons)
        marks.push_back({ArenaOverlayKind::NoneCell, *_cursor});
    return marks;
}

/// What a click there would mean. None when it would mean nothing.
std::optional<ArenaOverlayKind> FightHand::RingFor(const Combatant& acting, BoardCell cell) const
{
    using enum ArenaOverlayKind;
    const Combatant* const who = Under(cell);
    const auto ring = [](ArenaOverlayKind kind, bool isMeant) { return isMeant ? std::optional(kind) : std::nullopt; };
    if (std::holds_alternative<Armed::Look>(_armed))
        return PickCell;
    if (std::holds_alternative<Armed::Shot>(_armed))
        return ring(AimCell, who && HasShotAt(acting, *who));
    if (const auto* const spell = std::get_if<Armed::Spell>(&_armed))
        return ring(spell->LooksLike ? PickCell : AimCell, Takes(*spell, acting, who, cell));
    if (const auto* const thing = std::get_if<Armed::Thing>(&_armed)) {
        if (CombatItemUse::For(thing->ObjectId)->Effect == CombatItemUse::Effect::Summon)
            return ring(PickCell, CombatPlacement::AcceptsSummon(_fight->Runtime->State.Board.Grid, cell));
        return ring(AimCell, who && IsLivingEnemy(*who));
    }
    if (who)
        return ring(TargetCell, IsInReach(acting, *who));
    return ring(MoveCell, !_fight->Runtime->Forecasts.WayTo(acting, cell).empty());
}

} // namespace Quillmere
