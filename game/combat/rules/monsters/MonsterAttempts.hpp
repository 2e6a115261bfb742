#pragma once

#include "engine/base/Records.hpp"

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

} // namespace MonsterAttempts

} // namespace Quillmere
