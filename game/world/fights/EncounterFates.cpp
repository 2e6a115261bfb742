/*
 * Writes the outcome of encounters into the story flags and the saved roster. Defeat and Resolve
 * both go through Kill, which stops the roamers and stages dead records; Rearm stages healed ones.
 * For a won fight the order is Defeat, then the storing of the results, then Complete, because
 * Complete reads the fought mark that Defeat sets and may re-arm the monsters.
 */
#include "game/world/fights/EncounterFates.hpp"

#include "game/combat/rules/CombatPersistence.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/log/Logger.hpp"
#include "game/world/model/rules/EncounterRules.hpp"

#include <set>

namespace Quillmere {

void EncounterFates::Defeat(const PlacedEncounter& encounter)
{
    // The trigger's effect and its done flag belong to a fight that was played; Resolve leaves
    // both alone.
    _flags.ApplyEffect(encounter.Trigger);
    _flags.SetDone(encounter.Trigger, true);
    _flags.MarkFought(encounter.Number(), true);
    Kill(encounter);
    Logger::For<EncounterFates>().LogInformation("Encounter {Encounter} is fought; it will not fire again.",
                                                 encounter.Number());
}

void EncounterFates::Kill(const PlacedEncounter& encounter)
{
    const Logger logger = Logger::For<EncounterFates>();
    const auto& address = encounter.Address;
    // Without a known record there is nothing to kill, yet Defeat has set its flags by then, so
    // the encounter still counts as fought.
    if (!address.IsKnown()) {
        logger.LogDebug("Encounter {Encounter} has no record in ref pair {Ref}; nothing to defeat.", encounter.Number(),
                        address.RefPair);
        return;
    }
    EncounterRoster& roster = _session->Roster;
    std::vector<DirtyRosterActorEdit> abilities;
    std::vector<DirtyCombatantEdit> fighters;
    // An actor may have ability scores, a combat record, both or neither; only what exists is
    // staged.
    const auto kill = [&](int actor) {
        const auto slot = ActorSlot(actor);
        if (const auto stats = roster.RosterStatsOf(slot)) {
            (*stats)[ActorAttribute::Health].Base = 0;
            abilities.push_back({slot, stats});
        }
        if (const SaveGameCombatData* fighter = roster.CombatRecordOf(slot))
            fighters.push_back({slot, CombatStatePersistence::MarkedDead(*fighter)});
    };
    const auto result = EncounterDefeat::ApplyToRecord(
        _session->EncounterActorStates, address.RefPair, address.RecordIndex, roster.RosterOf(encounter.Number()),
        [&](int actor) { return !roster.RosterActorIsFlaggedDead(ActorSlot(actor)); }, kill);
    roster.StageRosterActorEdits(abilities);
    roster.StageCombatantEdits(fighters);
    // The roster has changed, so where the monsters stand must be worked out again.
    _monsters->Invalidate();
    logger.LogInformation("Encounter {Encounter} defeated: {Stopped} roamers stopped, {Killed} roster actors killed.",
                          encounter.Number(), result.ActorsStopped, result.ActorsKilled.size());
}

int EncounterFates::Complete(int encounter)
{
    const auto isFought = [&](int other) { return _flags.WasFought(other); };
    // Asked before Rearm, which clears this encounter's fought mark and could leave the group
    // looking incomplete. A 0 means that no flag was earned.
    if (const int flag = EncounterCompletion::GroupFlagEarnedBy(encounter, isFought)) {
        _flags.Write(flag, 1);
        Logger::For<EncounterFates>().LogInformation("Encounter {Encounter} completed its group; flag {Flag} is set.",
                                                     encounter, flag);
    }
    if (EncounterCompletion::ReArmsWhenDefeated(encounter))
        Rearm(encounter);
    return EncounterCompletion::DialogAfterDefeat(encounter);
}

void EncounterFates::Rearm(int encounter)
{
    EncounterRoster& roster = _session->Roster;
    const auto actors = roster.RosterOf(encounter);
    if (actors.empty())
        return;
    std::vector<DirtyRosterActorEdit> abilities;
    std::vector<DirtyCombatantEdit> fighters;
    for (const int actor : actors) {
        const auto slot = ActorSlot(actor);
        const auto stats = actor >= 0 ? roster.RosterStatsOf(slot) : nullptr;
        // Stats for which HealToFull returns false are not staged, so the count in the log can be
        // below the roster's size.
        if (stats && EncounterRearm::HealToFull(*stats))
            abilities.push_back({slot, stats});
        if (const SaveGameCombatData* fighter = actor >= 0 ? roster.CombatRecordOf(slot) : nullptr)
            fighters.push_back({slot, EncounterRearm::WithStatusReset(*fighter)});
    }
    roster.StageRosterActorEdits(abilities);
    roster.StageCombatantEdits(fighters);

    // The encounter may have triggers on several tiles, and each must be able to fire again.
    for (const PlacedEncounter& placed : InZone()) {
        if (placed.Number() == encounter)
            _flags.SetDone(placed.Trigger, false);
    }
    for (const PlacedEncounter& here : _monsters->OnPartyTile()) {
        if (here.Number() != encounter)
            continue;
        // Read before the mark is cleared below. After a win the trigger under the party is put to
        // rest; without one, just the try is forgotten.
        if (_flags.WasFought(encounter))
            _flags.LetRest(here.Trigger);
        else
            _flags.ForgetTry(here.Trigger);
    }
    _flags.MarkFought(encounter, false);
    Logger::For<EncounterFates>().LogInformation("Encounter {0} re-armed: {1} actor(s) healed.", encounter,
                                                 abilities.size());
}

int EncounterFates::Resolve(int number)
{
    if (!_monsters->Zone())
        return 0;
    _monsters->Snapshot();
    // Encounter 7 on three tiles goes through Kill three times but counts as 1.
    std::set<int> resolved; // an encounter may wait on several tiles
    for (const PlacedEncounter& encounter : InZone()) {
        if (!EncounterDefeat::Matches(number, encounter.Number()))
            continue;
        _flags.MarkFought(encounter.Number(), true);
        Kill(encounter);
        resolved.insert(encounter.Number());
    }
    return static_cast<int>(resolved.size());
}

std::vector<PlacedEncounter> EncounterFates::InZone() const
{
    // Stays empty when there is no zone, so callers loop over nothing.
    std::vector<PlacedEncounter> all;
    if (const auto zone = _monsters->Zone()) {
        for (const auto& [place, tile] : zone->Tiles())
            std::ranges::copy(PlacedEncounter::On(*zone, tile), std::back_inserter(all));
    }
    return all;
}

} // namespace Quillmere
