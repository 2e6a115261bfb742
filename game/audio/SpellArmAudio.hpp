#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IMenuSoundService;

namespace SpellArmAudio {

/// What is heard when a spell is readied in a fight, by the kind of its animation. Most kinds are silent. Without dice
/// a storm's flashes follow each other at once.
Task<> PlayAsync(std::shared_ptr<IMenuSoundService> sounds, int animationEffectType, Dice dice);

} // namespace SpellArmAudio

} // namespace Quillmere
