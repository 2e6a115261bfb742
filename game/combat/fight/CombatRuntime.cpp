/*
 * Runs a fight turn by turn until the player has to decide something. AdvanceToPartyTurnAsync
 * loops over PickNext, which ticks poison, opens new rounds and chooses a fighter. A party member
 * ends the loop and is returned, while another fighter acts through TakeTurnAsync before the loop
 * goes on. The steps share State.HasEnded, which Leave sets, as does the loading of another game,
 * and which stops the loop before its next pick.
 */
#include "game/combat/fight/CombatRuntime.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/combat/fight/Gravewalkers.hpp"
#include "game/combat/rules/blows/CombatPoison.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

// Turns that show nothing may run without a pause, so the loop hands control back at turn 256, 512
// and so on. Otherwise a long run of them would hold up the frame.
static constexpr int MostTurnsInAFrame = 256;

// Once the session loads another game, this fight counts as ended, so that Store and Leave don't
// write its fighters into that game.
CombatRuntime::CombatRuntime(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
                             std::shared_ptr<const FightFiles> files, const FightOpening& opening)
    : State(std::move(session), std::move(host), std::move(files), opening),
      _otherGame(State.Session->Loaded.Connect([this] { State.HasEnded = true; }))
{
}

Task<CombatantPtr> CombatRuntime::AdvanceToPartyTurnAsync(TurnTaker takeTurn)
{
    if (State.IsAdvancing)
        throw Errors::InvalidOperation("The fight advances already.");
    co_return co_await Meanwhile(State.IsAdvancing, [&]() -> Task<CombatantPtr> {
        // The member who has just acted is turned to his target here. One who still has Ready is
        // left as he stands.
        const Combatant* outgoing = State.Encounter.Current;
        if (outgoing && outgoing->IsPartyMember() && !outgoing->Has(CombatantFlags::Ready))
            State.Encounter.FaceTarget(*State.Encounter.Current);
        for (int turns = 1;; turns++) {
            if (turns % MostTurnsInAFrame == 0)
                co_await NextUpdate();
            // HasEnded is read again in each pass, because it can change while the loop waits for
            // a frame or for a turn to be shown.
            Combatant* next = State.HasEnded ? nullptr : PickNext();
            if (!next || next->IsPartyMember())
                co_return next ? next->shared_from_this() : nullptr;
            // While the party has the drop, the others' turns end without an action. PickNext
            // clears the flag as soon as a member's turn comes.
            if (!State.PartyHasTheDrop)
                co_await TakeTurnAsync(next->shared_from_this(), takeTurn);
            State.Encounter.EndTurn();
        }
    });
}

/// Rounds in which spells hold all members go by without them.
Combatant* CombatRuntime::PickNext()
{
    CombatEncounter& fight = State.Encounter;
    // This stands before the loop, so rounds that are skipped below don't poison the same fighter
    // again. The loop then tests IsOver afresh, as the poison may have killed the last fighter of
    // a side.
    if (!fight.IsOver())
        TickPoison();
    while (!fight.IsOver()) {
        if (fight.RoundComplete())
            BeginRound();
        // Speeds are read anew before a pick, since the last turn may have changed them. A fighter
        // without stats keeps the speed he has.
        for (Combatant* fighter : fight.AllCombatants()) {
            if (Fighters.StatsOf(*fighter))
                fighter->Speed = Fighters.EffectiveStat(*fighter, ActorAttribute::Speed);
        }
        if (Combatant* next = fight.PickNext()) {
            if (next->IsPartyMember())
                State.PartyHasTheDrop = false;
            return next;
        }
    }
    return nullptr;
}

void CombatRuntime::TickPoison()
{
    // Current is still the fighter whose turn has just ended, so poison works after his own turn.
    // It is null before the first turn.
    Combatant* const last = State.Encounter.Current;
    if (!last || last->Has(CombatantFlags::Ready))
        return;
    const auto protection = Harm.ProtectionOf(*last, CombatDamageMask::Poison);
    const auto harm = PoisonTick::Apply(*last, protection, State.Rnd);
    if (!harm)
        return;
    Harm.Note(*last, *harm, HitReaction::PoisonRemap);
    if (harm->Died)
        Harm.Kill(*last, CombatEncounter::Fall::Shown);
}

void CombatRuntime::BeginRound()
{
    // The old round is closed and the risen creatures are stored before the encounter opens the
    // next round.
    Moves.EndRound();
    for (Combatant* risen : Gravewalkers::EndRound(State.Encounter, State.Board.Grid)) {
        State.ShowEffect({.Sound = Gravewalkers::RisingSound}, nullptr, risen);
        Fighters.WriteBack(*risen);
        Logger::For<CombatRuntime>().LogInformation("A fallen creature rose as a Gravewalker at ({X}, {Y}).",
                                                    risen->Cell.Column, risen->Cell.Row);
    }
    State.Encounter.BeginRound(&State.Board.Grid);
    State.Log.Round++;
}

Task<> CombatRuntime::TakeTurnAsync(CombatantPtr who, TurnTaker takeTurn)
{
    // Cancellation has to pass through, so that the whole advance stops. Other errors are
    // reported, and the caller still ends the turn, so the fight goes on.
    try {
        if (takeTurn)
            co_await takeTurn(who);
        else
            Monsters.TakeTurn(*who);
    } catch (const Errors::Cancelled&) {
        throw;
    } catch (...) {
        ReportLostError(Logger::For<CombatRuntime>(), std::current_exception());
    }
    if (!who->Has(CombatantFlags::Fleeing))
        State.Encounter.FaceTarget(*who);
}

void CombatRuntime::Leave()
{
    // Waiting tasks are cancelled even on a second call. The rest runs once, and is skipped when
    // another game has been loaded.
    State.Running.Cancel();
    if (std::exchange(State.HasEnded, true))
        return;
    Cues.PlaySwings();
    Aftermath.ReleaseMembers();
}

} // namespace Quillmere
