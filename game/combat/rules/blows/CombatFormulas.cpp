/*
 * Works out chances to hit, damage and what a victim loses. DefenseRating is taken off the chance
 * in MeleeHitChance, while ArmorRating reaches ApplyDamage through DamageProtection. All sums are
 * in whole numbers and divisions drop the fraction, so changing the order of steps can change
 * results. Only ApplyDamage alters a fighter, and just his Stamina and Health: death and the
 * remaining pool are reported in the outcome, and no flag is set.
 */
#include "game/combat/rules/blows/CombatFormulas.hpp"

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

namespace {

constexpr int MinHitChance = 2;
constexpr int MaxHitChance = 98;
constexpr int MaxMeleeDamage = 255;
constexpr int PenaltyPerCell = 2;

bool Has(ItemFlags flags, ItemFlags any)
{
    return (flags & any) != ItemFlags{};
}

// The highest blessing counts alone: 40 with Blessed3 and Blessed1 becomes 40 * 115 / 100 = 46.
int Blessed(int value, ItemFlags flags)
{
    const int percent = Has(flags, ItemFlags::Blessed3)   ? 115
                        : Has(flags, ItemFlags::Blessed2) ? 110
                        : Has(flags, ItemFlags::Blessed1) ? 105
                                                          : 100;
    return value * percent / 100;
}

/// A weapon's first enchantment in this list counts, the others don't.
constexpr struct {
    ItemFlags on;
    ItemFlags protects; // armour with one of these flags protects from it
} Enchantments[] = {
    {ItemFlags::Enhanced2, ItemFlags::Enhanced2},
    {ItemFlags::Enhanced1, ItemFlags::Enhanced1},
    {ItemFlags::Frosted, ItemFlags::Frosted},
    {ItemFlags::IronBlazed, ItemFlags::Flaming | ItemFlags::IronBlazed},
    {ItemFlags::Flaming, ItemFlags{}},
    {ItemFlags::Poisoned, ItemFlags::Poisoned},
};

const auto* EnchantmentOf(ItemFlags weaponFlags)
{
    const auto found = std::ranges::find_if(Enchantments, [&](const auto& e) { return Has(weaponFlags, e.on); });
    return found == std::end(Enchantments) ? nullptr : found;
}

} // namespace

int CombatFormulas::DefenseRating(int defense, bool canAct, ItemFlags armorFlags)
{
    return std::clamp(Blessed(canAct ? defense >> 2 : 0, armorFlags), 0, MaxHitChance);
}

int CombatFormulas::ArmorRating(int defense, const std::optional<CombatGear>& armor)
{
    const int unarmored = defense >> 2;
    if (!armor)
        return unarmored;
    // With defense 40, Rating 50, condition 80 and modifier 10, this is 10 + 40 = 50, and the next
    // line makes it 55. The cap keeps armour from stopping all damage.
    const int rating = unarmored + armor->ConditionPercent * armor->Rating / 100;
    return std::min(rating * (100 + armor->ClassGroupModifier) / 100, MaxHitChance);
}

int CombatFormulas::MeleeHitChance(int accuracyMelee, const std::optional<CombatGear>& weapon, int targetDefenseRating)
{
    int chance = accuracyMelee;
    if (weapon) {
        // Accuracy 50 with Rating 20, modifier 10 and condition 50 gives fitting 22 and a chance
        // of 50 + 11 = 61. Against a defence of 15, 46 remain.
        const int fitting = weapon->Rating * (weapon->ClassGroupModifier + 100) / 100;
        chance = Blessed(chance + fitting * weapon->ConditionPercent / 100, weapon->Flags);
    }
    return std::clamp(chance - targetDefenseRating, MinHitChance, MaxHitChance);
}

int CombatFormulas::RangedHitChance(int skill, int distance, int ammoAccuracyBonus)
{
    // The first cell is free: skill 60 with bonus 5 at distance 4 gives 65 - 2 * 3 = 59. Unlike in
    // melee, the result can be 0 and has no upper limit here.
    return std::max(skill + ammoAccuracyBonus - PenaltyPerCell * std::max(distance - 1, 0), 0);
}

