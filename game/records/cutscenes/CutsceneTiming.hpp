#pragma once

#include "game/records/GameTick.hpp"

/// How long frames and fades of the old game last.
namespace Quillmere::CutsceneTiming {

inline constexpr float FrameDurationSeconds = static_cast<float>(GameTick::SecondsPerTick);
inline constexpr float FadeWritesToFrames = 0.5f;
inline constexpr double PaletteCycleStepSeconds = GameTick::Seconds(2);

constexpr float FadeDurationSeconds(int paletteWrites)
{
    return static_cast<float>(paletteWrites) * FadeWritesToFrames * FrameDurationSeconds;
}

/// A frame stays a tick longer than its file says, and for at least one tick.
constexpr double FrameHoldSeconds(int framesDuration)
{
    return GameTick::Seconds(framesDuration > 0 ? framesDuration + 1.0 : 1);
}

} // namespace Quillmere::CutsceneTiming
