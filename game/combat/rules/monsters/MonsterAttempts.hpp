#pragma once

#include "engine/base/Records.hpp"

#include <algorithm>
#include <span>

namespace Quillmere {

/// Whom a monster looks for.
enum class TargetRole {
    Anyone,
    Spellcaster,
    Wounded,
    MissileCapable,
    Engaged, // has a target that lives
    TargetingTheLeader,
    Disengaged, // its target is dead
};
BOOST_DESCRIBE_ENUM(TargetRole, Anyone, Spellcaster, Wounded, MissileCapable, Engaged, TargetingTheLeader, Disengaged)

struct MonsterAttempt {
    enum class Kind { Nothing, Follow, Shoot, Engage, RestWhenWorn, HelpAlly, Cast };

    MonsterAttempt::Kind Kind{};
    TargetRole Role{};
    int Radius = 0; // how many cells away it looks for a target
};

/// What a monster tries in its turn, one thing after another, until one is possible. Patterns are from 1 to 8; others
/// have nothing to try.
namespace MonsterAttempts {

std::span<const MonsterAttempt> ForCrossbow(int pattern);
std::span<const MonsterAttempt> ForMelee(int pattern);
std::span<const MonsterAttempt> ForSpells(int pattern);

// All rolls are from 0 to 99, and pools are health and stamina together, in percent.

/// Whether a shooter or caster makes an attempt, or goes on to the next one.
constexpr bool CommitsToAttempt(int roll)
{
    return roll < 91;
}
constexpr bool LowHealthRests(int pool, int opponentDistance, int roll)
{
    return pool < 75 && opponentDistance > 2 && roll < 80;
}
/// Whether a shooter who found no shot goes nearer, and doesn't rest.
constexpr bool CrossbowFallbackAdvances(int roll, int pool)
{
    return roll < 75 || pool == 100;
}
/// How far a caster who found no spell goes. He stays at a distance.
constexpr int CasterAdvanceSteps(int speed, int opponentDistance)
{
    return std::min(speed, std::max(opponentDistance, 7) - 6);
}

} // namespace MonsterAttempts

} // namespace Quillmere
