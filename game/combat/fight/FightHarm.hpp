#pragma once

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/blows/CombatFormulas.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"

namespace Quillmere {

class Fighters;
struct FightState;

/// Harms and kills fighters.
class FightHarm {
public:
    FightHarm(FightState& state, Fighters& fighters) : _state(state), _fighters(fighters) {}

    /// `damageMask` holds bits of CombatDamageMask. Armour isn't counted.
    DamageProtection ProtectionOf(const Combatant& who, int damageMask) const;

    /// Harms by magic, fire or a trap, against which armour doesn't help. `tint` is a colour of HitReaction.
    void Hurt(Combatant& victim, int damage, int tint = HitReaction::BlowRemap);
    /// Does all that follows from damage except killing: shows its number and colours, and uses up protecting spells.
    void Note(Combatant& victim, const DamageOutcome& harm, int tint);
    void NoteMiss(Combatant& victim);
    void NoteGain(Combatant& who, int points);
    DeathOutcome Kill(Combatant& victim, CombatEncounter::Fall fall);

    /// Logs the number that appears over a fighter; healing is below 0. For an enemy, also adds it to the damage that
    /// the party has seen him take.
    void NoteFloatedDamage(Combatant& target, int dealt);
    /// Logs a shot or a spell that has missed. Unlike after a blow, nothing appears over the target.
    void TellMiss(const Combatant& target);

private:
    void Float(Combatant& over, int number);
    void Tell(const Combatant* by, FloatCause cause, const Combatant& target, int dealt);

    FightState& _state;
    Fighters& _fighters;
};

} // namespace Quillmere
