#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/rules/CombatCommands.hpp"

namespace Quillmere {

/// How a monster strikes when it stands beside its target.
struct MonsterBlow {
    MeleeAttack Attack{}; // None: the monster parries instead
    int FixedDamage = 0;  // replaces the damage of strength and weapon, unless it is 0

    struct Striker {
        int Creature = -1;
        int Speed = 0;
        int AccuracyMelee = 0;
        int SwingAccuracy = 0; // the weapon's accuracy
    };
    // Rolls are from 0 to 99.
    static constexpr bool ContactParries(int roll) { return roll < 26; }
    /// How a monster strikes that doesn't parry.
    static MeleeAttack Pick(const Striker& striker, int roll);
    static MonsterBlow Choose(const Striker& striker, const Dice& rnd);

    bool operator==(const MonsterBlow&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterBlow, (), (Attack, FixedDamage))

} // namespace Quillmere
