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
    int Encounter = -1;                               // whose enemies they are
    EncounterActorPersistence::RecordAddress Address; // where the world keeps them
    TrapPuzzle Board = TrapPuzzle();                  // of a trap; else the host lays out the ground
    bool PartyHasTheDrop = false;                     // until a member acts, no enemy does
    std::uint64_t Seed = 0;                           // the same one gives the same fight
};

/// A missile without a shooter, as a cannon's.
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
    Dice Rnd = Rolls.AsDice(); // for all that decides; what is only seen or heard draws elsewhere

    TrapPuzzle Board;
    CombatEncounter Encounter;
    bool PartyHasTheDrop = false;
    EnemyKnowledge Knowledge;
    FightLog Log;

    bool IsAdvancing = false; // monsters act; the player waits
    bool HasEnded = false;    // everybody has left, or another game was loaded. Nothing may change any more
    CancelSource Running;     // for what waits beside the fight

    std::vector<CellFlight> CellFlights; // until the arena takes them, and shows them

    /// What is being done: numbers that now begin to float come from it.
    struct Deed {
        Combatant* Actor = nullptr; // null: the ground
        FloatCause Cause{};
    };
    Deed CurrentDeed;

    FightState(std::shared_ptr<GameSession> session, std::shared_ptr<IFightHost> host,
               std::shared_ptr<const FightFiles> files, const FightOpening& opening);
    FightState(const FightState&) = delete;
};

/// Says what is being done for as long as it lives. One deed may lead to another.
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
