/*
 * Checks the light that SkyLight derives from a SkyClock: which lamp shines and how strongly, how
 * the hours tint sun and shade, and how clouds ease towards their place. Most checks look at
 * single moments, while one follows a whole day minute by minute to rule out jumps in colour.
 */
#include "game/world/model/rules/SkyLight.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr std::int64_t At(double hour, int day = 0)
{
    return static_cast<std::int64_t>((hour + 24 * day) * 1800);
}

TEST(SkyLight, SunAndMoonTakeTurns)
{
    const SkyClock sky;
    const SkyLight::Lamp noon = SkyLight::LampAt(sky, At(12), 64);
    EXPECT_EQ(noon.Intensity, 1);
    EXPECT_EQ(noon.Shadow, 1);
    EXPECT_GT(noon.Towards.Up, 0.8);
    const SkyLight::Lamp dusk = SkyLight::LampAt(sky, At(18.2), 32);
    // The light level 32 is taken out of 64.
    EXPECT_EQ(dusk.Intensity, 0.5);
    EXPECT_GT(dusk.Shadow, 0);
    EXPECT_LT(dusk.Shadow, 0.5);

    const std::int64_t fullMoon = At(0, 14);
    const SkyLight::Lamp night = SkyLight::LampAt(sky, fullMoon, 15);
    EXPECT_EQ(night.Color, SkyLight::MoonColor);
    // By night the level is taken as hundredths, so 15 gives 0.15 and not 15 / 64, and the moon's
    // fullness scales it further.
    EXPECT_NEAR(night.Intensity, 0.15 * sky.MoonFullness(0, fullMoon), 1e-9);
    EXPECT_EQ(night.Shadow, 0);
    const SkyLight::Lamp dark = SkyLight::LampAt(sky, At(0), 15); // a new moon stands with the sun
    EXPECT_LT(dark.Towards.Up, 0);
    EXPECT_EQ(dark.Shadow, 0);
}

TEST(SkyLight, HoursColourTheWorldWithoutDarkeningIt)
{
    const SkyClock sky;
    // The usual Rec. 709 weights. They add up to 1, so white has luminance 1, and a tint that
    // keeps it shifts the colour without changing the brightness.
    const auto luminance = [](const SkyColor& c) { return 0.2126 * c[0] + 0.7152 * c[1] + 0.0722 * c[2]; };
    for (int hour = 0; hour < 24; hour++) {
        const SkyLight::Tints tints = SkyLight::TintsAt(sky, At(hour, 3));
        EXPECT_NEAR(luminance(tints.Sun), 1, 1e-6) << hour;
        EXPECT_NEAR(luminance(tints.Shade), 1, 1e-6) << hour;
    }
    const SkyColor dusk = SkyLight::TintsAt(sky, At(18.4)).Sun, night = SkyLight::TintsAt(sky, At(0)).Sun;
    EXPECT_GT(dusk[0], dusk[2] * 2);
    EXPECT_GT(night[2], night[0]);
    EXPECT_EQ(SkyLight::ZoneAnchor(sky, At(0)), 0);
    EXPECT_NEAR(SkyLight::ZoneAnchor(sky, At(12)), 0.8, 1e-9);
}

TEST(SkyLight, ColoursPassIntoEachOther)
{
    const SkyClock sky;
    constexpr std::int64_t minute = 30, day = At(0, 1);
    SkyLight::Tints before = SkyLight::TintsAt(sky, day);
    // Day 1 begins at tick 43200, so twice that is its end.
    for (std::int64_t now = day + minute; now < 2 * day; now += minute) {
        const SkyLight::Tints tints = SkyLight::TintsAt(sky, now);
        for (std::size_t i = 0; i < tints.Sun.size(); i++) {
            ASSERT_NEAR(tints.Sun[i], before.Sun[i], 0.03) << SkyClock::HourOf(now);
            ASSERT_NEAR(tints.Shade[i], before.Shade[i], 0.03) << SkyClock::HourOf(now);
        }
        before = tints;
    }
}

TEST(SkyLight, CloudsCatchUpWithTheClock)
{
    // After one time constant of 0.15 seconds, 1 - 1/e or 0.632 of the way is done.
    EXPECT_NEAR(SkyLight::EaseToward(0, 600, 0.15), 600 * 0.632, 1);
    EXPECT_EQ(SkyLight::EaseToward(599.991, 600, 0.1), 600);
    double shown = 0;
    int frames = 0;
    // Ends on exact equality, which relies on the last small gap being closed at once. Shrinking
    // 600 to 0.01 takes ln(60000), about 11, time constants: 1.65 seconds or 99 frames.
    for (; shown != 600; frames++)
        shown = SkyLight::EaseToward(shown, 600, 1 / 60.0);
    EXPECT_NEAR(frames / 60.0, 1.65, 0.05);
}

} // namespace
