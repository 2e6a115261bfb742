/*
 * Checks where a fight's camera stands and what it looks at. An orbit is built from a middle
 * point, a view of pitch and zoom, and a distance; turns, drags, zooms and glides change that
 * state, and the eye and the centre are worked out from it. A fixture makes a fresh orbit for the
 * tests, with a switch for the tighter rules of a trap. The last tests cover the camera's fixed
 * pose and the timing of walks.
 */
#include "game/combat/view/ArenaOrbit.hpp"
#include "game/combat/view/ArenaPacing.hpp"
#include "game/combat/view/CombatArenaCamera.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(ArenaBounds, EndWhereOneCanFight)
{
    // 7100 lies 13 rows of 300 beyond 3200. Row 4 gives the middle of five such rows, 3200 + 1500
    // / 2 = 3950, and row 20 is held at the same 5150 as no row at all.
    EXPECT_EQ(ArenaBounds::Of(300, false, {}).Corners(),
              (std::array<Vec2, 4>{{{-1200, 3200}, {1200, 3200}, {-1200, 7100}, {1200, 7100}}}));
    EXPECT_EQ(ArenaBounds::Of(300, true, {}).Middle(), (Vec2{0, 4250}));
    EXPECT_EQ(ArenaBounds::Of(300, true, 12).Middle(), (Vec2{0, 5150})) << "a trap may lead farther";
    EXPECT_EQ(ArenaBounds::Of(300, false, 4).Middle(), (Vec2{0, 3950}));
    EXPECT_EQ(ArenaBounds::Of(300, false, 20).Middle(), (Vec2{0, 5150}));
}

class ArenaOrbits : public testing::Test {
protected:
    ArenaOrbit Orbit(float zoom, bool isTrap) const
    {
        return {{}, {0, 5000}, {.PitchDegrees = 40, .Zoom = zoom}, 4000, isTrap};
    }
};

TEST_F(ArenaOrbits, LookFromThePartysSide)
{
    ArenaOrbit orbit = Orbit(1, false);
    const Vec3 eye = orbit.EyePosition();
    EXPECT_NEAR(eye.x, 0, 0.1);
    // The height is 4000 * sin 40 = 2571.2 and the way along the ground 4000 * cos 40 = 3064.2.
    EXPECT_NEAR(eye.y, 2571.2, 0.1);
    EXPECT_NEAR(eye.z, 5000 - 3064.2, 0.1);
    orbit.TurnQuarter(2);
    EXPECT_NEAR(orbit.EyePosition().x, -3064.2, 0.1);
    EXPECT_NEAR(orbit.PanTarget({0, 100}).x, 100, 0.1) << "forwards is away from the eye";
    const ArenaOrbit same = ArenaOrbit::From({}, {0, 5000}, orbit.EyePosition());
    EXPECT_NEAR(same.View().YawDegrees, 90, 0.01);
    EXPECT_NEAR(same.View().PitchDegrees, 40, 0.01);
    EXPECT_NEAR(Length(same.EyePosition() - orbit.EyePosition()), 0, 0.1);
}

TEST_F(ArenaOrbits, LookAtTheFocusWhenTheyAreNear)
{
    const Vec2 focus{600, 6000}, behind{600, 4000};
    ArenaOrbit orbit = Orbit(1, false);
    orbit.Focus(focus);
    EXPECT_EQ(orbit.Centre(), (Vec2{0, 5000}));
    orbit.Zoom(0.6f);
    EXPECT_NEAR(orbit.Centre().x, 300, 0.1);
    orbit.Zoom(0.01f);
    EXPECT_EQ(orbit.Centre(), focus);

    ArenaOrbit trap = Orbit(1, true);
    EXPECT_EQ(trap.CentreFocusedOn(focus), (Vec2{0, 6000})) << "from the party's side one looks farther at once";
    EXPECT_EQ(trap.CentreFocusedOn(behind), (Vec2{0, 5000}));
}

TEST_F(ArenaOrbits, KeepToTheirLimits)
{
    ArenaOrbit orbit = Orbit(5, false);
    EXPECT_EQ(orbit.View().Zoom, 1);
    // A unit turns a quarter of a degree, so 4000 give 1000, and the yaw isn't wrapped at 360. The
    // pitch would fall far below zero and is held at 25.
    orbit.Drag({4000, -4000});
    EXPECT_EQ(orbit.View().YawDegrees, 1000);
    EXPECT_EQ(orbit.View().PitchDegrees, 25);
    orbit.SetPitchFloor(33);
    orbit.Drag({0, -4});
    EXPECT_EQ(orbit.View().PitchDegrees, 33);
    orbit.Drag({0, 4000});
    EXPECT_EQ(orbit.View().PitchDegrees, 55);
    orbit.Reset();
    EXPECT_EQ(orbit.View().PitchDegrees, 40);

    ArenaOrbit trap = Orbit(1, true);
    trap.TurnQuarter(1);
    EXPECT_EQ(trap.View().YawDegrees, 0);
    trap.Drag({-4000, 0});
    EXPECT_EQ(trap.View().YawDegrees, -15);

    orbit.Zoom(0.5f);
    // The eye stays 0.5 * 4000 = 2000 away, which is 0.25 * 8000. A distance of 0 must change
    // nothing, since no zoom could keep the eye in place.
    orbit.Refit(8000);
    EXPECT_EQ(orbit.View().Zoom, 0.25f) << "as near as before";
    orbit.Refit(0);
    EXPECT_EQ(orbit.View().Zoom, 0.25f);
}

TEST_F(ArenaOrbits, GlideToAFocus)
{
    ArenaOrbit orbit = Orbit(1, false);
    orbit.GlideFocus({100, 5000}, 0.6f);
    // Half the time is half the way. The next 0.4 seconds pass the end at 0.6 and stop at the
    // goal; false means that nothing is left to move.
    EXPECT_TRUE(orbit.Advance(0.3f));
    EXPECT_NEAR(orbit.FocusPoint().x, 50, 0.01);
    EXPECT_FALSE(orbit.Advance(0.4f));
    EXPECT_EQ(orbit.FocusPoint(), (Vec2{100, 5000}));
    EXPECT_FALSE(orbit.Advance(0.4f));
    orbit.GlideFocus({0, 5000}, 0);
    EXPECT_EQ(orbit.FocusPoint(), (Vec2{0, 5000}));
}

TEST(CombatArenaCamera, NeedsAHeight)
{
    const StartData start{.CombatCameraHeightAboveGround = 900,
                          .CombatCameraHeightUnderground = -612,
                          .CombatCameraPitchAboveGround = 3000};
    EXPECT_EQ(CombatArenaCamera::PoseFor(start, false), (CombatArenaCamera::Pose{900, 3000}));
    EXPECT_EQ(CombatArenaCamera::PoseFor(start, true), std::nullopt);
}

TEST(ArenaPacing, OfWalks)
{
    EXPECT_FLOAT_EQ(ArenaPacing::SecondsFor(0), 0.35f);
    EXPECT_FLOAT_EQ(ArenaPacing::SecondsFor(3), 1.95f);
    EXPECT_EQ(ArenaPacing::StepFrames({1, -1}, 200), 2);
    EXPECT_EQ(ArenaPacing::StepFrames({1, 0}, 50), 1);
}

} // namespace
