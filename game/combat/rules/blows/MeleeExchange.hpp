#pragma once

#include "game/combat/rules/blows/CombatFormulas.hpp"
#include "game/records/party/ActorAttribute.hpp"

namespace Quillmere {

/// Lets a fighter's skill grow by use, as StatChangeMode::SkillUse says. Absent for fighters who never learn.
using SkillUse = std::function<void(ActorAttribute)>;

/// One blow, from the roll to the harm.
namespace MeleeExchange {

struct Attacker {
    int AccuracyMelee = 0;
    int Strength = 0;
    std::optional<CombatGear> Weapon;
    int FixedDamage = 0; // in place of what strength and weapon do; 0: none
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
    DamageOutcome Damage; // blank for a miss
};

/// Draws a roll of 100, and on a hit those of ApplyDamage. The dead aren't struck: no roll, and no skill grows.
Result Resolve(const Attacker& attacker, Combatant& victim, const Defender& defender, const Dice& rnd);

} // namespace MeleeExchange

} // namespace Quillmere
