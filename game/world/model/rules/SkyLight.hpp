#pragma once

#include "game/world/model/rules/SkyClock.hpp"

/// What sun and moons do to the world, as numbers for shaders and lamps. Times are those of SkyClock.
namespace Quillmere::SkyLight {

inline constexpr SkyColor MoonColor{0.55, 0.65, 1.0};

/// What lights the world: the sun, and by night the first moon, if it is up.
struct Lamp {
    SkyDirection Towards;
    SkyColor Color{};
    double Intensity = 0;
    double Shadow = 0; // from 0 to 1
};
/// `daylight` is a level of DaylightLevel.
Lamp LampAt(const SkyClock& sky, std::int64_t ticks, int daylight);

/// Factors for what the lamp reaches and for what lies in the shade. They change colours, not brightness.
struct Tints {
    SkyColor Sun{}, Shade{};
    double Saturation = 1; // 0 is grey
};
Tints TintsAt(const SkyClock& sky, std::int64_t ticks);

/// How much the zone's own sky colour counts, from 0 to 1.
double ZoneAnchor(const SkyClock& sky, std::int64_t ticks);

/// Brings the shown time nearer to the target, so that clouds and stars glide when the clock jumps. `seconds` is the
/// time since the last frame.
double EaseToward(double shown, double target, double seconds);

} // namespace Quillmere::SkyLight
