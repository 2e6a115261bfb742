/*
 * Draws a small sample scene without a window and measures its colours, to compare the old look
 * with the enhanced one at chosen times. Begin sets up the session, builds the world and fixes the
 * camera; View then sets the time, refreshes the light and reads the picture back, and Seen
 * averages an area of it. Begin therefore has to run first in each test. The areas are pixel
 * positions for this one camera, so a change to the lens, the place or the target's size makes
 * them cover something else.
 */
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Looks east, at a cottage and an oak.
class LightTest : public testing::Test, public HeadlessGame {
protected:
    struct Area {
        int left, top, width, height;
    };
    static constexpr Area Wall{207, 125, 30, 20}, Crown{45, 55, 60, 40}, Grass{100, 250, 60, 40};

    // The place is set before the world is built, and the lens and target come last, on the camera
    // of the finished world.
    void Begin(bool isEnhanced)
    {
        BeginSampleGame(*session);
        GameOptions::Enhanced.Set(isEnhanced);
        const auto at = Sample::Place::Parse("1/10,16:12,14", "test");
        session->Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session->Place.PositionX = at.X();
        session->Place.PositionY = at.Y();
        // A quarter turn to the right of north, which is east.
        session->Place.Rotation = -0x4000;
        Finish(world.BuildAsync());
        Frames(1); // pictures turn to the viewer
        WorldCamera& camera = *world.Camera();
        Camera lens = camera.Lens();
        lens.aspect = 1470.f / 606;
        lens.fieldOfView = 26.64f;
        camera.SetLens(lens);
        // 735 by 303 has the same proportions as the aspect of 1470 by 606, so nothing is
        // stretched.
        camera.target = std::make_shared<Target>("view", 735, 303, Target::For::World);
    }

    Image View(int day, int hour, int minute)
    {
        // A tick is two seconds, so 30 make a minute: 18:30 is 18 * 1800 + 900 = 33300 ticks into
        // the day.
        session->Progress.GameTimeIn2Seconds = std::int64_t{day} * 43'200 + hour * 1'800 + minute * 30;
        // No frame runs between setting the time and drawing, so the light has to be brought up to
        // date by hand.
        services.Get<WorldLightingService>().Refresh();
        services.Get<Renderer>().DrawView(*world.Camera());
        return world.Camera()->target->Read();
    }

    /// The mean red and blue of an area.
    std::pair<double, double> Seen(int day, int hour, int minute, const Area& area)
    {
        const Image view = View(day, hour, minute);
        double red = 0, blue = 0;
        for (int y = area.top; y < area.top + area.height; y++) {
            for (int x = area.left; x < area.left + area.width; x++) {
                // Areas count rows from the top but the picture is stored from the bottom, so row
                // 0 of an area is row 302 here. An area that runs past the end of the pixels
                // throws.
                const Pixel& pixel = view.pixels.at(static_cast<std::size_t>((302 - y) * 735 + x));
                red += pixel.r;
                blue += pixel.b;
            }
        }
        const int pixels = area.width * area.height;
        return {red / pixels, blue / pixels};
    }

    // HeadlessGame is a base class and thus complete before these members ask it for their
    // services.
    std::shared_ptr<GameSession> session = services.Share<GameSession>();
    WorldRuntime& world = services.Get<WorldRuntime>();
};

} // namespace

TEST_F(LightTest, InTheOldLookATorchLightsLandAndSkyAlike)
{
    Begin(false);
    session->Progress.GameTimeIn2Seconds = 0;
    session->Clock.ScheduleTimer(TimerType::Light, 0, 60 * 30);
    services.Get<WorldLightingService>().Refresh();
    const Rgba sky = world.Scene()->Environment->SkyColor, seen = world.Camera()->background;
    // The background moves 27 / 64 of the way from the sky's own colour to the torch's. The
    // torch's channels run from 0 to 63, hence the division.
    EXPECT_NEAR(seen.r, std::lerp(sky.r, 54 / 63.f, 27 / 64.f), 0.01f);
    EXPECT_NEAR(seen.g, std::lerp(sky.g, 44 / 63.f, 27 / 64.f), 0.01f);
    EXPECT_NEAR(seen.b, std::lerp(sky.b, 18 / 63.f, 27 / 64.f), 0.01f);
}

TEST_F(LightTest, InTheOldLookWyrmlightLaysItsColourOverTheLand)
{
    constexpr int wyrmlight = 1;
    Begin(false);
    // Measured before the spell starts. The second picture shows the same minute, so only the
    // timer can make the difference.
    const auto [red, blue] = Seen(1, 12, 0, Wall);
    session->Clock.ScheduleTimer(TimerType::Light, wyrmlight, 20 * 30);
    const auto [redThen, blueThen] = Seen(1, 12, 0, Wall);
    // Seven eighths of the way to the spell's colour, whose red of 10 out of 63 is about 40 out of
    // 255. A wall of red 120 would thus end near 50.
    EXPECT_NEAR(redThen, std::lerp(red, 10 / 63.0 * 255, 56 / 64.0), 4);
    EXPECT_NEAR(blueThen, std::lerp(blue, 23 / 63.0 * 255, 56 / 64.0), 4);
}

TEST_F(LightTest, InTheOldLookWyrmlightByNightLeavesThingsToSeeAlsoWithATorch)
{
    constexpr int torch = 0, wyrmlight = 1;
    Begin(false);
    session->Clock.ScheduleTimer(TimerType::Light, torch, 60 * 30);
    session->Clock.ScheduleTimer(TimerType::Light, wyrmlight, 20 * 30);
    // Asks for contrast, not brightness: the wall must keep a fifth more blue than the grass, or
    // the spell would have flattened both into one colour.
    EXPECT_GT(Seen(1, 0, 0, Wall).second, 1.2 * Seen(1, 0, 0, Grass).second);
}

TEST_F(LightTest, TheSunsetFades)
{
    Begin(true);
    for (const auto& [day, area] : {std::pair(12, Wall), {5, Grass}}) { // a low moon, a high one
        // One minute apart, at the setting of the sun, where a sudden change of lamp would show as
        // a jump.
        const auto before = Seen(day, 18, 30, area), after = Seen(day, 18, 31, area);
        EXPECT_NEAR(before.first, after.first, 5);
        EXPECT_NEAR(before.second, after.second, 5);
    }
}

TEST_F(LightTest, TheRisingSunIsGold)
{
    Begin(true);
    const auto isGold = [](const Pixel& p) { return p.r > 240 && p.g > p.b + 40; };
    // The picture has 222705 pixels, so 500 are a small patch of it.
    EXPECT_GT(std::ranges::count_if(View(3, 6, 30).pixels, isGold), 500);
}

TEST_F(LightTest, NightsAreAsLightAsInTheOldLook)
{
    Begin(true);
    const auto [red, blue] = Seen(3, 0, 0, Grass);
    // Switched on the finished world; the refresh and redraw within Seen are enough to bring the
    // old look.
    GameOptions::Enhanced.Set(false);
    const auto [oldRed, oldBlue] = Seen(3, 0, 0, Grass);
    EXPECT_GT(red + blue, oldRed + oldBlue);
}

TEST_F(LightTest, AShadowOnItsFootLeavesATreesCrownInTheLight)
{
    Begin(true);
    // Only ten minutes lie between the two pictures, so the crown's red may drift a little but not
    // drop as it would in shadow.
    EXPECT_NEAR(Seen(7, 16, 40, Crown).first, Seen(7, 16, 50, Crown).first, 15);
}

} // namespace Quillmere
