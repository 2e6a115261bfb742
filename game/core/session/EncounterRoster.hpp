#pragma once

#include "game/records/creatures/Creatures.hpp"
#include "game/records/fights/BoardCell.hpp"
#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/saves/SaveGameActorData.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere {

/// A fighter's record, as a fight has changed it.
struct DirtyCombatantEdit {
    Quillmere::ActorSlot ActorSlot{};
    SaveGameCombatData Record;
};

struct DirtyRosterActorEdit {
    Quillmere::ActorSlot ActorSlot{};
    std::shared_ptr<ActorStats> Stats;
};

/// All fighters outside the party, by actor slot, and the enemies of each encounter. For an unused slot the functions
/// give null, none, false or 0.
class EncounterRoster {
public:
    /// `actors` and `fighters` are indexed by actor slot. `rosters` lists the slots of each encounter's enemies.
    void Load(std::span<const SaveGameActorData> actors, std::span<const SaveGameCombatData> fighters,
              const std::map<int, std::vector<std::int16_t>>& rosters);
    void SetCreatureNames(std::shared_ptr<const CreatureNames> names) { _names = std::move(names); }

    /// Fights change these abilities in place.
    std::shared_ptr<ActorStats> RosterStatsOf(ActorSlot slot);
    std::optional<std::array<std::uint16_t, 3>> RosterKnownSpellsOf(ActorSlot slot) const;
    bool RosterActorIsFlaggedDead(ActorSlot slot) const;
    /// The pointer is valid until another game is loaded.
    const SaveGameCombatData* CombatRecordOf(ActorSlot slot) const;
    // Position and type as the save had them, before any fight.
    BoardCell GridPositionOf(ActorSlot slot) const;
    int CreatureTypeOf(ActorSlot slot) const;

    /// The enemies' actor slots; -1 for an empty place.
    std::vector<std::int16_t> RosterOf(int encounter) const;
    /// The type of an encounter's first enemy, after whom the game calls them all. None without enemies.
    std::optional<int> LeaderTypeOf(int encounter) const;
    std::string CreatureNameOf(int creature) const;

    // Fights hand over their changes here, for every later save. A new edit replaces the slot's earlier one.
    void StageCombatantEdits(std::span<const DirtyCombatantEdit> edits);
    void StageRosterActorEdits(std::span<const DirtyRosterActorEdit> edits);
    std::vector<DirtyCombatantEdit> DirtyCombatantEdits() const;
    std::vector<DirtyRosterActorEdit> DirtyRosterActorEdits() const;

private:
    struct Fighter {
        SaveGameActorData Actor;
        SaveGameCombatData Loaded;
        SaveGameCombatData Combat;
        std::shared_ptr<ActorStats> Stats; // created on first use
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
