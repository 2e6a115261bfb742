#pragma once

#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/cutscenes/FadeRamp.hpp"

namespace Quillmere::LocationTiming {

/// Towns fade in and out twice as fast as other screens.
inline constexpr float FadeSeconds = CutsceneTiming::FadeDurationSeconds(FadeRamp::LocationFadePaletteWrites);

} // namespace Quillmere::LocationTiming
