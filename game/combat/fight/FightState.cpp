/*
 * Turns the session's records into a running fight. The constructor makes combatants from the
 * marching party and from the encounter's roster, lays out the ground, places the living on it and
 * begins the first round; the helpers that make a fighter return null when he is to be left out.
 * Once the fight runs, ShowEffect plays effects at once or, while a StopScope is open, files them
 * under that stop on the walker's way.
 */
#include "game/combat/fight/FightState.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {

// Whoever would come after the seventh on his side is left out of the fight. Fallen enemies count
// towards the seven too, since they are also made into combatants.
constexpr std::size_t MostOnASide = 7;

// Copies the stored Base values into the numbers that the fight changes; Fighters::WriteBack later
// carries health and stamina back. Without a record the patterns keep their defaults.
CombatantPtr MakeFighter(const ActorStats& stats, const SaveGameCombatData* record)
{
    auto fighter = std::make_shared<Combatant>();
    fighter->Health = stats[ActorAttribute::Health].Base;
    fighter->Stamina = stats[ActorAttribute::Stamina].Base;
    fighter->Speed = stats[ActorAttribute::Speed].Base;
    if (record)
        fighter->AiPatterns = {.Spellcast = record->MeleeAttackType,
                               .Crossbow = record->RangedAttackType,
                               .MeleeMove = record->MovementAiType};
    return fighter;
}

CombatantPtr MakeMember(FightState& state, int character)
{
    const ActorStats* stats = state.Session->Party.StatsOf(character);
    if (!stats)
        return nullptr;
    // Entries are looked up one above the character's number, so character 0 uses entry 1.
    const SaveGameCombatData* record = state.Files->PartyEntries.EntryFor(character + 1);
    auto member = MakeFighter(*stats, record);
    member->Character = character;
    if (record) {
        member->Creature = record->CreatureType;
        member->Cell = {record->XOnGrid, record->YOnGrid};
    }
    return member;
}

/// Gives an enemy the health that it has regained since the last fight with the party.
void Recover(FightState& state, ActorStats& stats)
{
    const GameSession& session = *state.Session;
    const int points =
        EncounterFoughtTimes::RecoveryDelta(static_cast<std::uint32_t>(session.Progress.GameTimeIn2Seconds),
                                            session.FoughtTimes.FoughtAt(state.EncounterNumber));
    if (points > 0)
        StatEngine::ModifyHealthPool(stats[ActorAttribute::Health], stats[ActorAttribute::Stamina], points,
                                     EncounterFoughtTimes::RecoveryHealTargetPercent);
}

/// Lays an enemy who fell in an earlier fight on the board, if his body lies there.
void LayDown(const FightState& state, Combatant& dead)
{
    const auto index = state.StateIndexOf(dead);
    // An enemy with no place among the saved states gets a blank entry here.
    const auto body = index ? state.Session->EncounterActorStates[*index] : EncounterObjectStates::Entry();
    // The body is saved relative to the corner of its record: corner 1000 and offset 50 mean 1050
    // in the zone, which is then turned into a cell.
    const auto cell = state.Placement().CellAt(
        {state.Address.CornerX + body.WorldXOffset, state.Address.CornerY + body.WorldYOffset});
    // If there is no body, or it lies off the board, he keeps the cell from the roster and isn't
    // marked as leaving a corpse.
    if (body.Kind() != EncounterObjectStates::KindBody || !cell)
        return;
    dead.Cell = *cell;
    dead.Death = DeathOutcome::LeavesCorpse;
}

CombatantPtr MakeEnemy(FightState& state, ActorSlot slot, RosterPlace place)
{
    EncounterRoster& roster = state.Session->Roster;
    const auto stats = roster.RosterStatsOf(slot);
    if (!stats) {
        Logger::For<FightState>().LogWarning("Roster actor slot {Slot} has no stats; skipping.",
                                             static_cast<int>(slot));
        return nullptr;
    }
    const bool isDead = roster.RosterActorIsFlaggedDead(slot);
    // This must come before MakeFighter, which copies the Base values: health regained later
    // wouldn't reach the fight. The dead regain nothing.
    if (!isDead) {
        StatEngine::FillBlankHealth(*stats);
        Recover(state, *stats);
    }
    auto enemy = MakeFighter(*stats, roster.CombatRecordOf(slot));
    enemy->Stats = stats;
    // RollAbilities below needs the roster place to find the enemy's goods, and with them a
    // crossbow, and the creature to choose his kind. Both must be set before it is called.
    enemy->ActorSlot = slot;
    enemy->RosterPlace = place;
    enemy->Creature = roster.CreatureTypeOf(slot);
    enemy->Cell = roster.GridPositionOf(slot);
    if (isDead) {
        enemy->Set(CombatantFlags::Dead);
        enemy->Staging.DeathShown = true;
        LayDown(state, *enemy);
    } else if ((*stats)[ActorAttribute::Health].Max == 0 && // the party is the first to meet it
               !Fighters(state).RollAbilities(*enemy)) {
        Logger::For<FightState>().LogWarning("Creature {Creature} has no abilities; skipping.", enemy->Creature);
        return nullptr;
    }
    return enemy;
}

