#pragma once

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

class FightCasts;
class FightShots;
struct FightState;

/// Fires the cannons of a trap.
class FightCannons {
public:
    FightCannons(FightState& state, FightCasts& casts, FightShots& shots) : _state(state), _casts(casts), _shots(shots)
    {
    }

    /// To be called when a fighter has come into a cannon's line.
    void FireAt(Combatant& walker, const CombatWalk::Hazard& shot);
    /// To be called when a fighter has pushed one of the trap's diamonds: a beam or cannons may hit it.
    void Follow(Combatant& pusher, const CombatWalk::Shove& shove);

private:
    void FireAtPushed(Combatant& pusher, const CombatWalk::Shove& shove, BoardCell cannon);
    void Fire(BoardCell cannon, BoardCell to, Combatant* victim);
    void Hit(Combatant& victim);

    FightState& _state;
    FightCasts& _casts;
    FightShots& _shots;
};

} // namespace Quillmere
