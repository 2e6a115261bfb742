/*
 * Checks how the map's camera follows the party: Follow takes the wanted pose, the party's
 * rotation and the seconds passed, and Now tells the pose reached. Drag and Turn shift the camera
 * by hand, until a Follow with a new place, rotation or height brings it back over the party. Yaw
 * is a 16-bit angle, a quarter turn being 0x4000.
 */
#include "game/ui/travel/map/MapCamera.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
constexpr Vec2 Sight{1.2f, 0.5f}; // half of the land, from a height of 1
constexpr double Long = 9;        // seconds: a glide has ended

MapCamera::Pose Over(float x, float z, float height, std::uint16_t yaw = 0)
{
    return {.Place = {x, height, z}, .Yaw = yaw};
}

void ExpectPlace(const MapCamera& camera, Vec3 place)
{
    const Vec3 is = camera.Now().Place;
    EXPECT_NEAR(is.x, place.x, 0.01);
    EXPECT_NEAR(is.y, place.y, 0.01);
    EXPECT_NEAR(is.z, place.z, 0.01);
}
} // namespace

TEST(MapCamera, GlidesToANewHeight)
{
    MapCamera camera(Sight);
    camera.Follow(Over(10, 20, 400), 0, 1.0 / 60);
    ExpectPlace(camera, {10, 400, 20}); // at once when it opens
    camera.Follow(Over(10, 20, 1000), 0, 0.1);
    // The gap of 600 shrinks by e to the power of -12 a second: after 0.1 seconds about 181 are
    // left, which gives a height of 819.
    ExpectPlace(camera, {10, static_cast<float>(1000 - 600 * std::exp(-1.2)), 20});
    camera.Follow(Over(10, 20, 1000), 0, Long);
    EXPECT_EQ(camera.Now().Place.y, 1000);
}

TEST(MapCamera, TheLandFollowsTheHand)
{
    const struct {
        const char* up;
        std::uint16_t yaw;
        Vec2 way;
        // A drag is measured in heights: 0.1 at a height of 1000 moves the camera by 100, against
        // the hand. The last row would come to 9000 and is held at 1020 and 425.
        Vec3 place;
    } drags[] = {
        {"north", 0, {0.1f, 0}, {-100, 1000, 0}},
        {"north", 0, {0, 0.1f}, {0, 1000, 100}},
        {"west", 0x4000, {0.1f, 0}, {0, 1000, -100}},
        {"west", 0x4000, {0, 0.1f}, {-100, 1000, 0}},
        {"at most 85% of the way to the edge", 0, {-9, 9}, {0.85f * 1200, 1000, 0.85f * 500}},
    };
    for (const auto& [up, yaw, way, place] : drags) {
        SCOPED_TRACE(up);
        MapCamera camera(Sight);
        camera.Follow(Over(0, 0, 1000, yaw), 0, 0);
        camera.Drag(way);
        camera.Follow(Over(0, 0, 1000, yaw), 0, 0);
        ExpectPlace(camera, place);
    }
}

TEST(MapCamera, AStepBringsThePartyBack)
{
    MapCamera camera(Sight);
    camera.Follow(Over(0, 0, 1000), 0, 0);
    const auto moveAway = [&] {
        camera.Drag({0.2f, 0.2f});
        camera.Turn(90);
        // Yaw counts against Turn: 0x10000 - 0x4000. This also shows that it was back at 0 before.
        EXPECT_EQ(camera.Now().Yaw, 0xC000);
    };
    moveAway();
    camera.Follow(Over(4, 0, 1000), 0, 0);
    ExpectPlace(camera, {4, 1000, 0});
    EXPECT_EQ(camera.Now().Yaw, 0);
    moveAway();
    camera.Follow(Over(4, 0, 1000), 0x800, 0); // the party turns, north stays up
    ExpectPlace(camera, {4, 1000, 0});
    moveAway();
    camera.Follow(Over(4, 0, 500), 0x800, Long); // a zoom brings the party back, too, but keeps the turn
    ExpectPlace(camera, {4, 500, 0});
    EXPECT_EQ(camera.Now().Yaw, 0xC000);
}

} // namespace Quillmere
