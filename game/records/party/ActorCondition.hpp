#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// What ails a character; Healing is the one that does him good.
enum class ActorCondition { Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath };
BOOST_DESCRIBE_ENUM(ActorCondition, Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath)

inline constexpr ActorCondition AllActorConditions[] = {
    ActorCondition::Sick,    ActorCondition::Plagued,  ActorCondition::Poisoned,  ActorCondition::Drunk,
    ActorCondition::Healing, ActorCondition::Starving, ActorCondition::NearDeath,
};

} // namespace Quillmere
