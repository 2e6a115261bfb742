#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// The seven conditions that old saves keep; Healing is the one that does a character good.
enum class ActorCondition { Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath };
BOOST_DESCRIBE_ENUM(ActorCondition, Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath)

inline constexpr ActorCondition AllActorConditions[] = {
    ActorCondition::Sick,    ActorCondition::Plagued,  ActorCondition::Poisoned,  ActorCondition::Drunk,
    ActorCondition::Healing, ActorCondition::Starving, ActorCondition::NearDeath,
};

} // namespace Quillmere
