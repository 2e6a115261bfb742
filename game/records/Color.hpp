#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

namespace Quillmere {

/// A colour of the old palettes, in bytes.
struct Color {
    std::uint8_t R = 0;
    std::uint8_t G = 0;
    std::uint8_t B = 0;
    std::uint8_t A = 0; // 255 is opaque

    static constexpr Color FromRgb(std::uint8_t r, std::uint8_t g, std::uint8_t b) { return {r, g, b, 255}; }
    /// "#FF0010", with a fourth pair of digits when it isn't opaque.
    std::string ToText() const;

    bool operator==(const Color&) const = default;
};
BOOST_DESCRIBE_STRUCT(Color, (), (R, G, B, A))

} // namespace Quillmere
