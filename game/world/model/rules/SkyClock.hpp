#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Quillmere {

/// A direction in the sky, of length 1.
struct SkyDirection {
    double East = 0;
    double Up = 0;
    double North = 0;

    double ElevationDegrees() const;
};

struct MoonLayout {
    std::string Name;
    double SizeDegrees = 0;
    double PeriodDays = 1;
    double PhaseOffsetDays = 0;
    double Brightness = 1;
    double ArcTiltDegrees = 0;
};

/// How much of a zone's sky is clouded.
struct CloudClimate {
    double Mean = 0;
    double Spread = 0;
};

using SkyColor = std::array<double, 3>;

/// How the picture's colours are changed at an hour of the day.
struct GradingKey {
    double Hour = 0;
    double Temperature = 0; // offsets of the white balance
    double Tint = 0;
    SkyColor Shadows{};
    SkyColor Highlights{};
    double Saturation = 0; // percent, 0 changes nothing
    double Bloom = 0;
};

struct SkyLayout {
    double SunriseHour = 6;
    double SunsetHour = 18.5;
    double ArcTiltDegrees = 30;
    std::vector<MoonLayout> Moons; // the first one lights the nights
    std::map<int, CloudClimate> Climate;
    CloudClimate DefaultClimate{0.35, 0.25};
    double CloudMaxCover = 0.85;
    double CloudFadeStartHour = 21;
    double CloudFadeEndHour = 3;
    double StarTurnsPerDay = 0.1;
    double HazeStrength = 0.3;
    double HazeBaseExtra = 0.2;
    double ZoneAnchorWeight = 0.8;
    SkyColor SunColorLow{1, 0.5, 0.25};
    SkyColor SunColorHigh{1, 0.97, 0.92};
    double WarmToWhiteDegrees = 20;
    std::vector<GradingKey> Grading; // sorted by hour

    SkyLayout();
    CloudClimate ClimateFor(int zone) const;
};

/// Where sun, moons and stars stand, and how cloudy it is. Times are the game's, in ticks of two seconds.
class SkyClock {
public:
    explicit SkyClock(SkyLayout layout = {}) : _layout(std::move(layout)) {}

    const SkyLayout& Layout() const { return _layout; }

    static double HourOf(std::int64_t ticks);

    SkyDirection Sun(std::int64_t ticks) const;
    SkyDirection Moon(std::size_t index, std::int64_t ticks) const;
    /// 0 is a new moon, 0.5 a full one.
    double MoonPhase(std::size_t index, std::int64_t ticks) const;
    double MoonFullness(std::size_t index, std::int64_t ticks) const;
    /// In radians. `ticks` may be a fraction.
    double StarRotation(double ticks) const;
    /// The part of the sky that clouds cover. It changes at night.
    double CloudCover(int zone, std::int64_t ticks) const;
    SkyColor SunColor(double elevationDegrees) const;
    /// Throws InvalidOperation when the layout has no grading.
    GradingKey GradingAt(std::int64_t ticks) const;

private:
    double DayCover(int zone, std::int64_t day) const;

    SkyLayout _layout;
};

} // namespace Quillmere
