/*
 * Turns 16-bit headings into whole-number steps and snaps them to a turning grid.
 */
#include "game/world/model/rules/Steps.hpp"

#include <numbers>

namespace Quillmere {

auto MovementMath::StepDelta(std::uint16_t heading, int distance) -> Delta
{
    constexpr int one = 16384; // 1 as a number with 14 bits behind the point
    const double radians = Wrap<std::uint16_t>(heading + 0x4000) / 65536.0 * 2 * std::numbers::pi;
    // The shift rounds down, below zero too: -0.5 becomes -1, not 0.
    const auto part = [distance](double of) { return Wrap<int>(RoundEven<std::int64_t>(of * one) * distance >> 14); };
    return {part(std::cos(radians)), part(std::sin(radians))};
}

std::uint16_t StepSizeChange::AlignedHeading(std::uint16_t heading, int stride)
{
    if (stride <= 0)
        return heading;
    const int above = (heading + stride - 1) / stride * stride;
    // Past the last whole multiple the heading stays: with stride 1000, 65100 isn't moved.
    if (above > 65536 / stride * stride)
        return heading;
    // A result of 65536 wraps to 0.
    return Wrap<std::uint16_t>(heading >= above - stride / 2 ? above : above - stride);
}

} // namespace Quillmere
