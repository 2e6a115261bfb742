#include "game/combat/rules/blows/MeleeExchange.hpp"

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

namespace {

constexpr int ParryRollPenalty = 20;

void Learn(const SkillUse& learns, ActorAttribute attribute)
{
    if (learns)
        learns(attribute);
}

} // namespace

auto MeleeExchange::Resolve(const Attacker& attacker, Combatant& victim, const Defender& defender, const Dice& rnd)
    -> Result
{
    if (victim.IsDead())
        return {};
    Learn(defender.Learns, ActorAttribute::Defense);
    Learn(attacker.Learns, ActorAttribute::AccuracyMelee);

    const bool parries = victim.Has(CombatantFlags::Parry);
    const int roll = rnd(100) + (parries ? ParryRollPenalty : 0);
    if (roll >= CombatFormulas::MeleeHitChance(attacker.AccuracyMelee, attacker.Weapon, defender.DefenseRating)) {
        Learn(defender.Learns, ActorAttribute::Defense);
        if (!parries || !victim.CanAct()) // evading teaches more than parrying
            Learn(defender.Learns, ActorAttribute::Defense);
        return {};
    }

    Learn(attacker.Learns, ActorAttribute::AccuracyMelee);
    Learn(attacker.Learns, ActorAttribute::Strength);
    const int damage = attacker.FixedDamage != 0
                           ? attacker.FixedDamage
                           : CombatFormulas::MeleeDamage(attacker.Strength, attacker.Weapon, defender.ArmorFlags);
    return {true, CombatFormulas::ApplyDamage(victim, damage, defender.Protection, rnd)};
}

} // namespace Quillmere
