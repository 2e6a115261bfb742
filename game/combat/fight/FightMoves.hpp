#pragma once

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

class FightCannons;
class FightHarm;
class Fighters;
struct FightState;

/// How fighters get about and rest, and what the ground does to them.
class FightMoves {
public:
    FightMoves(FightState& state, Fighters& fighters, FightHarm& harm, FightCannons& cannons)
        : _state(state), _fighters(fighters), _harm(harm), _cannons(cannons)
    {
    }

    /// A walk over the board of this fight, with all its dangers.
    CombatWalk BeginWalk();
    /// A healthy fighter recovers a little.
    void Rest(Combatant& who);
    void Defend(Combatant& who);
    /// Burning ground hurts the fighters on it, and effects of the ground run out.
    void EndRound();

private:
    void Meet(Combatant& walker, const CombatWalk::Hazard& hazard);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightCannons& _cannons;
};

} // namespace Quillmere
