#pragma once

#include "engine/base/Signal.hpp"

/// The current volume of music and sounds, from 0 to 1. Differs from the saved one while the player tries out settings.
namespace Quillmere::AudioLevels {

float Music();
float Sound();
void SetMusic(float level);
void SetSound(float level);
void ResetToSaved();
Signal<>& Changed();

} // namespace Quillmere::AudioLevels
