#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/rules/blows/MeleeExchange.hpp"

namespace Quillmere {

class FightHarm;
class Fighters;
struct FightState;

/// Thrusts and swings.
class FightBlows {
public:
    FightBlows(FightState& state, Fighters& fighters, FightHarm& harm) : _state(state), _fighters(fighters), _harm(harm)
    {
    }

    /// Doesn't check the distance. A `fixedDamage` replaces that of strength and weapon, unless it is 0.
    MeleeExchange::Result Strike(Combatant& attacker, Combatant& defender, MeleeAttack attack, int fixedDamage = 0);

    struct Sides {
        MeleeExchange::Attacker Attacker;
        MeleeExchange::Defender Defender;
        int DamageMask = 0; // bits of CombatDamageMask
    };
    /// The values that decide a blow. Unlike Strike, this changes nothing.
    Sides PeekSides(const Combatant& attacker, const Combatant& defender, MeleeAttack attack) const;

private:
    template <class Read>
    Sides SidesBy(const Read& read, const Combatant& attacker, const Combatant& defender, MeleeAttack attack) const;
    int CueOf(const Combatant& attacker, const Combatant& defender, bool hit) const;
    void Poison(Combatant& victim, int lost, const Sides& sides);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
};

} // namespace Quillmere
