#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Cancel.hpp"
#include "game/combat/fight/IFightHost.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/EnemyKnowledge.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/view/FightLog.hpp"
#include "game/world/model/rules/EncounterTables.hpp"

namespace Quillmere {

class GameSession;
struct FightFiles;

/// How a fight begins.
struct FightOpening {
    int Encounter = -1;                               // the number of the enemies' encounter
    EncounterActorPersistence::RecordAddress Address; // where the world keeps the enemies' states
    TrapPuzzle Board = TrapPuzzle();                  // of a trap; for all other fights the host lays out the ground
    bool PartyHasTheDrop = false;                     // until a member acts, no enemy does
    std::uint64_t Seed = 0;                           // the same seed gives the same fight
};

/// The flight of a cannon's shot, which has no shooter.
struct CellFlight {
    int Effect = 0; // in COMBAT.TBL
    BoardCell From;
    Vec2 To;                       // in cells: (0.5, 0.5) is the middle of the first
    CombatantPtr Victim = nullptr; // may be absent
};

/// All that the parts of a fight share.
struct FightState {
    const std::shared_ptr<GameSession> Session;
    const std::shared_ptr<IFightHost> Host;
    const std::shared_ptr<const FightFiles> Files;

    // As the fight was opened
    const int EncounterNumber;
    const EncounterActorPersistence::RecordAddress Address;
    Random Rolls;
    Dice Rnd = Rolls.AsDice(); // for all decisions; sights and sounds draw elsewhere

    TrapPuzzle Board;
    CombatEncounter Encounter;
    bool PartyHasTheDrop = false;
    EnemyKnowledge Knowledge;
    FightLog Log;

    bool IsAdvancing = false; // monsters act; the player waits
    bool HasEnded = false;    // all have left, or another game was loaded. Nothing may change any more
    CancelSource Running;     // for flows that wait beside the fight

    std::vector<CellFlight> CellFlights; // until the arena takes them to show them

    /// The deed that runs: numbers that begin to float now come from it.
    struct Deed {
        Combatant* Actor = nullptr; // null: the ground
        FloatCause Cause{};
    };
    Deed CurrentDeed;

    FightState(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
               std::shared_ptr<const FightFiles> files, const FightOpening& opening);
    FightState(const FightState&) = delete;
};

/// Sets the deed that runs, for as long as the scope lives. One deed may lead to another.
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

} // namespace Quillmere
