#pragma once

#include "engine/base/Errors.hpp"

#include <array>

namespace Quillmere::FadeRamp {

// How many times the old game changed the palette while a screen went dark.
inline constexpr int WorldFadePaletteWrites = 33;
inline constexpr int LocationFadePaletteWrites = 17;

/// A cut-scene's fade counts from 0 to 640 in steps of this size. 0 means that it is over at once. Throws unless the
/// speed is from 0 to 6.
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
/// The brightness, from 0 to 63, at a point of the fade from 0 to 640. Unused.
constexpr int IntensityAt(int counter)
{
    return std::clamp(counter / 10, 0, 63);
}

} // namespace Quillmere::FadeRamp
