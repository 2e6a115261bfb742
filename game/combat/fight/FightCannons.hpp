#pragma once

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

class FightCasts;
class FightShots;
struct FightState;

/// The cannons of a trap. Their shots hit like a spell that nobody cast.
class FightCannons {
public:
    FightCannons(FightState& state, FightCasts& casts, FightShots& shots) : _state(state), _casts(casts), _shots(shots)
    {
    }

    /// Somebody has come into a cannon's line.
    void FireAt(Combatant& walker, const CombatWalk::Hazard& shot);
    /// Somebody has pushed something: onto a beam, or into such a line.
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
