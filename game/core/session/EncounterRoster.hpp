#pragma once

#include "game/records/creatures/Creatures.hpp"
#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/saves/SaveGameActorData.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere {

/// A fighter's changed record, for the next save.
struct DirtyCombatantEdit {
    Quillmere::ActorSlot ActorSlot{};
    SaveGameCombatData Record;
};

struct DirtyRosterActorEdit {
    Quillmere::ActorSlot ActorSlot{};
    std::shared_ptr<ActorStats> Stats;
};

/// Everybody outside the party who can stand in a fight, by actor slot, and the enemies of each encounter. A slot that
/// nobody has gives null, none, false or 0.
class EncounterRoster {
public:
    /// Takes over what a save has by actor slot, with copies of what fights change, and its rosters by encounter.
    void Load(std::span<const SaveGameActorData> actors, std::span<const SaveGameCombatData> fighters,
              const std::map<int, std::vector<std::int16_t>>& rosters);
    void SetCreatureNames(std::shared_ptr<const CreatureNames> names) { _names = std::move(names); }

    /// The fighter's own abilities, which a fight changes.
    std::shared_ptr<ActorStats> RosterStatsOf(ActorSlot slot);
    std::optional<std::array<std::uint16_t, 3>> RosterKnownSpellsOf(ActorSlot slot) const;
    bool RosterActorIsFlaggedDead(ActorSlot slot) const;
    /// The fighter's own record. It stays in place when another game is loaded.
    const SaveGameCombatData* CombatRecordOf(ActorSlot slot) const;
    // As the save was loaded, whatever has happened since
    BoardCell GridPositionOf(ActorSlot slot) const;
    int CreatureTypeOf(ActorSlot slot) const;

    /// Actor slots, -1 for an empty place; empty for an encounter without enemies.
    std::vector<std::int16_t> RosterOf(int encounter) const;
    std::string CreatureNameOf(int creature) const;

    // What fights leave behind. A later edit of a slot replaces the earlier one; all stay for every later save.
    void StageCombatantEdits(std::span<const DirtyCombatantEdit> edits);
    void StageRosterActorEdits(std::span<const DirtyRosterActorEdit> edits);
    std::vector<DirtyCombatantEdit> DirtyCombatantEdits() const;
    std::vector<DirtyRosterActorEdit> DirtyRosterActorEdits() const;

private:
    struct Fighter {
        SaveGameActorData Actor;
        SaveGameCombatData Loaded;
        SaveGameCombatData Combat;
        std::shared_ptr<ActorStats> Stats; // made when somebody asks
    };
    const Fighter* Find(ActorSlot slot) const;
    Fighter* Find(ActorSlot slot);

    std::vector<Fighter> _fighters;
    std::map<int, std::vector<std::int16_t>> _rosters;
    std::shared_ptr<const CreatureNames> _names;
    std::map<ActorSlot, SaveGameCombatData> _combatantEdits;
    std::map<ActorSlot, std::shared_ptr<ActorStats>> _actorEdits;
};

} // namespace Quillmere
