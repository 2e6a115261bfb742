#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/Positions.hpp"

/// Converts places and headings of the old world to the 3D scene, whose units are a hundred times as large. There y
/// points up, and x to the right of z. Old headings grow to the left: 0 looks along z, 0xC000 along x.
namespace Quillmere::OrvCoordinateConverter {

inline constexpr float WorldScale = 100;

Vec3 ConvertPosition(int x, int y, int z);
Vec3 ConvertPosition(const Position3D& position);

/// 65536 is a full turn.
Quaternion ConvertRotation(std::uint16_t x, std::uint16_t y, std::uint16_t z);
Quaternion ConvertRotation(const Rotation3D& rotation);
float OrvAngleToDegrees(std::uint16_t angle);

struct GroundPoint {
    int X = 0;
    int Y = 0;

    bool operator==(const GroundPoint&) const = default;
};
GroundPoint ToOrvXY(Vec3 scenePosition);

} // namespace Quillmere::OrvCoordinateConverter
