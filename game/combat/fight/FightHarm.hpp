#pragma once

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/blows/CombatFormulas.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"

namespace Quillmere {

class Fighters;
struct FightState;

/// What harms a fighter, and what becomes of him.
class FightHarm {
public:
    FightHarm(FightState& state, Fighters& fighters) : _state(state), _fighters(fighters) {}

    /// `damageMask` holds bits of CombatDamageMask. Armour isn't counted.
    DamageProtection ProtectionOf(const Combatant& who, int damageMask) const;

    /// Harm by magic, fire or the ground, which armour doesn't keep off. The tint is one of HitReaction.
    void Hurt(Combatant& victim, int damage, int tint = HitReaction::BlowRemap);
    /// Everything that follows from damage, but for the victim's death.
    void Note(Combatant& victim, const DamageOutcome& harm, int tint);
    void NoteMiss(Combatant& victim);
    void NoteGain(Combatant& who, int points);
    DeathOutcome Kill(Combatant& victim, CombatEncounter::Fall fall);

    /// To be called when a number begins to float over a fighter: the log and the party's knowledge follow what the
    /// player sees. A gain is below 0.
    void NoteFloatedDamage(Combatant& target, int dealt);

private:
    void Float(Combatant& over, int number);

    FightState& _state;
    Fighters& _fighters;
};

} // namespace Quillmere
