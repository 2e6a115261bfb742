#pragma once

#include "engine/base/Signal.hpp"

/// How loud music and sounds are now, from 0 to 1: as the options say, or as the settings book tries out.
namespace Quillmere::AudioLevels {

float Music();
float Sound();
void SetMusic(float level);
void SetSound(float level);
void ResetToSaved();
Signal<>& Changed();

} // namespace Quillmere::AudioLevels
