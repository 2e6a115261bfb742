#pragma once

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

class FightCannons;
class FightHarm;
class Fighters;
struct FightState;

/// Lets fighters walk, rest and defend, and applies what the ground does to them.
class FightMoves {
public:
    FightMoves(FightState& state, Fighters& fighters, FightHarm& harm, FightCannons& cannons)
        : _state(state), _fighters(fighters), _harm(harm), _cannons(cannons)
    {
    }

    /// Makes a walk on which the board's traps and cannons take effect.
    CombatWalk BeginWalk();
    /// Gives back some health and stamina, unless a condition prevents that.
    void Rest(Combatant& who);
    void Defend(Combatant& who);
    /// Burning ground hurts the fighters on it, and spells on cells have one round less to last.
    void EndRound();

private:
    void Meet(Combatant& walker, const CombatWalk::Hazard& hazard);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightCannons& _cannons;
};

} // namespace Quillmere
