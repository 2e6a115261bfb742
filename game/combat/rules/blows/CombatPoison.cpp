/*
 * Decides which kinds of damage a swing carries, whether it poisons, and what poison takes each
 * turn. ForSwing sets the Poison bit that Applies looks for; PoisonTick::Apply acts later on the
 * fighter's flag Poisoned and takes its toll through ApplyDamage.
 */
#include "game/combat/rules/blows/CombatPoison.hpp"

#include "game/combat/rules/Combatant.hpp"
#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

int CombatDamageMask::ForSwing(ItemFlags weaponFlags)
{
    using enum ItemFlags;
    constexpr struct {
        ItemFlags any;
        int bit;
    } bits[] = {
        {Blessed1 | Blessed2 | Blessed3, 0x800},
        {Poisoned, Poison},
        {Frosted, 0x02},
        {Flaming | IronBlazed, 0x04},
        {Enhanced1, 0x10},
        {Enhanced2, 0x20},
    };
    int mask = 0x580;
    // Unlike the damage bonus, bits add up: a weapon both poisoned and flaming gets 0x580 | 0x01 |
    // 0x04 = 0x585.
    for (const auto& [any, bit] : bits) {
        if ((weaponFlags & any) != ItemFlags{})
            mask |= bit;
    }
    return mask;
}

bool PoisonOnHit::Applies(int damage, int damageMask, int targetResistanceFlags, ItemFlags targetArmorFlags)
{
    // A resistance bit or poisoned armour is enough to prevent poisoning, as is a blow that did no
    // damage.
    return damage != 0 && (damageMask & ~targetResistanceFlags & CombatDamageMask::Poison) != 0 &&
           (targetArmorFlags & ItemFlags::Poisoned) == ItemFlags{};
}

int PoisonOnHit::Rank(const Dice& rnd)
{
    return 10 + rnd(50);
}

std::optional<DamageOutcome> PoisonTick::Apply(Combatant& actor, DamageProtection protection, const Dice& rnd)
{
    if (!actor.Has(CombatantFlags::Poisoned) || actor.IsDead())
        return {};
    // Poison ignores armour, but a protecting spell still absorbs it, so the outcome's AbsorbPool
    // matters here too.
    protection.ArmorRating = {};
    protection.Immune |= actor.Creature == CreatureIds::WindElemental;
    const int damage = 1 + rnd(2);
    DamageOutcome harm = CombatFormulas::ApplyDamage(actor, damage, protection, rnd);
    harm.DamageDealt = harm.Lost; // shows only what the fighter still had to lose
    return harm;
}

} // namespace Quillmere
