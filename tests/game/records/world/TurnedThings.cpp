/*
 * Checks that converted rotations turn things the right way round and in the right order, and that
 * they agree with the integer math for the ground. If the two disagreed, a thing would be drawn in
 * one place while its regions were found in another.
 */
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/ProximityMath.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

constexpr Vec3 East{1, 0, 0}, Up{0, 1, 0}, North{0, 0, 1};

static bool IsNear(Vec3 a, Vec3 b)
{
    return Length(a - b) < 1e-3f;
}

TEST(TurnedThings, TurnAboutTheirDepthThenTheirWidthThenUpright)
{
    constexpr std::uint16_t quarter = 0x4000;
    // The pairs pin the order. With X and Y turned, east first goes down about the depth, and the
    // turn about the width then brings it to north; in the other order it would end up pointing
    // down.
    const struct {
        Rotation3D turned;
        Vec3 eastEnd, top; // where they point afterwards
    } cases[] = {
        {{quarter, 0, 0}, East, -North},      {{0, quarter, 0}, -Up, East},         {{0, 0, quarter}, North, Up},
        {{quarter, quarter, 0}, North, East}, {{quarter, 0, quarter}, North, East}, {{0, quarter, quarter}, -Up, North},
    };
    for (const auto& [turned, eastEnd, top] : cases) {
        const Quaternion rotation = OrvCoordinateConverter::ConvertRotation(turned);
        EXPECT_TRUE(IsNear(rotation * East, eastEnd) && IsNear(rotation * Up, top))
            << turned.X << " " << turned.Y << " " << turned.Z;
    }
}

TEST(TurnedThings, TakeTheirGroundAlong)
{
    for (const std::uint16_t heading : {0x1000, 0x5800, 0xE123}) {
        const auto [x, y] = ProximityMath::Rotate(30000, 10000, heading);
        const Vec3 drawn = OrvCoordinateConverter::ConvertRotation(0, 0, heading) * Vec3{300, 0, 100};
        EXPECT_LT(Length(drawn - OrvCoordinateConverter::ConvertPosition(x, y, 0)), 0.05f) << heading;
    }
}

} // namespace Quillmere
