/*
 * Plays a fight to its end and prints it as sentences. Play lets the runtime run the monsters'
 * turns through TakeTurn, and gives each member's turn to typed commands or, when there are no
 * more, to TakeTurn as well. The sentences come from what a deed leaves in the fighters' Staging
 * and from comparing each fighter with what _known last held. Telling takes these notes out, so
 * that nothing is told twice. The order matters: a fighter's own deed is told first, and
 * TellTheRest then tells what is left as nobody's doing.
 */
#include "tools/dev/FightTeller.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/combat/view/BoardText.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"

#include <ranges>
#include <sstream>

namespace Quillmere::Tools {

namespace {

// Ends a fight that neither side can win, which TellEnd then reports as "Nobody wins."
constexpr int LongestFight = 500; // rounds

std::string Capitalized(std::string text)
{
    // An empty text has no first letter to change. The cast to unsigned char is needed because
    // toupper is undefined for negative values.
    if (!text.empty())
        text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
    return text;
}

std::string_view VerbFor(int attackSlot, bool flies)
{
    // A bolt flies too, but it has a better verb below.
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
    // The starting point for later comparisons: who is dead already isn't told to fall, and who is
    // missing here is later told to join. Poison isn't noted, so a fighter who starts poisoned is
    // told as such once.
    for (const Combatant* fighter : fight.State.Encounter.AllCombatants())
        _known[fighter] = {fighter->Cell, fighter->IsDead()};
    TellBoard();
    // Empty means that no command has come yet, which is not the same as none. Once it is none,
    // next isn't called again.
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
        // The board is already printed above before the first command, and without commands nobody
        // needs it to choose a move.
        if (command && !command->empty())
            TellBoard();
        // One turn can take several commands, since a question or a refused order leaves the
        // member acting.
        while (command && fight.Orders.Acting()) {
            command = next();
            if (command && !Obey(*member, *command))
                _print(fmt::format("\"{}\" isn't possible now.", *command));
        }
        if (!command && fight.State.Encounter.EnemiesAlive() == 0)
            break; // a trap without monsters, whose way out only commands find
        // Still acting means that the commands have run out, so the game plays this turn, and it
        // must be ended here. A turn that an order has ended skips this.
        if (fight.Orders.Acting()) {
            TakeTurn(*member);
            fight.Orders.EndTurn();
        }
    }
    TellEnd();
}

// Serves monsters and, without commands, members. What is left over from before is told first, or
// it would be mixed up with this fighter's deed.
void FightTeller::TakeTurn(Combatant& who)
{
    TellTheRest();
    TellRound();
    // The reason is passed on as a view, which is fine because the decision lives until the
    // telling is done. Without a decision, just the traces in Staging are told.
    if (const auto decision = _fight->Monsters.TakeTurn(who))
        TellTurn(who, {decision->Target, decision->Why, VerbForSpell(decision->SpellId)});
    else
        TellTurn(who, {});
}

std::string FightTeller::VerbForSpell(int spell) const
{
    const Spell* const cast = _fight->State.Files->Spells.Find(spell);
    // An empty verb makes TellTurn choose one from the animation.
    return cast ? fmt::format("casts \"{}\"", cast->Name) : std::string();
}

/// "A" is an enemy, "2" a member, "3,5" a cell.
AimedAt FightTeller::Aim(const std::vector<std::string>& words) const
{
    AimedAt aim;
    const CombatEncounter& fight = _fight->State.Encounter;
    // Words of another form are skipped, and of two targets or two cells the later one counts.
    for (const std::string& word : words) {
        BoardCell cell;
        if (std::sscanf(word.c_str(), "%d,%d", &cell.Column, &cell.Row) == 2) {
            aim.Cell = cell;
        } else if (word.size() == 1) {
            const bool isMember = word[0] >= '1' && word[0] <= '9';
            const auto& side = isMember ? fight.Party : fight.Enemies;
            // Clearing bit 0x20 makes a small letter a capital: "b" becomes "B", place 1. A sign
            // before "A" gives a negative number, which turns into a huge unsigned one and so
            // fails the check of the size.
            const auto place = static_cast<std::size_t>(isMember ? word[0] - '1' : (word[0] & ~0x20) - 'A');
            aim.Target = place < side.size() ? side[place].get() : nullptr;
        }
    }
    return aim;
}

bool FightTeller::Obey(Combatant& member, const std::string& command)
{
    FightOrders& orders = _fight->Orders;
    std::istringstream line(command);
    std::string verb;
    line >> verb;
    if (verb == "flee")
        return RunAway(member);
    if (verb == "ask")
        return Answer(member, line);
    // The numbers must be read before Aim gets the remaining words, or it would take the 4 of
    // "cast 4 10 A" for the fourth member.
    int number = 0, power = 0; // of a spell or an item
    if (verb == "cast")
        line >> number >> power;
    else if (verb == "use")
        line >> number;
    const AimedAt aim = Aim({std::istream_iterator<std::string>(line), {}});
    Combatant* const other = aim.Target;
    auto result = FightOrders::Result::Refused;
    if (verb == "cast")
        result = orders.Cast(number, power, aim);
    else if (verb == "use")
        result = orders.Use(number, aim);
    else if (verb == "thrust" && other)
        result = orders.Thrust(*other);
    else if (verb == "swing" && other)
        result = orders.Swing(*other);
    else if (verb == "shoot" && other)
        result = orders.Shoot(*other, Quarrels::AnyKind);
    else if (verb == "move" && aim.Cell)
        result = orders.MoveTo(*aim.Cell);
    else if (verb == "rest")
        orders.Rest();
    else if (verb == "defend")
        orders.Defend();
    // Rest and Defend give no result, so theirs stays Refused. That they were carried out shows in
    // the member no longer acting. An unknown verb leaves him acting and is refused here.
    if (orders.Acting() && result == FightOrders::Result::Refused)
        return false;
    const std::string thing =
        verb == "use" ? "uses the " + _fight->State.Session->Containers.ObjectInfo()->GetById(number)->Name : "";
    // While the turn goes on, his walk isn't told yet. TellTheRest leaves his known cell alone, so
    // TellTurn later tells the whole way from there.
    if (orders.Acting())
        TellTheRest();
    else
        TellTurn(member, {other, {}, verb == "cast" ? VerbForSpell(number) : thing});
    return true;
}

// Prints a forecast and gives no order, so the member's turn goes on. False means that the
// question wasn't understood or lacks its target or cell.
bool FightTeller::Answer(const Combatant& member, std::istream& line)
{
    std::string question;
    line >> question;
    int spell = 0, power = 0;
    if (question == "cast")
        line >> spell >> power;
    const AimedAt aim = Aim({std::istream_iterator<std::string>(line), {}});
    if (question == "cast") {
        for (const HudPanelLine& told : _fight->Panels.SpellAt(member, aim.Target, spell, power).Lines)
            _print("  " + told.Text);
        return true;
    }
    const FightForecasts& forecasts = _fight->Forecasts;
    CombatForecast forecast;
    if ((question == "thrust" || question == "swing") && aim.Target)
        forecast = forecasts.Melee(member, *aim.Target, question == "swing" ? MeleeAttack::Swing : MeleeAttack::Thrust);
    else if (question == "move" && aim.Cell)
        forecast = forecasts.Move(member, *aim.Cell);
    else if (question == "rest")
        forecast = forecasts.Command(member, ForecastAction::Rest);
    else
        return false;
    // The sentence grows by the parts that the forecast has. With one cell of path, 2 pips and 4
    // to 9 of damage it reads "It can be done by 3,4: 2 of 3 for a hit, 4 to 9 of damage."
    std::string told = forecast.Allowed ? "It can be done" : "It can't be done";
    if (!forecast.ReasonKey.empty())
        told += fmt::format(" ({})", forecast.ReasonKey);
    if (!forecast.Path.empty())
        told += " by";
    for (const BoardCell cell : forecast.Path)
        told += fmt::format(" {},{}", cell.Column, cell.Row);
    if (forecast.HitPips > 0)
        told += fmt::format(": {} of 3 for a hit, {} to {} of damage", forecast.HitPips, forecast.DamageLow,
                            forecast.DamageHigh);
    if (forecast.RestGain > 0)
        told += fmt::format(": gains {}", forecast.RestGain);
    _print(told + ".");
    return true;
}

// True even if no way out is found, since the command was carried out and its failure is told
// here. The turn then goes on. A successful flight ends it, and _escaped ends the loop in Play.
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
    // Stores the new round and compares the old one with it in one step, so each round is
    // announced once, however often this is called.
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
    // A row of the text has a line break at its end, and the highest row comes first. With eight
    // columns, column 3 of the second row from the top is character 1 * 9 + 3 = 12.
    constexpr std::size_t rowLength = CombatGrid::Width + 1;
    const CombatEncounter& fight = _fight->State.Encounter;
    for (const Combatant* fighter : fight.AllCombatants()) {
        const BoardCell cell = fighter->Cell;
        // A cell outside the grid would write into another row or past the text.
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

void FightTeller::TellTurn(Combatant& who, const Deed& deed)
{
    const auto& [aim, why, verb] = deed;
    // "who is near" speaks of the target, "worn out" of the fighter himself.
    const bool isAboutAim = aim && why.starts_with("who");
    // A reason about the target goes right behind its name, between commas. Another reason goes to
    // the end of the sentence, after a colon.
    std::string wanted = !aim ? "" : isAboutAim ? fmt::format("{}, {},", NameOf(*aim), why) : NameOf(*aim);
    std::vector<std::string> deeds;
    // The distance is between the cell last told and the present one, so a detour isn't counted.
    const BoardCell from = std::exchange(_known[&who].cell, who.Cell);
    if (const int cells = CombatGrid::ChebyshevDistance(from, who.Cell)) {
        std::string walked = cells == 1 ? "takes a step" : fmt::format("walks {} cells", cells);
        const int left = aim ? CombatGrid::ChebyshevDistance(who.Cell, aim->Cell) : 0;
        // Whoever ends up farther from his target isn't said to walk towards it. Once the target
        // is named here, its name is emptied, so that the blow doesn't repeat it.
        if (aim && left <= CombatGrid::ChebyshevDistance(from, aim->Cell))
            walked += fmt::format(" {} {}", left == 1 ? "to" : "towards", std::exchange(wanted, ""));
        deeds.push_back(walked);
    }
    // Each note is reset as it is read, or the next turn would tell it again.
    const bool flies = std::exchange(who.Staging.FlightEffectId, 0) != 0;
    const bool swings = std::exchange(who.Staging.SwingPending, false);
    const bool strays = std::exchange(who.Staging.FlightMissEnd, {}).has_value();
    // A spell or an item may do no damage without having missed, so it misses only if its flight
    // strayed. A plain blow without damage is a miss.
    if (!verb.empty())
        deeds.push_back(BlowOf(who, verb, wanted, strays));
    else if (swings || flies)
        deeds.push_back(BlowOf(who, VerbFor(swings ? who.Staging.PendingAttackSlot : 0, flies), wanted, true));
    if (who.Has(CombatantFlags::Parry))
        deeds.push_back(wanted.empty() ? "raises the guard" : fmt::format("raises the guard against {}", wanted));
    if (who.Has(CombatantFlags::DefendCommand))
        deeds.push_back("rests");
    if (who.Staging.RunOffPending)
        deeds.push_back("leaves the field");
    if (deeds.empty())
        deeds.push_back("does nothing");
    std::string told = fmt::format("{} {}", NameOf(who), deeds[0]);
    // A deed that has its own "and" is joined by a comma: "takes a step to the ogre, swings and
    // misses". Others are joined by "and", and a comma that is already there isn't doubled.
    for (const std::string& deed : deeds | std::views::drop(1))
        told += fmt::format("{} {}", deed.find(" and ") != deed.npos ? (told.ends_with(',') ? "" : ",") : " and", deed);
    if (told.ends_with(','))
        told.pop_back();
    _print(fmt::format("{}{}{}.", Capitalized(told), why.empty() || isAboutAim ? "" : ": ", isAboutAim ? "" : why));
    TellTheRest();
}

// Collects the damage that this fighter has done to anyone. The target's comes first and the
// others' after it, as in "swings at the ogre for 5 and hits Ann for 2". Negative damage is a
// gain.
std::string FightTeller::BlowOf(Combatant& who, std::string_view verb, const std::string& aim, bool canMiss)
{
    std::string told(verb);
    if (!aim.empty())
        told += fmt::format(" at {}", aim);
    std::string others;
    bool hits = false;
    for (Combatant* struck : _fight->State.Encounter.AllCombatants()) {
        CombatantStaging& staging = struck->Staging;
        if (!staging.DamageFloat || staging.DamageFloatBy != &who)
            continue;
        const int dealt = *std::exchange(staging.DamageFloat, {});
        _fight->Harm.NoteFloatedDamage(*struck, dealt);
        // A gain counts as a hit too, so that a healing isn't told as a miss.
        hits |= dealt != 0;
        if (dealt < 0)
            told += fmt::format(" for a gain of {}", -dealt);
        else if (dealt > 0 && (aim.starts_with(NameOf(*struck)) || aim.empty()))
            told += fmt::format(" for {}", dealt);
        else if (dealt > 0)
            others += fmt::format(" and hits {} for {}", NameOf(*struck), dealt);
    }
    return told + others + (hits || !canMiss ? "" : " and misses");
}

void FightTeller::TellTheRest()
{
    for (Combatant* fighter : _fight->State.Encounter.AllCombatants()) {
        const std::string name = Capitalized(NameOf(*fighter));
        // This fighter wasn't there when Play began or at the last telling. He is entered below as
        // alive, so that he isn't announced again.
        if (!_known.contains(fighter))
            _print(fmt::format("{} joins the party at {},{}.", name, fighter->Cell.Column, fighter->Cell.Row));
        Known& known = _known.try_emplace(fighter, Known{.cell = fighter->Cell}).first->second;
        for (const CombatantStaging::Stop& stop : std::exchange(fighter->Staging.Stops, {})) {
            if (const auto& shot = stop.Shot)
                _print(fmt::format("The cannon at {},{} shoots {}.", shot->From.Column, shot->From.Row,
                                   shot->Victim ? "at " + NameOf(*shot->Victim)
                                                : fmt::format("as far as {},{}", int(shot->To.x), int(shot->To.y))));
            if (stop.Hit.DamageFloat)
                _print(fmt::format("{} loses {}.", name, *stop.Hit.DamageFloat));
        }
        // BlowOf has already taken out the damage of the deed just told, so this has no doer to
        // name.
        if (const auto lost = std::exchange(fighter->Staging.DamageFloat, {}))
            _print(fmt::format("{} loses {}.", name, *lost));
        const bool isPoisoned = fighter->Has(CombatantFlags::Poisoned);
        if (isPoisoned && !std::exchange(known.isPoisoned, isPoisoned))
            _print(fmt::format("{} is poisoned.", name));
        // Who runs off is told by TellTurn as leaving the field, and mustn't be told to fall as
        // well.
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
    // The flight is asked about first, since a party can get away while enemies still stand.
    // "Nobody wins" covers the round limit and a trap left without commands.
    _print(_escaped                  ? "The party gets away."
           : !fight.IsOver()         ? "Nobody wins."
           : fight.PartyAlive() == 0 ? "The party lies on the ground."
                                     : fmt::format("The party has won in round {}.", _fight->State.Log.Round));
}

} // namespace Quillmere::Tools
