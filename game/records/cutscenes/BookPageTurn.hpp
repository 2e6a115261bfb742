#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

/// How a page of the old book turns, in 21 steps: it narrows towards its spine, and its other edge rises and falls.
namespace Quillmere::BookPageTurn {

/// How far the page has turned, from 0 to 1.
constexpr double PartDone(int step)
{
    constexpr int steps = 21;
    return std::clamp(step, 0, steps) / static_cast<double>(steps);
}
constexpr double WidthFactorAt(int step)
{
    return 1 - PartDone(step);
}
inline double SkewFractionAt(int step)
{
    return std::sin(PartDone(step) * std::numbers::pi);
}
inline double SkewAt(int step, double pageHeight)
{
    constexpr double highest = 0.1;
    return pageHeight * highest * SkewFractionAt(step);
}

} // namespace Quillmere::BookPageTurn
