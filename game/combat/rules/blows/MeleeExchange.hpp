#pragma once

#include "game/combat/rules/blows/CombatFormulas.hpp"
#include "game/records/party/ActorAttribute.hpp"

namespace Quillmere {

/// Lets a skill grow by use. Empty for fighters who never learn.
using SkillUse = std::function<void(ActorAttribute)>;

/// Decides whether a blow hits, and does its damage.
namespace MeleeExchange {

struct Attacker {
    int AccuracyMelee = 0;
    int Strength = 0;
    std::optional<CombatGear> Weapon;
    int FixedDamage = 0; // replaces the damage of strength and weapon, unless it is 0
    SkillUse Learns;
};
struct Defender {
    int DefenseRating = 0;
    ItemFlags ArmorFlags{};
    DamageProtection Protection;
    SkillUse Learns;
};

struct Result {
    bool Hit = false;
    DamageOutcome Damage;
};

/// In percent. A victim who has raised his guard is harder to hit.
int HitChance(const Attacker& attacker, const Combatant& victim, const Defender& defender);
/// Does nothing when the victim is dead.
Result Resolve(const Attacker& attacker, Combatant& victim, const Defender& defender, const Dice& rnd);

} // namespace MeleeExchange

} // namespace Quillmere
