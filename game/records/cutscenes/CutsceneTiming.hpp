#pragma once

#include "game/records/GameTick.hpp"

namespace Quillmere::CutsceneTiming {

inline constexpr float FrameDurationSeconds = static_cast<float>(GameTick::SecondsPerTick);
inline constexpr float FadeWritesToFrames = 0.5f;

constexpr float FadeDurationSeconds(int paletteWrites)
{
    return static_cast<float>(paletteWrites) * FadeWritesToFrames * FrameDurationSeconds;
}

} // namespace Quillmere::CutsceneTiming
