#pragma once

#include "game/combat/rules/blows/CombatFormulas.hpp"

namespace Quillmere {

/// Kinds of damage, as bits. CombatAffinityTables tells which ones harm a creature more or less.
namespace CombatDamageMask {

inline constexpr int Poison = 0x01;
inline constexpr int Spell = 0x200;

int ForSwing(ItemFlags weaponFlags);

} // namespace CombatDamageMask

namespace PoisonOnHit {

bool Applies(int damage, int damageMask, int targetResistanceFlags, ItemFlags targetArmorFlags);
/// How badly a member of the party is poisoned, from 10 to 59. Enemies are just poisoned or not.
int Rank(const Dice& rnd);

} // namespace PoisonOnHit

namespace PoisonTick {

/// To be called once a turn. None for a fighter who isn't poisoned or is dead.
std::optional<DamageOutcome> Apply(Combatant& actor, DamageProtection protection, const Dice& rnd);

} // namespace PoisonTick

} // namespace Quillmere
