#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// What can ail a character, or mend one.
enum class ActorCondition { Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath };
BOOST_DESCRIBE_ENUM(ActorCondition, Sick, Plagued, Poisoned, Drunk, Healing, Starving, NearDeath)

inline constexpr ActorCondition AllActorConditions[] = {
    ActorCondition::Sick,    ActorCondition::Plagued,  ActorCondition::Poisoned,  ActorCondition::Drunk,
    ActorCondition::Healing, ActorCondition::Starving, ActorCondition::NearDeath,
};

} // namespace Quillmere
