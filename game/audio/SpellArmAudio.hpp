#pragma once

#include "engine/base/Random.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IMenuSoundService;

namespace SpellArmAudio {

/// Plays the sound of a storm or a blast in a fight that isn't seen.
Task<> PlayAsync(std::shared_ptr<IMenuSoundService> sounds, int animationEffectType, Dice dice);

} // namespace SpellArmAudio

} // namespace Quillmere
