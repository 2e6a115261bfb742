/*
 * Derives light from a SkyClock and a tick count without keeping any state. LampAt chooses sun or
 * moon, TintsAt mixes the matching colour shift with the grading, and ZoneAnchor follows the sun's
 * height. They rely on SmoothStep for soft changes and on ToLuminanceOne to part hue from
 * brightness. EaseToward stands apart and moves a shown value by real seconds.
 */
#include "game/world/model/rules/SkyLight.hpp"

#include <algorithm>
#include <cmath>

namespace Quillmere {

namespace {

double SmoothStep(double x)
{
    x = std::clamp(x, 0.0, 1.0);
    return x * x * (3 - 2 * x);
}

SkyColor ToLuminanceOne(const SkyColor& color)
{
    const double luminance = 0.2126 * color[0] + 0.7152 * color[1] + 0.0722 * color[2];
    // The floor avoids a division by zero, so black stays black.
    const double by = 1 / std::max(luminance, 0.0001);
    return {color[0] * by, color[1] * by, color[2] * by};
}

SkyColor operator*(const SkyColor& a, const SkyColor& b)
{
    return {a[0] * b[0], a[1] * b[1], a[2] * b[2]};
}

SkyColor WhiteBalance(double temperature, double tint)
{
    return {std::max(0.1, 1 + 0.003 * temperature), std::max(0.1, 1 - 0.002 * tint),
            std::max(0.1, 1 - 0.004 * temperature)};
}

SkyColor SunColorAt(const SkyClock& sky, const SkyDirection& sun)
{
    return sky.SunColor(std::max(0.0, sun.ElevationDegrees()));
}

} // namespace

auto SkyLight::LampAt(const SkyClock& sky, std::int64_t ticks, int daylight) -> Lamp
{
    constexpr double full = 64, moonlight = 0.15;
    const SkyDirection sun = sky.Sun(ticks), moon = sky.Moon(0, ticks);
    // With both below the horizon the sun remains the lamp, and SmoothStep gives it a shadow of 0.
    if (sun.Up <= 0 && moon.Up > 0)
        return {moon, MoonColor, sky.MoonFullness(0, ticks) * moonlight, 0};
    return {sun, SunColorAt(sky, sun), daylight / full, SmoothStep(sun.Up / 0.2)};
}

auto SkyLight::TintsAt(const SkyClock& sky, std::int64_t ticks) -> Tints
{
    constexpr double dayTint = 0.25, nightTint = 0.35;
    constexpr double lastLight = -0.05, gone = -0.244; // how high the sun stands: 50 minutes lie between the two
    const SkyDirection sun = sky.Sun(ticks);
    // Up at -0.05 gives 0, -0.147 gives one half, and -0.244 or lower gives 1.
    const double night = SmoothStep((lastLight - sun.Up) / (lastLight - gone));
    const double moonTint = nightTint * (0.6 + 0.4 * std::clamp(sky.MoonFullness(0, ticks), 0.0, 1.0));
    const SkyColor sunlight = ToLuminanceOne(SunColorAt(sky, sun)), moonlight = ToLuminanceOne(MoonColor);
    SkyColor light{};
    // Only the distance from 1 is scaled: by day a sunlight channel of 1.4 gives 1.1.
    for (std::size_t i = 0; i < light.size(); i++)
        light[i] = 1 + std::lerp((sunlight[i] - 1) * dayTint, (moonlight[i] - 1) * moonTint, night);
    const GradingKey grading = sky.GradingAt(ticks);
    const SkyColor both = WhiteBalance(grading.Temperature, grading.Tint) * light;
    return {ToLuminanceOne(grading.Highlights * both), ToLuminanceOne(grading.Shadows * both),
            1 + grading.Saturation / 100};
}

double SkyLight::ZoneAnchor(const SkyClock& sky, std::int64_t ticks)
{
    return SmoothStep((sky.Sun(ticks).Up - 0.1) / 0.4) * sky.Layout().ZoneAnchorWeight;
}

double SkyLight::EaseToward(double shown, double target, double seconds)
{
    constexpr double pace = 0.15, near = 0.01;
    // The exponential makes the pace independent of the frame rate: about 37% of the gap remains
    // after 0.15 seconds.
    const double next = target + (shown - target) * std::exp(-seconds / pace);
    // Landing exactly on the target lets a caller test for the end with ==.
    return std::abs(target - next) < near ? target : next;
}

} // namespace Quillmere