int CombatFormulas::WeaponEnchantmentBonus(ItemFlags weaponFlags, int weaponBase)
{
    const auto* enchantment = EnchantmentOf(weaponFlags);
    // The case follows the first matching row of Enchantments, not all flags of the weapon. A base
    // of 10 gives 7 for Flaming, as 7.5 loses its fraction.
    switch (enchantment ? enchantment->on : ItemFlags{}) {
    case ItemFlags::Enhanced2:
    case ItemFlags::Flaming:
        return weaponBase * 75 / 100;
    case ItemFlags::Enhanced1:
        return weaponBase * 2;
    case ItemFlags::Frosted:
        return weaponBase >> 1;
    case ItemFlags::IronBlazed:
        return weaponBase;
    case ItemFlags::Poisoned:
        return 10;
    default:
        return 0;
    }
}

int CombatFormulas::EnchantmentAfterProtection(ItemFlags weaponFlags, int weaponBase, ItemFlags armorFlags)
{
    const auto* enchantment = EnchantmentOf(weaponFlags);
    // Both calls pick the same row, so armour is tested against the very enchantment that gives
    // the bonus. Flaming has no protecting flags, so its bonus gets through all armour.
    return enchantment && Has(armorFlags, enchantment->protects) ? 0 : WeaponEnchantmentBonus(weaponFlags, weaponBase);
}

int CombatFormulas::MeleeDamage(int strength, const std::optional<CombatGear>& weapon, ItemFlags targetArmorFlags)
{
    int damage = strength;
    if (weapon)
        damage += weapon->BaseDamage * weapon->ConditionPercent / 100 +
                  EnchantmentAfterProtection(weapon->Flags, weapon->BaseDamage, targetArmorFlags);
    return std::clamp(damage, 1, MaxMeleeDamage);
}

int CombatFormulas::BurningDamage(const Dice& rnd)
{
    return 10 + rnd(10);
}

DamageOutcome CombatFormulas::ApplyDamage(Combatant& victim, int damage, const DamageProtection& protection,
                                          const Dice& rnd)
{
    // The pool is passed back unchanged; a caller that stores the outcome's pool would otherwise
    // lose the spell.
    if (damage < 1 || protection.Immune)
        return {.AbsorbPool = protection.AbsorbPool};
    if (protection.ArmorRating) {
        // Armour comes before the pool, so the spell absorbs only what armour lets through. Damage
        // 2 against rating 60 gives 80 / 100 = 0, and the roll replaces it.
        damage = damage * (100 - *protection.ArmorRating) / 100;
        if (damage == 0)
            damage = 1 + rnd(2);
    }
    // A pool of 10 against 7 leaves 3 and nothing lands. Against 15, 5 go on and the outcome has
    // no pool. An exact match leaves a pool of 0, not none.
    if (protection.AbsorbPool) {
        if (*protection.AbsorbPool >= damage)
            return {.AbsorbPool = *protection.AbsorbPool - damage};
        damage -= *protection.AbsorbPool;
    }
    if (protection.Negated)
        damage = 0;
    // Weakness and resistance don't cancel out exactly: 10 becomes 15, then 7.
    if (protection.WeakToDamageType)
        damage += damage >> 1;
    if (protection.ResistsDamageType)
        damage >>= 1;

    // Stamina 3 and health 4 against damage 10: both fall to 0, Lost is 7 and DamageDealt stays
    // 10.
    const int before = victim.Health + victim.Stamina;
    const int fromStamina = std::min(damage, victim.Stamina);
    victim.Stamina -= fromStamina;
    victim.Health = std::max(victim.Health - (damage - fromStamina), 0);
    return {.Landed = true,
            .DamageDealt = damage,
            .Lost = std::max(before - victim.Health - victim.Stamina, 0),
            .Died = victim.Health < 1};
}

} // namespace Quillmere
