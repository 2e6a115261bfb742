/*
 * Moves positions and turns from the old axes to the scene by swapping y with z, dividing
 * positions by WorldScale and reversing the sense of angles. The overloads for records unpack
 * their fields and pass them on. ToOrvXY goes back, for the ground only, and drops the height.
 */
#include "game/records/world/OrvCoordinateConverter.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

Vec3 OrvCoordinateConverter::ConvertPosition(int x, int y, int z)
{
    return {static_cast<float>(x) / WorldScale, static_cast<float>(z) / WorldScale, static_cast<float>(y) / WorldScale};
}

Vec3 OrvCoordinateConverter::ConvertPosition(const Position3D& position)
{
    const auto whole = [](std::uint32_t value) { return static_cast<int>(value); }; // what is sunk lies below height 0
    return ConvertPosition(whole(position.X), whole(position.Y), whole(position.Z));
}

float OrvCoordinateConverter::OrvAngleToDegrees(std::uint16_t angle)
{
    // 0xC000 leaves 16384 of 65536, thus 90 degrees. Zero is handled apart so that it gives 0 and
    // not 360.
    return angle == 0 ? 0.f : static_cast<float>(65536 - angle) * (1.f / 65536) * 360;
}

Quaternion OrvCoordinateConverter::ConvertRotation(std::uint16_t x, std::uint16_t y, std::uint16_t z)
{
    return Quaternion::FromDegrees({OrvAngleToDegrees(x), OrvAngleToDegrees(z), OrvAngleToDegrees(y)});
}

Quaternion OrvCoordinateConverter::ConvertRotation(const Rotation3D& rotation)
{
    return ConvertRotation(rotation.X, rotation.Y, rotation.Z);
}

auto OrvCoordinateConverter::ToOrvXY(Vec3 scenePosition) -> GroundPoint
{
    return {RoundEven(scenePosition.x * WorldScale), RoundEven(scenePosition.z * WorldScale)};
}

} // namespace Quillmere
