/*
 * Works out the path of a spark between two pins: the number of steps, and the sideways bow at
 * each of them.
 */
#include "game/locations/rules/TeleportMenu.hpp"

#include "engine/base/Numbers.hpp"
#include "game/resources/AspectCorrection.hpp"

#include <cmath>
#include <numbers>

namespace Quillmere {

using AspectCorrection::VgaScaleX;
using AspectCorrection::VgaScaleY;

int TeleportMenu::FlightSteps(float dx, float dy)
{
    const float across = std::abs(dx), down = std::abs(dy);
    return RoundEven<int>(across > down ? across / VgaScaleX : down / VgaScaleY);
}

Vec2 TeleportMenu::FlightBow(int step, int steps, bool acrossIsLonger)
{
    const double length = steps;
    // The bow is widest halfway: at step 30 of 60 it is 60 / 6 = 10. Fewer than one step gives 0,
    // which avoids a division by zero.
    const int offset = steps < 1 ? 0 : static_cast<int>(std::sin(step * std::numbers::pi / length) * length / 6);
    return acrossIsLonger ? Vec2{0, static_cast<float>(-offset * VgaScaleY)}
                          : Vec2{static_cast<float>(-offset * VgaScaleX), 0};
}

} // namespace Quillmere
