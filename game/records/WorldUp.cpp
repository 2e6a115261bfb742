/*
 * Stretches heights by Aspect and shrinks them back, rounded to whole numbers.
 */
#include "game/records/WorldUp.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere {

int WorldUp::FromOriginal(int z)
{
    return RoundAway(z * Aspect);
}

int WorldUp::ToOriginal(int z)
{
    return RoundAway(z / Aspect);
}

// Only the vertical part of the direction is stretched, so level and straight up stay put: 8192,
// an eighth of a turn, becomes 9138.
int WorldUp::PitchFromOriginal(int pitch16)
{
    const double angle = Wrap<std::int16_t>(pitch16) * 2 * std::numbers::pi / 65536;
    return RoundAway(std::atan2(Aspect * std::sin(angle), std::cos(angle)) * 32768 / std::numbers::pi);
}

} // namespace Quillmere