// Runs after the ground is laid out, because it looks for free tiles on that grid. The dead are
// passed over and keep their cells; a living fighter who finds no tile stays where he is.
void Place(FightState& state)
{
    CombatEncounter& fight = state.Encounter;
    // With three starts and five members, the last two keep the cells from their records, as does
    // a member whose start is blank.
    for (std::size_t i = 0; i < std::min(fight.Party.size(), state.Board.PartyStarts.size()); i++)
        fight.Party[i]->Cell = state.Board.PartyStarts[i].value_or(fight.Party[i]->Cell);
    for (Combatant* fighter : fight.AllCombatants()) {
        if (!fighter->IsDead() && !CombatPlacement::Place(state.Board.Grid, *fighter))
            Logger::For<FightState>().LogWarning("No free tile for a combatant; leaving it at ({0}, {1}).",
                                                 fighter->Cell.Column, fighter->Cell.Row);
    }
}

} // namespace

// The body hands *this to helpers that use the session, files and dice, which works because the
// fields are already initialised by then. The dice depend on Rolls being declared before Rnd.
FightState::FightState(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
                       std::shared_ptr<const FightFiles> files, const FightOpening& opening)
    : Session(std::move(session)), Host(std::move(host)), Files(std::move(files)), EncounterNumber(opening.Encounter),
      Address(opening.Address), Rolls(opening.Seed), Board(opening.Board), PartyHasTheDrop(opening.PartyHasTheDrop)
{
    Encounter.EscapeAllowed = Board.AllowsRetreat;
    Encounter.ObjectiveExitRow = Board.ExitRow();

    for (const int character : Session->Marching.ActivePartyIndices) {
        const CombatantPtr member = Encounter.Party.size() < MostOnASide ? MakeMember(*this, character) : nullptr;
        if (!member)
            continue;
        Encounter.Party.push_back(member);
        // Taken after the push, so slots count from 1. A member who is left out leaves no gap: if
        // the second of three fails, the third gets slot 2.
        member->PartySlot = static_cast<int>(Encounter.Party.size());
    }
    int place = 0;
    for (const int slot : Session->Roster.RosterOf(EncounterNumber)) {
        // Counts skipped entries as well, because goods and saved states are found by the place in
        // the roster. In a roster of -1, 4, 9 the enemy from slot 4 has place 1, though he is
        // first in Enemies.
        const RosterPlace inList{place++};
        const bool comes = slot >= 0 && Encounter.Enemies.size() < MostOnASide;
        if (const CombatantPtr enemy = comes ? MakeEnemy(*this, ActorSlot(slot), inList) : nullptr)
            Encounter.Enemies.push_back(enemy);
    }
    if (!Encounter.ObjectiveExitRow && Board.Elements.empty()) // a trap's board has its own ground
        Host->LayOutGround(Board.Grid);
    Place(*this);
    Encounter.DeployFacings();
    Encounter.BeginRound(nullptr);
    Log.Round = 1;
    Logger::For<FightState>().LogInformation("Combat entered: {Party} party vs {Enemies} enemies.",
                                             Encounter.Party.size(), Encounter.Enemies.size());
}

// Worked out anew at each call from the session's position and rotation, so the answer moves if
// those change.
CombatArenaPlacement FightState::Placement() const
{
    const GameSession& game = *Session;
    return {game.Place.PositionX, game.Place.PositionY, game.Place.Rotation, Files->CellSize};
}

std::optional<int> FightState::StateIndexOf(const Combatant& enemy) const
{
    using namespace EncounterActorPersistence;
    // A fighter without a roster place gets the first number out of range, so the check below
    // turns him away along with places that are too high.
    const int slot = enemy.RosterPlace ? static_cast<int>(*enemy.RosterPlace) : SlotsPerRecord;
    if (!Address.IsKnown() || slot >= SlotsPerRecord)
        return {};
    return StateIndex(Address.RefPair, Address.RecordIndex, slot);
}

void FightState::ShowEffect(const SpellVisual& visual, Combatant* from, Combatant* to) const
{
    // The stop keeps shared pointers to both fighters. This needs fighters that are owned by a
    // shared_ptr, as those from MakeFighter are.
    const auto shared = [](Combatant* who) { return who ? who->shared_from_this() : nullptr; };
    if (CurrentStop)
        CurrentStop->Effects.push_back({visual, shared(from), shared(to)});
    else
        Host->PlaySpellVisual(visual, shared(from), shared(to));
}

// Scopes must not overlap, since CurrentStop points at a single stop and the destructor sets it to
// null instead of restoring an earlier one.
StopScope::StopScope(FightState& state, Combatant& walker) : _state(state), _hit(walker.Staging)
{
    CombatantStaging& staging = walker.Staging;
    // The walked cells include the one he started from, so four cells make three steps. The list
    // must not be empty here, or the subtraction would wrap round.
    staging.Stops.push_back({.Steps = staging.WalkedCells.size() - 1, .Cell = walker.Cell});
    state.CurrentStop = &staging.Stops.back();
    // The walker now has the new stop's blank hit, and the stop keeps his earlier one for the time
    // being.
    std::swap(_hit, state.CurrentStop->Hit); // what has hit him before isn't part of it
}

StopScope::~StopScope()
{
    // Swaps back: what was gathered on the walker goes to the stop, and his earlier hit returns to
    // him.
    std::swap(_hit, _state.CurrentStop->Hit);
    _state.CurrentStop = nullptr;
}

} // namespace Quillmere
