/*
 * Compares the sky's sun, moons, clouds and colours with known values at chosen hours. Each test
 * asks a SkyClock built from its default layout, except where a layout without grading keys must
 * throw. Times are game ticks made by At.
 */
#include "game/world/model/rules/SkyClock.hpp"

#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr std::int64_t At(double hour, int day = 0)
{
    // 1800 ticks make an hour and 43200 a day, so 12.25 on day 0 is 22050.
    return static_cast<std::int64_t>((hour + 24 * day) * 1800);
}

TEST(SkyClock, LeadsSunAndMoons)
{
    const SkyClock sky;
    const struct {
        double hour;
        SkyDirection sun;
    } cases[] = {{6, {1, 0, 0}}, {12.25, {0, 0.866, -0.5}}, {18.5, {-1, 0, 0}}, {0, {-0.0682, -0.864, 0.4988}}};
    // The sun is highest at 12.25, halfway between rising at 6 and setting at 18.5.
    for (const auto& c : cases) {
        const SkyDirection sun = sky.Sun(At(c.hour));
        EXPECT_NEAR(sun.East, c.sun.East, 1e-3) << c.hour;
        EXPECT_NEAR(sun.Up, c.sun.Up, 1e-3) << c.hour;
        EXPECT_NEAR(sun.North, c.sun.North, 1e-3) << c.hour;
    }
    EXPECT_EQ(sky.MoonFullness(0, 0), 0);
    EXPECT_NEAR(sky.MoonFullness(1, 0), 12.0 / 17, 1e-9);
    // A full moon stands opposite the sun.
    const std::int64_t full = At(12, 14);
    EXPECT_NEAR(sky.MoonPhase(0, full), 0.5, 0.01);
    EXPECT_GT(sky.Moon(0, At(0, 14)).Up, 0.5);
}

TEST(SkyClock, ChangesTheWeatherAtNight)
{
    const SkyClock sky;
    EXPECT_NEAR(sky.CloudCover(0, At(12)), 0.10, 1e-9);
    EXPECT_NEAR(sky.CloudCover(1, At(12)), 0.26396, 1e-5);
    EXPECT_EQ(sky.CloudCover(1, At(3)), sky.CloudCover(1, At(21)));
    // One tick apart, so the nightly change must end without a jump.
    EXPECT_NEAR(sky.CloudCover(1, At(3, 1) - 1), sky.CloudCover(1, At(3, 1)), 1e-6);
    EXPECT_NE(sky.CloudCover(1, At(0, 1)), sky.CloudCover(1, At(3, 1)));
}

TEST(SkyClock, ColoursTheHours)
{
    const SkyClock sky;
    EXPECT_NEAR(sky.SunColor(10)[1], 0.735, 1e-9);
    const GradingKey late = sky.GradingAt(At(23));
    // Three quarters of the way from -15 to -25, which is -22.5.
    EXPECT_NEAR(late.Temperature, -15 + 0.75 * (-25 + 15), 1e-9);
    EXPECT_NEAR(late.Highlights[2], 0.65 + 0.75 * 0.15, 1e-9);
    SkyLayout bare;
    bare.Grading.clear();
    EXPECT_THROW(SkyClock(bare).GradingAt(0), Errors::InvalidOperation);
}

} // namespace
