/*
 * Computes the sky from a tick count and a fixed layout, without storing anything, so the same
 * time gives the same sky in whatever order it is asked for. Ticks become an hour of the day,
 * which places sun and moons on a tilted circle and picks the grading keys to blend. Clouds
 * instead come from a hash of zone and day number, blended overnight from one day's value to the
 * next.
 */
#include "game/world/model/rules/SkyClock.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/state/GameTime.hpp"

#include <numbers>

namespace Quillmere {

namespace {

constexpr double Pi = std::numbers::pi;

double WrapHours(double hours)
{
    // `fmod` keeps the sign of its first operand, so -3 is lifted to 21 by adding 24; the outer
    // call brings 30 back to 6.
    return std::fmod(std::fmod(hours, 24) + 24, 24);
}
double Fraction(double value)
{
    return value - std::floor(value);
}

SkyColor Lerp(const SkyColor& a, const SkyColor& b, double t)
{
    return {std::lerp(a[0], b[0], t), std::lerp(a[1], b[1], t), std::lerp(a[2], b[2], t)};
}

/// A place on a circle that rises above the ground at `rise`, sinks below it at `set`, and leans south.
SkyDirection OnArc(double hour, double rise, double set, double tiltDegrees)
{
    const double day = WrapHours(set - rise), since = WrapHours(hour - rise);
    // Day and night each take half the circle, however long they last. With rise at 6 and set at
    // 18.5, 12.25 is 6.25 hours in and gives a quarter circle, the highest point; the other 11.5
    // hours run below the ground.
    const double angle = since <= day ? since * Pi / day : Pi + (since - day) * Pi / (24 - day);
    const double tilt = tiltDegrees * Pi / 180;
    return {std::cos(angle), std::cos(tilt) * std::sin(angle), -std::sin(angle) * std::sin(tilt)};
}

/// A number from 0 to below 1, always the same for a zone and a day.
double Hash01(int zone, std::int64_t day)
{
    // Unsigned arithmetic lets the products wrap without undefined behaviour. Changing a constant
    // here changes the clouds of the zones.
    std::uint64_t a = static_cast<std::uint64_t>(std::int64_t{zone}) * 0x9E3779B97F4A7C15u ^
                      static_cast<std::uint64_t>(day) * 0xBF58476D1CE4E5B9u;
    a ^= a >> 31;
    a *= 0x94D049BB133111EBu;
    // Both shifted values fit in 53 bits and so does their XOR; dividing by 2 to the 53rd
    // therefore stays below 1.
    return static_cast<double>((a >> 11) ^ (a >> 40)) / 9007199254740992.0;
}

} // namespace

double SkyDirection::ElevationDegrees() const
{
    // Rounding can push a unit vector's part just past 1, for which `asin` would give NaN.
    return std::asin(std::clamp(Up, -1.0, 1.0)) * 180 / Pi;
}

SkyLayout::SkyLayout()
{
    Moons = {{"Large", 2.4, 29, 0, 1.0, 25}, {"Middle", 1.1, 17, 6, 0.55, 35}, {"Small", 0.6, 9, 2.5, 0.35, 15}};
    Climate = {{1, {0.30, 0.25}}, {2, {0.40, 0.25}}, {3, {0.25, 0.20}}, {4, {0.45, 0.30}},
               {5, {0.35, 0.25}}, {6, {0.20, 0.20}}, {7, {0.50, 0.25}}};
    // The values are given by position, in the order of `GradingKey`'s fields. The key at 12.25 is
    // midway between the default sunrise and sunset.
    Grading = {
        {0, -25, 5, {0.30, 0.38, 0.60}, {0.55, 0.60, 0.80}, -15, 0.20},
        {5, -20, 5, {0.35, 0.35, 0.60}, {0.80, 0.60, 0.55}, -10, 0.25},
        {6.5, 20, 0, {0.45, 0.35, 0.40}, {1.00, 0.75, 0.45}, 5, 0.60},
        {9, 5, 0, {0.50, 0.50, 0.50}, {0.55, 0.53, 0.50}, 5, 0.35},
        {12.25, 0, 0, {0.50, 0.50, 0.50}, {0.50, 0.50, 0.50}, 5, 0.30},
        {16, 8, 0, {0.50, 0.48, 0.48}, {0.60, 0.55, 0.48}, 5, 0.35},
        {18.5, 30, 5, {0.40, 0.30, 0.45}, {1.00, 0.65, 0.35}, 10, 0.70},
        {20, -15, 8, {0.30, 0.32, 0.55}, {0.70, 0.55, 0.65}, -5, 0.30},
    };
}

CloudClimate SkyLayout::ClimateFor(int zone) const
{
    const auto found = Climate.find(zone);
    return found == Climate.end() ? DefaultClimate : found->second;
}

double SkyClock::HourOf(std::int64_t ticks)
{
    return static_cast<double>(FloorMod(ticks, GameTime::UnitsPerDay)) / GameTime::UnitsPerHour;
}

SkyDirection SkyClock::Sun(std::int64_t ticks) const
{
    return OnArc(HourOf(ticks), _layout.SunriseHour, _layout.SunsetHour, _layout.ArcTiltDegrees);
}

double SkyClock::MoonPhase(std::size_t index, std::int64_t ticks) const
{
    const MoonLayout& moon = _layout.Moons.at(index);
    // With a period of 17 days and an offset of 6, tick 0 gives 6 / 17, about 0.35.
    return Fraction((static_cast<double>(ticks) / GameTime::UnitsPerDay + moon.PhaseOffsetDays) / moon.PeriodDays);
}

double SkyClock::MoonFullness(std::size_t index, std::int64_t ticks) const
{
    return 1 - std::abs(MoonPhase(index, ticks) - 0.5) * 2;
}

SkyDirection SkyClock::Moon(std::size_t index, std::int64_t ticks) const
{
    // A moon trails the sun by its phase: a new one keeps the sun's hours, a full one runs 12
    // hours later and at midnight stands at its noon place.
    const double hour = WrapHours(HourOf(ticks) - MoonPhase(index, ticks) * 24);
    return OnArc(hour, _layout.SunriseHour, _layout.SunsetHour, _layout.Moons.at(index).ArcTiltDegrees);
}

double SkyClock::StarRotation(double ticks) const
{
    return Fraction(ticks / GameTime::UnitsPerDay * _layout.StarTurnsPerDay) * 2 * Pi;
}

double SkyClock::DayCover(int zone, std::int64_t day) const
{
    const auto [mean, spread] = _layout.ClimateFor(zone);
    // The hash becomes a factor from -1 to below 1, so a mean of 0.45 and a spread of 0.30 give
    // 0.15 to 0.75. The upper limit is kept from going below 0 because `clamp` needs ordered
    // bounds.
    return std::clamp(mean + (2 * Hash01(zone, day) - 1) * spread, 0.0, std::max(_layout.CloudMaxCover, 0.0));
}

double SkyClock::CloudCover(int zone, std::int64_t ticks) const
{
    const double fade = WrapHours(_layout.CloudFadeEndHour - _layout.CloudFadeStartHour);
    const double into = WrapHours(HourOf(ticks) - _layout.CloudFadeStartHour);
    // The day number changes when the fade ends, not at midnight. With a fade from 21 to 3, both
    // 22:00 and 1:00 blend the same pair of days, and at 3:00 the second becomes today without a
    // jump.
    const auto day = Floor<std::int64_t>(
        (static_cast<double>(ticks) - _layout.CloudFadeEndHour * GameTime::UnitsPerHour) / GameTime::UnitsPerDay);
    const double today = DayCover(zone, day);
    // This also covers a fade of no length, which would divide by zero below.
    if (into >= fade)
        return today;
    const double t = into / fade;
    // The curve starts and ends level: at 1:00, t is 4 / 6 and the weight about 0.74.
    return std::lerp(today, DayCover(zone, day + 1), t * t * (3 - 2 * t));
}

SkyColor SkyClock::SunColor(double elevationDegrees) const
{
    // With 20 degrees to white, 5 degrees is a quarter of the way; a sun below the horizon keeps
    // the low colour.
    return Lerp(_layout.SunColorLow, _layout.SunColorHigh,
                std::clamp(elevationDegrees / _layout.WarmToWhiteDegrees, 0.0, 1.0));
}

GradingKey SkyClock::GradingAt(std::int64_t ticks) const
{
    const auto& keys = _layout.Grading;
    if (keys.empty())
        throw Errors::InvalidOperation("SkyLayout.Grading is empty: the sky needs at least one grading key");
    const double now = HourOf(ticks);
    // A key whose hour is exactly now counts as the one before, with t at 0. The search relies on
    // the keys being sorted.
    const auto later = std::ranges::find_if(keys, [now](const GradingKey& key) { return key.Hour > now; });
    const GradingKey& next = later == keys.end() ? keys.front() : *later;
    const GradingKey& before = later == keys.begin() ? keys.back() : *std::prev(later);
    // Past the last key the blend runs over midnight: at 22:00, between keys at 20 and 0, the span
    // is 4 and t is 0.5. A single key is its own neighbour, with a span of 0.
    const double span = WrapHours(next.Hour - before.Hour);
    const double t = span == 0 ? 0 : WrapHours(now - before.Hour) / span;
    return {.Hour = now,
            .Temperature = std::lerp(before.Temperature, next.Temperature, t),
            .Tint = std::lerp(before.Tint, next.Tint, t),
            .Shadows = Lerp(before.Shadows, next.Shadows, t),
            .Highlights = Lerp(before.Highlights, next.Highlights, t),
            .Saturation = std::lerp(before.Saturation, next.Saturation, t),
            .Bloom = std::lerp(before.Bloom, next.Bloom, t)};
}

} // namespace Quillmere
