#pragma once

#include "game/combat/rules/board/CombatWalk.hpp"

namespace Quillmere {

class FightCasts;
class FightShots;
struct FightState;

/// The cannons of a trap. Their shots hit like a spell without a caster.
class FightCannons {
public:
    FightCannons(FightState& state, FightCasts& casts, FightShots& shots) : _state(state), _casts(casts), _shots(shots)
    {
    }

    /// A fighter has come into a cannon's line.
    void FireAt(Combatant& walker, const CombatWalk::Hazard& shot);
    /// A fighter has pushed a crystal or a diamond, perhaps into such a line.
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
