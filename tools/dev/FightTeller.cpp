#include "tools/dev/FightTeller.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/rules/Quarrels.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/combat/view/BoardText.hpp"

#include <ranges>

namespace Quillmere::Tools {

namespace {

constexpr int LongestFight = 500; // rounds

std::string Capitalized(std::string text)
{
    if (!text.empty())
        text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
    return text;
}

std::string_view VerbFor(int attackSlot, bool flies)
{
    if (flies && attackSlot != CombatAnimSlot::Crossbow)
        return "strikes from afar";
    switch (attackSlot) {
    case CombatAnimSlot::Thrust:
        return "thrusts";
    case CombatAnimSlot::Swing:
        return "swings";
    case CombatAnimSlot::Crossbow:
        return "shoots";
    default:
        return "casts";
    }
}

} // namespace

void FightTeller::Play(const NextCommand& next)
{
    CombatRuntime& fight = *_fight;
    for (const Combatant* fighter : fight.State.Encounter.AllCombatants())
        _known[fighter] = {fighter->Cell, fighter->IsDead()};
    TellBoard();
    std::optional<std::string> command{""}; // none when there are no more
    const auto takeTurn = [this](CombatantPtr monster) {
        TakeTurn(*monster);
        return Task<>();
    };
    while (!_escaped && fight.State.Log.Round < LongestFight) {
        const CombatantPtr member = FrameLoop::Current().Finish(fight.AdvanceToPartyTurnAsync(takeTurn));
        TellTheRest();
        if (!member)
            break;
        TellRound();
        if (command && !command->empty())
            TellBoard();
        while (command && fight.Orders.Acting()) {
            command = next();
            if (command && !Obey(*member, *command))
                _print(fmt::format("\"{}\" isn't possible now.", *command));
        }
        if (fight.Orders.Acting()) {
            TakeTurn(*member);
            fight.Orders.EndTurn();
        }
    }
    TellEnd();
}

void FightTeller::TakeTurn(Combatant& who)
{
    TellTheRest();
    TellRound();
    const auto decision = _fight->Monsters.TakeTurn(who);
    if (decision && decision->Action == AiAction::Cast)
        _print(fmt::format("{} would cast a spell, but nobody does so yet.", Capitalized(NameOf(who))));
    else if (decision)
        TellTurn(who, decision->Target, decision->Why);
    else
        TellTurn(who, nullptr);
}

Combatant* FightTeller::EnemyCalled(const std::string& letter) const
{
    const auto& enemies = _fight->State.Encounter.Enemies;
    const std::size_t place = letter.size() == 1 ? static_cast<std::size_t>((letter[0] & ~0x20) - 'A') : enemies.size();
    return place < enemies.size() ? enemies[place].get() : nullptr;
}

bool FightTeller::Obey(Combatant& member, const std::string& command)
{
    FightOrders& orders = _fight->Orders;
    const std::size_t blank = std::min(command.find(' '), command.size());
    const std::string verb = command.substr(0, blank);
    const std::string what = command.substr(std::min(blank + 1, command.size()));
    Combatant* const enemy = EnemyCalled(what);
    if (verb == "flee")
        return RunAway(member);
    if (verb == "thrust" && enemy)
        orders.Thrust(*enemy);
    else if (verb == "swing" && enemy)
        orders.Swing(*enemy);
    else if (verb == "shoot" && enemy)
        orders.Shoot(*enemy, Quarrels::AnyKind);
    else if (BoardCell cell; std::sscanf(command.c_str(), "move %d,%d", &cell.Column, &cell.Row) == 2)
        orders.MoveTo(cell);
    else if (verb == "rest")
        orders.Rest();
    else if (verb == "defend")
        orders.Defend();
    if (orders.Acting())
        return false;
    TellTurn(member, enemy);
    return true;
}

bool FightTeller::RunAway(const Combatant& member)
{
    _escaped = _fight->Orders.Retreat().Escaped;
    if (_escaped)
        _fight->Orders.EndTurn();
    else
        _print(fmt::format("{} looks for a way out for all, and finds none.", NameOf(member)));
    return true;
}

void FightTeller::TellRound()
{
    if (std::exchange(_round, _fight->State.Log.Round) == _fight->State.Log.Round)
        return;
    std::vector<std::string> standing;
    for (const Combatant* fighter : _fight->State.Encounter.AllCombatants()) {
        if (!fighter->IsDead())
            standing.push_back(fmt::format("{} {}", NameOf(*fighter), fighter->Health + fighter->Stamina));
    }
    _print(fmt::format("\nRound {}: {}", _round, fmt::join(standing, ", ")));
}

void FightTeller::TellBoard() const
{
    std::string board = BoardText::Write(_fight->State.Board);
    constexpr std::size_t rowLength = CombatGrid::Width + 1;
    const CombatEncounter& fight = _fight->State.Encounter;
    for (const Combatant* fighter : fight.AllCombatants()) {
        const BoardCell cell = fighter->Cell;
        if (fighter->IsDead() || !CombatGrid::InBounds(cell))
            continue;
        const auto enemy = fight.IndexOf(*fighter);
        board[static_cast<std::size_t>(CombatGrid::Height - 1 - cell.Row) * rowLength +
              static_cast<std::size_t>(cell.Column)] =
            enemy ? BoardMarks::LetterFor(*enemy) : static_cast<char>('0' + fighter->PartySlot);
    }
    for (int row = CombatGrid::Height - 1; row >= 0; row--)
        _print(fmt::format(
            "{:2}  {}", row,
            board.substr(static_cast<std::size_t>(CombatGrid::Height - 1 - row) * rowLength, CombatGrid::Width)));
    _print("    01234567");
}

void FightTeller::TellTurn(Combatant& who, const Combatant* aim, std::string_view why)
{
    // "who is near" is said of him, "worn out" of the other
    const bool isAboutAim = aim && why.starts_with("who");
    std::string wanted = !aim ? "" : isAboutAim ? fmt::format("{}, {},", NameOf(*aim), why) : NameOf(*aim);
    std::vector<std::string> deeds;
    const BoardCell from = std::exchange(_known[&who].cell, who.Cell);
    if (const int cells = CombatGrid::ChebyshevDistance(from, who.Cell)) {
        std::string walked = cells == 1 ? "takes a step" : fmt::format("walks {} cells", cells);
        const int left = aim ? CombatGrid::ChebyshevDistance(who.Cell, aim->Cell) : 0;
        if (aim && left <= CombatGrid::ChebyshevDistance(from, aim->Cell))
            walked += fmt::format(" {} {}", left == 1 ? "to" : "towards", std::exchange(wanted, ""));
        deeds.push_back(walked);
    }
    const bool flies = std::exchange(who.Staging.FlightEffectId, 0) != 0;
    const bool swings = std::exchange(who.Staging.SwingPending, false);
    if (swings || flies)
        deeds.push_back(BlowOf(who, VerbFor(swings ? who.Staging.PendingAttackSlot : 0, flies), wanted));
    if (who.Has(CombatantFlags::Parry))
        deeds.push_back(wanted.empty() ? "raises the guard" : fmt::format("raises the guard against {}", wanted));
    if (who.Has(CombatantFlags::DefendCommand))
        deeds.push_back("rests");
    if (who.Staging.RunOffPending)
        deeds.push_back("leaves the field");
    if (deeds.empty())
        deeds.push_back("does nothing");
    std::string told = fmt::format("{} {}", NameOf(who), deeds[0]);
    for (const std::string& deed : deeds | std::views::drop(1))
        told += fmt::format("{} {}", deed.find(" and ") != deed.npos ? (told.ends_with(',') ? "" : ",") : " and", deed);
    if (told.ends_with(','))
        told.pop_back();
    _print(fmt::format("{}{}{}.", Capitalized(told), why.empty() || isAboutAim ? "" : ": ", isAboutAim ? "" : why));
    TellTheRest();
}

std::string FightTeller::BlowOf(Combatant& who, std::string_view verb, const std::string& aim)
{
    std::string told(verb);
    if (!aim.empty())
        told += fmt::format(" at {}", aim);
    bool hits = false;
    for (Combatant* struck : _fight->State.Encounter.AllCombatants()) {
        CombatantStaging& staging = struck->Staging;
        if (!staging.DamageFloat || staging.DamageFloatBy != &who)
            continue;
        const int dealt = *std::exchange(staging.DamageFloat, {});
        _fight->Harm.NoteFloatedDamage(*struck, dealt);
        if (dealt == 0)
            continue;
        hits = true;
        told += aim.starts_with(NameOf(*struck)) || aim.empty()
                    ? fmt::format(" for {}", dealt)
                    : fmt::format(" and hits {} for {}", NameOf(*struck), dealt);
    }
    return hits ? told : told + " and misses";
}

void FightTeller::TellTheRest()
{
    for (Combatant* fighter : _fight->State.Encounter.AllCombatants()) {
        Known& known = _known[fighter];
        const std::string name = Capitalized(NameOf(*fighter));
        if (const auto lost = std::exchange(fighter->Staging.DamageFloat, {}))
            _print(fmt::format("{} loses {}.", name, *lost));
        const bool isPoisoned = fighter->Has(CombatantFlags::Poisoned);
        if (isPoisoned && !std::exchange(known.isPoisoned, isPoisoned))
            _print(fmt::format("{} is poisoned.", name));
        const bool wasDead = std::exchange(known.isDead, fighter->IsDead());
        if (wasDead && !fighter->IsDead())
            _print(fmt::format("{} rises again.", name));
        else if (!wasDead && fighter->IsDead() && !fighter->Staging.RunOffPending)
            _print(fmt::format("{} falls.", name));
    }
}

void FightTeller::TellEnd() const
{
    const CombatEncounter& fight = _fight->State.Encounter;
    _print("");
    TellBoard();
    _print(_escaped                  ? "The party gets away."
           : !fight.IsOver()         ? "Nobody wins."
           : fight.PartyAlive() == 0 ? "The party lies on the ground."
                                     : fmt::format("The party has won in round {}.", _fight->State.Log.Round));
}

} // namespace Quillmere::Tools
