#include "game/world/fights/FightHand.hpp"

#include "game/combat/rules/ArenaFacing.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/CombatLineOfFire.hpp"
#include "game/combat/rules/ProjectileInterception.hpp"
#include "game/combat/rules/Quarrels.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/ICombatMenu.hpp"
#include "game/world/fights/IShootMenu.hpp"
#include "game/world/fights/InspectionPage.hpp"

namespace Quillmere {

FightHand::FightHand(std::shared_ptr<RunningFight> fight) : _fight(std::move(fight))
{
    _fight->Board->Marked = [this] { return MarkedCells(); };
}

// ---- Turns

Task<> FightHand::TakeTurnAsync(CombatantPtr member)
{
    const FightPanels& panels = _fight->Runtime->Panels;
    Forget(_game->Arena->LookAtAsync(member), Logger::For<FightHand>());
    _game->Menu->SetCapabilities(panels.WhyNotShoot(*member) == CombatCapability::ShootRefusal::None,
                                 panels.WhyNotCast(*member) == CombatCapability::CastRefusal::None);
    _game->Arena->Redraw();
    while (_fight->Orders().Acting() && !_flight) {
        if (!_leavesItToThem)
            OpenMenu(); // which may leave it to them at once
        if (_leavesItToThem) {
            co_await ResolveTurnAsync(member);
        } else if (const int command = std::exchange(_waiting, 0)) {
            co_await ObeyAsync(command);
        } else {
            const Order order = co_await _orders.Ask(_fight->Left);
            co_await order();
        }
        _fight->Left.ThrowIfCancelled();
    }
}

void FightHand::OpenMenu()
{
    if (_heard.empty())
        Connect();
    _isUnderWay = true;
    if (std::holds_alternative<Armed::Shot>(_armed) || _game->Menu->IsOpen())
        return;
    _game->Quarrels->Close();
    _game->Menu->Open();
}

void FightHand::Connect()
{
    const auto help = [stage = _fight->Stage](int dialog) { stage->ShowDialog(dialog); };
    _heard.push_back(_game->Menu->CommandIssued.Connect([this](int actionId) { Hear(actionId); }));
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
    _armed = {};
    _resolving = _pointedAt = nullptr;
    _game->Quarrels->Close();
    _game->Menu->SetBlank(false);
    _game->Menu->IgnoresButtons = {};
    _game->Menu->Close();
}

void FightHand::Hear(int actionId)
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
        return;
    }
    _leavesItToThem = true;
    _orders.Set([] { return Task<>(); });
}

/// One turn of somebody whom the player has let go.
Task<> FightHand::ResolveTurnAsync(CombatantPtr member)
{
    _armed = {};
    _game->Menu->Close();
    if (!_game->Quarrels->IsOpen())
        _game->Quarrels->OpenForAutoResolve();
    _resolving = member;
    co_await _fight->LetActAsync(member);
    if (!member->Has(CombatantFlags::Fleeing))
        _fight->Encounter().FaceTarget(*member);
    _fight->Orders().EndTurn();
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
        co_return;
    case CombatCommand::BackOrRetreat:
        if (!_game->Quarrels->IsOpen())
            co_await RunAwayAsync();
        co_return;
    case CombatCommand::AbortGame:
        if (_game->Keys->Now().Ctrl)
            co_await GiveUpAsync();
        co_return;
    case CombatCommand::CharacterScreen:
        co_await (_game->Keys->Now().Shift ? ShowSheetAsync() : OpenPackAsync());
        break;
    case CombatCommand::Inspect:
        _armed = Armed::Look();
        co_return;
    default:
        Logger::For<FightHand>().LogDebug("Combat HUD: {0} (id {1}) is not wired yet.", CombatCommands::For(actionId),
                                          actionId);
        co_return;
    }
    if (!orders.Acting()) {
        _armed = {};
        _fight->Show();
    }
}

int FightHand::PortraitOf(const Combatant& member) const
{
    const auto& party = _game->Session->State.ActivePartyIndices;
    return static_cast<int>(std::ranges::find(party, member.Character) - party.begin());
}

