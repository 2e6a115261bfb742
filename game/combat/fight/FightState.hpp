#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Cancel.hpp"
#include "game/combat/fight/IFightHost.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/EnemyKnowledge.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/view/FightLog.hpp"
#include "game/world/model/rules/EncounterTables.hpp"

namespace Quillmere {

class GameSession;
struct FightFiles;

struct FightOpening {
    int Encounter = -1;                               // the number of the enemies' encounter
    EncounterActorPersistence::RecordAddress Address; // where the world keeps the enemies' states
    TrapPuzzle Board = TrapPuzzle();                  // only for a trap
    bool PartyHasTheDrop = false;                     // the enemies are surprised: none acts before a member does
    std::uint64_t Seed = 0;                           // the same seed gives the same fight
};

/// The data that the parts of a running fight share.
struct FightState {
    const std::shared_ptr<GameSession> Session;
    const std::shared_ptr<IFightHost> Host;
    const std::shared_ptr<const FightFiles> Files;

    // As the fight was opened
    const int EncounterNumber;
    const EncounterActorPersistence::RecordAddress Address;
    Random Rolls;
    Dice Rnd = Rolls.AsDice(); // only for decisions; pictures and sounds have other dice

    TrapPuzzle Board;
    CombatEncounter Encounter;
    bool PartyHasTheDrop = false;
    EnemyKnowledge Knowledge;
    FightLog Log;

    bool IsAdvancing = false; // monsters act; the player waits
    bool HasEnded = false;    // the fight was left, or another game was loaded: nothing may change any more
    CancelSource Running;     // cancelled when the fight is left

    /// The action that is being carried out: the cause of the numbers that appear over fighters.
    struct Deed {
        Combatant* Actor = nullptr; // null for traps and burning ground
        FloatCause Cause{};
    };
    Deed CurrentDeed;
    CombatantStaging::Stop* CurrentStop = nullptr; // see StopScope

    /// Shows an effect and lets one hear its sound when their turn comes. Either fighter may be null.
    void ShowEffect(const SpellVisual& visual, Combatant* from, Combatant* to) const;

    FightState(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
               std::shared_ptr<const FightFiles> files, const FightOpening& opening);
    FightState(const FightState&) = delete;

    /// Where the board lies in the zone.
    CombatArenaPlacement Placement() const;
    /// The enemy's place in the session's EncounterActorStates. None for fighters who have none there.
    std::optional<int> StateIndexOf(const Combatant& enemy) const;
};

/// Sets FightState::CurrentDeed while it exists, and then restores the one before.
class DeedScope {
public:
    DeedScope(FightState& state, Combatant* actor, FloatCause cause)
        : _state(state), _before(std::exchange(state.CurrentDeed, {actor, cause}))
    {
    }
    ~DeedScope() { _state.CurrentDeed = _before; }
    DeedScope(const DeedScope&) = delete;

private:
    FightState& _state;
    const FightState::Deed _before;
};

/// Makes a stop on somebody's way, see CombatantStaging. What happens while it exists is shown there. Each shot and
/// each trap needs one of its own.
class StopScope {
public:
    StopScope(FightState& state, Combatant& walker);
    ~StopScope();
    StopScope(const StopScope&) = delete;

private:
    FightState& _state;
    CombatantHit& _hit;
};

} // namespace Quillmere
