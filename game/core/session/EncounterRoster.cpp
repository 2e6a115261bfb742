/*
 * Keeps one Fighter per actor slot, which Load fills from two tables of a save, and answers
 * questions by slot through Find. Each fighter has its combat record twice: Loaded stays as the
 * save had it and gives position and type, while Combat takes the staged edits and gives the dead
 * flag. Staged edits also collect in two maps by slot, from which later saves take them, until
 * Load empties both.
 */
#include "game/core/session/EncounterRoster.hpp"

#include "engine/base/Numbers.hpp"
#include "game/rules/party/StatEngine.hpp"

namespace Quillmere {

void EncounterRoster::Load(std::span<const SaveGameActorData> actors, std::span<const SaveGameCombatData> fighters,
                           const std::map<int, std::vector<std::int16_t>>& rosters)
{
    // The two tables may differ in length, and the longer one sets the number of slots. With 5
    // actors and 3 combat records, slots 3 and 4 get default combat records.
    _fighters.resize(std::max(actors.size(), fighters.size()));
    for (std::size_t i = 0; i < _fighters.size(); i++) {
        const auto combat = i < fighters.size() ? fighters[i] : SaveGameCombatData();
        _fighters[i] = {
            .Actor = i < actors.size() ? actors[i] : SaveGameActorData(), .Loaded = combat, .Combat = combat};
    }
    _rosters = rosters;
    // The edits belong to slots of the game before and would otherwise get into the next save of
    // this one.
    _combatantEdits.clear();
    _actorEdits.clear();
}

const EncounterRoster::Fighter* EncounterRoster::Find(ActorSlot slot) const
{
    const int index = static_cast<int>(slot);
    // Rosters use -1 for an empty place, so negative slots come here in normal play and give null.
    // The pointer leads into _fighters and ends with the next Load.
    return index >= 0 && std::cmp_less(index, _fighters.size()) ? &_fighters[index] : nullptr;
}

EncounterRoster::Fighter* EncounterRoster::Find(ActorSlot slot)
{
    return const_cast<Fighter*>(std::as_const(*this).Find(slot));
}

std::shared_ptr<ActorStats> EncounterRoster::RosterStatsOf(ActorSlot slot)
{
    Fighter* fighter = Find(slot);
    if (!fighter)
        return nullptr;
    // Built once from the save; later calls return the same object, so changes made in a fight
    // stay visible to each caller.
    if (!fighter->Stats)
        fighter->Stats = std::make_shared<ActorStats>(StatEngine::FromSaved(fighter->Actor));
    return fighter->Stats;
}

std::optional<std::array<std::uint16_t, 3>> EncounterRoster::RosterKnownSpellsOf(ActorSlot slot) const
{
    const Fighter* fighter = Find(slot);
    if (!fighter)
        return {};
    const SaveGameActorData& actor = fighter->Actor;
    return std::array{Wrap<std::uint16_t>(actor.KnownSpells1), Wrap<std::uint16_t>(actor.KnownSpells2),
                      Wrap<std::uint16_t>(actor.KnownSpells3)};
}

bool EncounterRoster::RosterActorIsFlaggedDead(ActorSlot slot) const
{
    constexpr int dead = 2;
    const Fighter* fighter = Find(slot);
    // Tests one bit, not the whole value: status 3 counts as dead, status 4 doesn't. Combat is
    // read, so a staged edit counts at once.
    return fighter && (fighter->Combat.CombatStatus & dead) != 0;
}

const SaveGameCombatData* EncounterRoster::CombatRecordOf(ActorSlot slot) const
{
    const Fighter* fighter = Find(slot);
    return fighter ? &fighter->Combat : nullptr;
}

BoardCell EncounterRoster::GridPositionOf(ActorSlot slot) const
{
    const Fighter* fighter = Find(slot);
    return fighter ? BoardCell{fighter->Loaded.XOnGrid, fighter->Loaded.YOnGrid} : BoardCell();
}

int EncounterRoster::CreatureTypeOf(ActorSlot slot) const
{
    const Fighter* fighter = Find(slot);
    return fighter ? fighter->Loaded.CreatureType : 0;
}

std::vector<std::int16_t> EncounterRoster::RosterOf(int encounter) const
{
    const auto roster = _rosters.find(encounter);
    return roster == _rosters.end() ? std::vector<std::int16_t>() : roster->second;
}

std::optional<int> EncounterRoster::LeaderTypeOf(int encounter) const
{
    for (const int actor : RosterOf(encounter)) {
        // Empty places are passed over: a roster of -1, 7, 8 gives the type of slot 7, if that
        // slot exists.
        if (const Fighter* leader = Find(ActorSlot(actor)))
            return leader->Loaded.CreatureType;
    }
    return {};
}

std::string EncounterRoster::CreatureNameOf(int creature) const
{
    if (!_names)
        return {};
    const auto named = std::ranges::find(_names->Creatures, creature, &CreatureName::Number);
    return named == _names->Creatures.end() ? std::string() : named->Name;
}

void EncounterRoster::StageCombatantEdits(std::span<const DirtyCombatantEdit> edits)
{
    for (const auto& [slot, record] : edits) {
        // Sets the live record and the pending edit together, so that CombatRecordOf and the next
        // save agree. Edits for unknown slots are dropped.
        if (Fighter* fighter = Find(slot))
            _combatantEdits[slot] = fighter->Combat = record;
    }
}

void EncounterRoster::StageRosterActorEdits(std::span<const DirtyRosterActorEdit> edits)
{
    for (const auto& [slot, stats] : edits) {
        // Keeps the pointer, not a copy: changes made to these stats after staging also reach the
        // next save.
        if (Find(slot) && stats)
            _actorEdits[slot] = stats;
    }
}

std::vector<DirtyCombatantEdit> EncounterRoster::DirtyCombatantEdits() const
{
    std::vector<DirtyCombatantEdit> edits;
    for (const auto& [slot, record] : _combatantEdits)
        edits.push_back({slot, record});
    return edits;
}

std::vector<DirtyRosterActorEdit> EncounterRoster::DirtyRosterActorEdits() const
{
    std::vector<DirtyRosterActorEdit> edits;
    for (const auto& [slot, stats] : _actorEdits)
        edits.push_back({slot, stats});
    return edits;
}

} // namespace Quillmere
