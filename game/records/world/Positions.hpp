#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>

/// Places and turns of the old world: x and y span the ground, z is the height.
namespace Quillmere {

struct Position3D {
    std::uint32_t X = 0;
    std::uint32_t Y = 0;
    std::uint32_t Z = 0;

    bool operator==(const Position3D&) const = default;
};
BOOST_DESCRIBE_STRUCT(Position3D, (), (X, Y, Z))

struct Position3DInt {
    std::int32_t X = 0;
    std::int32_t Y = 0;
    std::int32_t Z = 0;

    bool operator==(const Position3DInt&) const = default;
};
BOOST_DESCRIBE_STRUCT(Position3DInt, (), (X, Y, Z))

/// 65536 is a full turn. Z is the heading.
struct Rotation3D {
    std::uint16_t X = 0;
    std::uint16_t Y = 0;
    std::uint16_t Z = 0;

    bool operator==(const Rotation3D&) const = default;
};
BOOST_DESCRIBE_STRUCT(Rotation3D, (), (X, Y, Z))

} // namespace Quillmere
