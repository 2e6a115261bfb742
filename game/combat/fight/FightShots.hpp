#pragma once

#include "game/combat/rules/ProjectileInterception.hpp"

namespace Quillmere {

class FightHarm;
class Fighters;
struct FightState;
struct MonsterStrike;

/// Quarrels, stones, and what some creatures have in their place.
class FightShots {
public:
    FightShots(FightState& state, Fighters& fighters, FightHarm& harm) : _state(state), _fighters(fighters), _harm(harm)
    {
    }

    /// The kind that somebody shoots when asked for one, or for Quarrels::AnyKind. Quarrels::None when there is none.
    int KindFor(const Combatant& shooter, int wanted) const;
    /// Tells whether it hit somebody, be it another one. The kind is one that the shooter has.
    bool Shoot(Combatant& shooter, Combatant& target, int kind);
    /// What needs neither aim nor quarrel.
    void StrikeFromAfar(Combatant& attacker, Combatant& target, const MonsterStrike& strike);
    /// Shows how something ended that flew at somebody.
    void ShowInterception(const ProjectileInterception::Outcome& outcome, const Combatant& target);

private:
    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
};

} // namespace Quillmere
