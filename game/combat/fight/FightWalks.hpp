#pragma once

#include "game/combat/rules/CombatWalk.hpp"

namespace Quillmere {

class FightHarm;
struct FightState;

/// How fighters get about, and what the ground does to them.
class FightWalks {
public:
    FightWalks(FightState& state, FightHarm& harm) : _state(state), _harm(harm) {}

    /// A walk over the board of this fight, with all its dangers.
    CombatWalk Begin();
    /// What burns hurts whoever stands on it. Effects of the ground come to their end.
    void EndRound();

private:
    void Meet(Combatant& walker, const CombatWalk::Hazard& hazard);

    FightState& _state;
    FightHarm& _harm;
};

} // namespace Quillmere
