/*
 * Settles one blow, from the roll to the damage. Resolve rolls against HitChance and passes a hit
 * on to CombatFormulas::ApplyDamage with the same dice. On the way both sides learn through their
 * callbacks, more or less often depending on the outcome.
 */
#include "game/combat/rules/blows/MeleeExchange.hpp"

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

namespace {

void Learn(const SkillUse& learns, ActorAttribute attribute)
{
    // Calling an empty std::function throws, so fighters who don't learn are skipped here.
    if (learns)
        learns(attribute);
}

} // namespace

int MeleeExchange::HitChance(const Attacker& attacker, const Combatant& victim, const Defender& defender)
{
    constexpr int guard = 20;
    const int chance = CombatFormulas::MeleeHitChance(attacker.AccuracyMelee, attacker.Weapon, defender.DefenseRating);
    // The guard takes 20 points off, but never goes below 0: 55 becomes 35, and 15 becomes 0.
    return victim.Has(CombatantFlags::Parry) ? std::max(chance - guard, 0) : chance;
}

auto MeleeExchange::Resolve(const Attacker& attacker, Combatant& victim, const Defender& defender, const Dice& rnd)
    -> Result
{
    if (victim.IsDead())
        return {};
    Learn(defender.Learns, ActorAttribute::Defense);
    Learn(attacker.Learns, ActorAttribute::AccuracyMelee);

    if (rnd(100) >= HitChance(attacker, victim, defender)) {
        // With the lesson before the roll, a miss teaches Defense twice to a victim who parries
        // and can act, and three times to others.
        Learn(defender.Learns, ActorAttribute::Defense);
        if (!victim.Has(CombatantFlags::Parry) || !victim.CanAct()) // evading teaches more than parrying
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
