#pragma once

#include "engine/base/Errors.hpp"

#include <array>

namespace Quillmere::FadeRamp {

// How often the old game changed the palette while a screen went dark.
inline constexpr int WorldFadePaletteWrites = 33;
inline constexpr int LocationFadePaletteWrites = 17;

/// By how much each change of the palette moves a cut-scene's fade on; at 640 the fade is over. Speeds go from 0 to 6.
inline int StepFor(int speed)
{
    constexpr std::array steps{0, 80, 20, 10, 5, 2, 1};
    if (speed < 0 || speed >= std::ssize(steps))
        throw Errors::ArgumentOutOfRange("speed");
    return steps[speed];
}
inline bool IsInstant(int speed)
{
    return StepFor(speed) == 0;
}
/// How often a fade of a cut-scene changes the palette.
inline int PaletteWrites(int speed)
{
    constexpr int top = 640;
    return IsInstant(speed) ? 0 : top / StepFor(speed);
}
/// The brightness at a point of the fade, from 0 to 63.
constexpr int IntensityAt(int counter)
{
    return std::clamp(counter / 10, 0, 63);
}

} // namespace Quillmere::FadeRamp
