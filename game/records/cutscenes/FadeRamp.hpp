#pragma once

#include "engine/base/Errors.hpp"

#include <array>

namespace Quillmere::FadeRamp {

// How many times the old game changed the palette while a screen went dark.
inline constexpr int WorldFadePaletteWrites = 33;
inline constexpr int LocationFadePaletteWrites = 17;

/// How far each change of the palette moves a cut-scene's fade, which goes from 0 to 640. 0 for a fade without steps.
/// Throws unless the speed is from 0 to 6.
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
/// How many times a cut-scene's fade changes the palette.
inline int PaletteWrites(int speed)
{
    constexpr int top = 640;
    return IsInstant(speed) ? 0 : top / StepFor(speed);
}
/// The brightness, from 0 to 63, at a point of the fade from 0 to 640.
constexpr int IntensityAt(int counter)
{
    return std::clamp(counter / 10, 0, 63);
}

} // namespace Quillmere::FadeRamp
