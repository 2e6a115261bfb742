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
    double Shadow = 0; // of its full strength; moons throw none
};
/// `daylight` is a level of DaylightLevel.
Lamp LampAt(const SkyClock& sky, std::int64_t ticks, int daylight);

/// Factors on the light of what the lamp reaches and of what it doesn't. They change colours, not the brightness.
struct Tints {
    SkyColor Sun{}, Shade{};
    double Saturation = 1; // 0 is grey
};
Tints TintsAt(const SkyClock& sky, std::int64_t ticks);

/// How far the sky's own colour gives way to that of the zone, by day.
double ZoneAnchor(const SkyClock& sky, std::int64_t ticks);

/// A time that follows another one, so that clouds and stars glide when it jumps a little.
double EaseToward(double shown, double target, double seconds);

} // namespace Quillmere::SkyLight
