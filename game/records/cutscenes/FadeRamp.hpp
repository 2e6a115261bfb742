#pragma once

#include "engine/base/Errors.hpp"

#include <array>

namespace Quillmere::FadeRamp {

// How often the old game changed the palette while a screen went dark.
inline constexpr int WorldFadePaletteWrites = 33;
inline constexpr int LocationFadePaletteWrites = 17;

/// The same for a fade of a cut-scene, by its speed from 0, at once, to 6.
inline int PaletteWrites(int speed)
{
    constexpr std::array writes{0, 8, 32, 64, 128, 320, 640};
    if (speed < 0 || speed >= std::ssize(writes))
        throw Errors::ArgumentOutOfRange("speed");
    return writes[speed];
}

} // namespace Quillmere::FadeRamp