Task<> FightHand::ShowSheetAsync()
{
    co_await _game->Sheets->ShowSheetAsync(PortraitOf(*Acting()));
    _fight->Left.ThrowIfCancelled();
    _game->Menu->Open();
    _fight->Orders().EndTurn();
}

Task<> FightHand::OpenPackAsync()
{
    const CombatantPtr acting = Acting();
    const auto distance = [fight = _fight, acting](int from, int to) {
        constexpr int tooFar = 1000;
        const auto find = [&](int character) {
            const auto& party = fight->Encounter().Party;
            const auto found = std::ranges::find_if(
                party, [&](const CombatantPtr& c) { return c->IsPartyMember() && c->Character == character; });
            return found == party.end() ? nullptr : found->get();
        };
        const Combatant* const there = find(to);
        const Combatant* const here = from < 0 ? there : find(from);
        if (!here || !there || (from < 0 && there != acting.get()))
            return tooFar;
        return CombatGrid::ChebyshevDistance(here->Cell, there->Cell);
    };
    const int thing = co_await _game->Packs->OpenInFightAsync(
        PortraitOf(*acting), {.Underground = _game->Session->State.CurrentZoneUnderground,
                              .ClearPoison = [acting] { acting->Clear(CombatantFlags::Poisoned); },
                              .Distance = distance});
    _fight->Left.ThrowIfCancelled();
    _game->Menu->Open();
    _fight->Runtime->Fighters.ReadMembers();
    if (thing == 0)
        _fight->Orders().EndTurn();
}

Task<> FightHand::RunAwayAsync()
{
    const auto [escaped, dialog] = _fight->Orders().Retreat();
    if (escaped)
        _flight = dialog;
    else
        co_await _fight->SayAsync(dialog);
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
        _armed = Armed::Shot{kind};
        return;
    }
    std::array<int, 8> counts;
    for (int each = 0; each < std::ssize(counts); each++)
        counts[static_cast<std::size_t>(each)] = _fight->Runtime->Fighters.QuarrelsOf(*acting, each);
    const int chosen = CombatMenuSlots::InitialQuarrelKind(acting->RememberedQuarrelKind, counts);
    _armed = Armed::Shot{chosen};
    _game->Menu->Close();
    _game->Quarrels->Open(counts, CombatMenuSlots::PageOfKind(chosen, counts));
}

void FightHand::PutQuarrelsAway()
{
    if (!std::holds_alternative<Armed::Shot>(_armed))
        return;
    _armed = {};
    _game->Quarrels->Close();
    _game->Menu->Open();
}

// ---- Clicks

CombatantPtr FightHand::Acting() const
{
    Combatant* const acting = _fight->Orders().Acting();
    return acting ? acting->shared_from_this() : nullptr;
}

void FightHand::Click(CombatantPtr who, bool isPrimary)
{
    if (who)
        _orders.Set([=, this] { return ClickAsync(who, who->Cell, isPrimary); });
}

void FightHand::Click(BoardCell cell)
{
    _orders.Set([=, this] { return ClickAsync(nullptr, cell, true); });
}

Task<> FightHand::ClickAsync(CombatantPtr who, BoardCell cell, bool isPrimary)
{
    const CombatantPtr acting = Acting();
    if (!acting)
        co_return;
    if (std::holds_alternative<Armed::Look>(_armed)) {
        if (!who || !_fight->Encounter().IndexOf(*who))
            co_return;
        _armed = {};
        co_await InspectionPage::ShowAsync(_fight, acting, who);
        _fight->Orders().EndTurn();
    } else {
        Act(who, cell, isPrimary);
    }
    if (_fight->Orders().Acting())
        co_return;
    _fight->Show();
    if (std::holds_alternative<Armed::Shot>(_armed)) {
        co_await _fight->CalmAsync(); // the stones come back when it has hit
        PutQuarrelsAway();
    }
}

