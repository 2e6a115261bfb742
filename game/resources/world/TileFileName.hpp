#pragma once

#include <cstdint>
#include <string_view>

namespace Quillmere {

/// The tile that a file belongs to, by its name: "T050807" is zone 5, column 8, row 7. What is no number is 0.
struct TileFileName {
    std::uint8_t ZoneNumber = 0;
    std::uint8_t X = 0;
    std::uint8_t Y = 0;

    static TileFileName Parse(std::string_view id);
};

} // namespace Quillmere
