#pragma once

#include "engine/base/Random.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

namespace Quillmere {

struct Combatant;

/// A weapon or a piece of armour, as it counts in a fight.
struct CombatGear {
    int Rating = 0;             // how well a weapon hits, in percent; how much armour keeps off
    int BaseDamage = 0;         // of a weapon
    int ClassGroupModifier = 0; // percent: how the bearer's kind fares with the work of its makers
    int ConditionPercent = 100;
    Quillmere::ItemFlags Flags{};
};

/// What keeps harm from a fighter, and what makes it worse.
struct DamageProtection {
    std::optional<int> ArmorRating; // none: armour doesn't help against this
    std::optional<int> AbsorbPool;  // damage that a protecting spell can still take
    bool Immune = false;
    bool Negated = false; // the blow lands, but does nothing
    bool WeakToDamageType = false;
    bool ResistsDamageType = false;
};

struct DamageOutcome {
    bool Landed = false; // some damage came through
    int DamageDealt = 0; // all that came through
    int Lost = 0;        // health and stamina: less, when there wasn't so much left
    bool Died = false;
    std::optional<int> AbsorbPool; // what the protecting spell can still take; none: it is over

    bool operator==(const DamageOutcome&) const = default;
};
BOOST_DESCRIBE_STRUCT(DamageOutcome, (), (Landed, DamageDealt, Lost, Died, AbsorbPool))

/// The arithmetic of blows, shots and harm.
namespace CombatFormulas {

// Chances, in percent
int DefenseRating(int defense, bool canAct, ItemFlags armorFlags);
int ArmorRating(int defense, const std::optional<CombatGear>& armor);
int MeleeHitChance(int accuracyMelee, const std::optional<CombatGear>& weapon, int targetDefenseRating);
/// `skill` is that of the shooter and the weapon together, or of a caster.
int RangedHitChance(int skill, int distance, int ammoAccuracyBonus = 0);

// Damage
/// What poison, fire and magic on a weapon add.
int WeaponEnchantmentBonus(ItemFlags weaponFlags, int weaponBase);
/// 0 when the armour protects from what is on the weapon.
int EnchantmentAfterProtection(ItemFlags weaponFlags, int weaponBase, ItemFlags armorFlags);
int MeleeDamage(int strength, const std::optional<CombatGear>& weapon, ItemFlags targetArmorFlags);

/// For a round on burning ground. Draws a roll.
int BurningDamage(const Dice& rnd);

/// Hurts a fighter: stamina goes first, then health. Draws one roll of 2 when armour leaves less than a point.
DamageOutcome ApplyDamage(Combatant& victim, int damage, const DamageProtection& protection, const Dice& rnd);

} // namespace CombatFormulas

} // namespace Quillmere