void FightHand::Act(const CombatantPtr& who, BoardCell cell, bool isPrimary)
{
    Combatant& acting = *_fight->Orders().Acting();
    if (const auto* const shot = std::get_if<Armed::Shot>(&_armed)) {
        if (who && HasShotAt(acting, *who))
            _fight->Orders().Shoot(*who, shot->QuarrelKind);
    } else {
        ActWithBareHands(acting, who.get(), cell, isPrimary);
    }
}

void FightHand::ActWithBareHands(Combatant& acting, Combatant* who, BoardCell cell, bool isPrimary)
{
    FightOrders& orders = _fight->Orders();
    if (!who) {
        orders.MoveTo(cell);
    } else if (who == &acting) {
        const auto [health, stamina] = _fight->Runtime->Fighters.PoolOf(acting);
        if (!isPrimary || DefendAction::LeftClickDefends(health.Base + stamina.Base, health.Max + stamina.Max))
            orders.Defend();
        else
            orders.Rest();
    } else if (IsLivingEnemy(*who)) {
        if (isPrimary)
            orders.Thrust(*who);
        else
            orders.Swing(*who);
    }
}

bool FightHand::IsLivingEnemy(const Combatant& who) const
{
    return !who.IsDead() && _fight->Encounter().IndexOf(who);
}

bool FightHand::HasShotAt(const Combatant& acting, const Combatant& target) const
{
    const CellTest isOccupied = CombatLineOfFire::BlockedByLivingActor(_fight->Encounter(), acting);
    return IsLivingEnemy(target) && CombatLineOfFire::IsClear(acting.Cell, target.Cell, [&](BoardCell cell) {
               return isOccupied(cell) || ProjectileInterception::BlocksSight(_fight->Runtime->State.Board, cell);
           });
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

std::shared_ptr<const CombatPanelContent> FightHand::Panel(CombatantPtr pointedAt)
{
    _pointedAt = std::move(pointedAt);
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
        const int previewed =
            ShootTargetPanel::PreviewedKind(_game->Quarrels->HoveredActionId(), shot->QuarrelKind, [&](int kind) {
                return _fight->Runtime->Fighters.QuarrelsOf(*acting, kind);
            });
        return show(panels.ShotAt(*acting, _pointedAt.get(), previewed, shot->QuarrelKind));
    }
    const bool isInReach = !IsArmed() && _pointedAt && IsLivingEnemy(*_pointedAt) &&
                           CombatGrid::ChebyshevDistance(acting->Cell, _pointedAt->Cell) <= acting->Speed;
    return show(isInReach ? panels.MeleeAgainst(*acting, *_pointedAt) : panels.StatsOf(*acting));
}

std::vector<FightBoard::Mark> FightHand::MarkedCells() const
{
    using enum ArenaOverlayKind;
    const Combatant* const current = _fight->Encounter().Current;
    std::vector<FightBoard::Mark> marks;
    if (!current || current->IsDead())
        return marks;
    marks.push_back({ActingCell, current->Cell});
    const auto add = [&](ArenaOverlayKind kind, BoardCell cell) {
        if (cell != current->Cell && CombatGrid::InBounds(cell))
            marks.push_back({kind, cell});
    };
    const CombatantPtr acting = Acting();
    const Combatant* const under = _cursor ? _fight->Encounter().LiveCombatantAt(*_cursor) : nullptr;
    if (!acting || !_cursor)
        return marks;
    if (std::holds_alternative<Armed::Look>(_armed))
        add(PickCell, *_cursor);
    else if (std::holds_alternative<Armed::Shot>(_armed) && under && HasShotAt(*acting, *under))
        add(AimCell, *_cursor);
    else if (!IsArmed() && under && IsLivingEnemy(*under) &&
             CombatGrid::ChebyshevDistance(acting->Cell, under->Cell) <= acting->Speed)
        add(TargetCell, *_cursor);
    else if (!IsArmed() && !under && !_fight->Runtime->Forecasts.WayTo(*acting, *_cursor).empty())
        add(MoveCell, *_cursor);
    return marks;
}

} // namespace Quillmere
