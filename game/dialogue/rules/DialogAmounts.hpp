#pragma once

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"

namespace Quillmere::DialogAmounts {

/// A random amount from the minimum up to the maximum, which is excluded.
inline int RollBand(int minimum, int maximum, const Dice& roll)
{
    int from = minimum;
    int width = Wrap<std::uint16_t>(maximum) - Wrap<std::uint16_t>(minimum);
    if (width < 0) { // the numbers are meant as signed
        from = Wrap<std::int16_t>(minimum);
        width = Wrap<std::int16_t>(maximum) - from;
    }
    return width > 0 ? from + roll(width) : from;
}

} // namespace Quillmere::DialogAmounts
