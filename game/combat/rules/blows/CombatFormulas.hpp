#pragma once

#include "engine/base/Random.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

namespace Quillmere {

struct Combatant;

/// The values of a weapon or an armour that count in a fight.
struct CombatGear {
    int Rating = 0;             // percent: how well a weapon hits, or how much an armour keeps off
    int BaseDamage = 0;         // only for weapons
    int ClassGroupModifier = 0; // percent that is added because the gear's race suits the bearer
    int ConditionPercent = 100;
    Quillmere::ItemFlags Flags{};
};

/// What keeps harm from a fighter, and what makes it worse.
struct DamageProtection {
    std::optional<int> ArmorRating; // none: armour doesn't help against this
    std::optional<int> AbsorbPool;  // damage that a protecting spell still absorbs
    bool Immune = false;
    bool Negated = false; // the blow lands, but does nothing
    bool WeakToDamageType = false;
    bool ResistsDamageType = false;
};

struct DamageOutcome {
    bool Landed = false; // not everything was absorbed
    int DamageDealt = 0; // may be 0 though the blow landed
    int Lost = 0;        // health and stamina lost: less than DamageDealt when the fighter had no more
    bool Died = false;
    std::optional<int> AbsorbPool; // what a protecting spell still absorbs; none: no such spell is left

    bool operator==(const DamageOutcome&) const = default;
};
BOOST_DESCRIBE_STRUCT(DamageOutcome, (), (Landed, DamageDealt, Lost, Died, AbsorbPool))

namespace CombatFormulas {

// All in percent. DefenseRating lowers the chance to hit, ArmorRating the damage.
int DefenseRating(int defense, bool canAct, ItemFlags armorFlags);
int ArmorRating(int defense, const std::optional<CombatGear>& armor);
int MeleeHitChance(int accuracyMelee, const std::optional<CombatGear>& weapon, int targetDefenseRating);
/// `skill` is that of the shooter and the weapon together, or of a caster.
int RangedHitChance(int skill, int distance, int ammoAccuracyBonus = 0);

/// The damage that poison, fire and magic on a weapon add.
int WeaponEnchantmentBonus(ItemFlags weaponFlags, int weaponBase);
/// WeaponEnchantmentBonus, or 0 when the target's armour protects from it.
int EnchantmentAfterProtection(ItemFlags weaponFlags, int weaponBase, ItemFlags armorFlags);
int MeleeDamage(int strength, const std::optional<CombatGear>& weapon, ItemFlags targetArmorFlags);

/// The damage of a round on burning ground.
int BurningDamage(const Dice& rnd);

/// Takes stamina first, then health. When armour leaves less than a point of damage, a roll decides between 1 and 2.
DamageOutcome ApplyDamage(Combatant& victim, int damage, const DamageProtection& protection, const Dice& rnd);

} // namespace CombatFormulas

} // namespace Quillmere
