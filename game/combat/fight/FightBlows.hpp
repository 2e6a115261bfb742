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

    /// Strikes from wherever the attacker stands. A fixed damage takes the place of what strength and weapon do.
    MeleeExchange::Result Strike(Combatant& attacker, Combatant& defender, MeleeAttack attack, int fixedDamage = 0);

    struct Sides {
        MeleeExchange::Attacker Attacker;
        MeleeExchange::Defender Defender;
        int DamageMask = 0; // bits of CombatDamageMask
    };
    /// For panels and forecasts: no skill grows, and no effect ends.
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
