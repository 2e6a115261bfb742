#pragma once

#include "engine/base/Signal.hpp"

/// How loud music and sounds are at this moment, from 0 to 1. They begin as the options say; the settings book tries
/// others out before it saves them.
namespace Quillmere::AudioLevels {

float Music();
float Sound();
void SetMusic(float level);
void SetSound(float level);
void ResetToSaved();

/// Raised by each set and reset.
Signal<>& Changed();

} // namespace Quillmere::AudioLevels
