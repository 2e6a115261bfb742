#pragma once

#include "game/combat/rules/blows/CombatFormulas.hpp"

namespace Quillmere {

/// The kinds of a blow's damage, as bits. Creatures are weak to some and resist others: CombatAffinityTables.
namespace CombatDamageMask {

inline constexpr int Poison = 0x01;
inline constexpr int Spell = 0x200;

/// What a sword does besides its cut, by its flags.
int ForSwing(ItemFlags weaponFlags);

} // namespace CombatDamageMask

namespace PoisonOnHit {

bool Applies(int damage, int damageMask, int targetResistanceFlags, ItemFlags targetArmorFlags);
/// How badly a member of the party is poisoned, from 10 to 59.
int Rank(const Dice& rnd);

} // namespace PoisonOnHit

namespace PoisonTick {

/// Harms a poisoned fighter for a turn. Draws a roll of 2. None, without a roll, for the healthy and the dead.
std::optional<DamageOutcome> Apply(Combatant& actor, DamageProtection protection, const Dice& rnd);

} // namespace PoisonTick

} // namespace Quillmere
