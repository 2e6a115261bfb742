#pragma once

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"

namespace Quillmere::DialogAmounts {

/// An amount between two bounds, the second one excluded. Old files write amounts below 0 as large ones: a maximum that
/// lies below the minimum says so.
inline int RollBand(int minimum, int maximum, const Dice& roll)
{
    int from = minimum;
    int width = Wrap<std::uint16_t>(maximum) - Wrap<std::uint16_t>(minimum);
    if (width < 0) {
        from = Wrap<std::int16_t>(minimum);
        width = Wrap<std::int16_t>(maximum) - from;
    }
    return width > 0 ? from + roll(width) : from;
}

} // namespace Quillmere::DialogAmounts
