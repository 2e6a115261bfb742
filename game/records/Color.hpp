#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

namespace Quillmere {

struct Color {
    std::uint8_t R = 0;
    std::uint8_t G = 0;
    std::uint8_t B = 0;
    std::uint8_t A = 0; // 255 is opaque

    static constexpr Color FromRgb(std::uint8_t r, std::uint8_t g, std::uint8_t b) { return {r, g, b, 255}; }
    /// "#FF0010". A colour that isn't opaque has a fourth pair of digits.
    std::string ToText() const;

    bool operator==(const Color&) const = default;
};
BOOST_DESCRIBE_STRUCT(Color, (), (R, G, B, A))

} // namespace Quillmere
