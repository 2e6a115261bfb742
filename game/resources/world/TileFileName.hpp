#pragma once

#include <cstdint>
#include <string_view>

namespace Quillmere {

/// The tile to which a file belongs: "T050807" is zone 5, column 8, row 7. Parts that aren't numbers become 0.
struct TileFileName {
    std::uint8_t ZoneNumber = 0;
    std::uint8_t X = 0;
    std::uint8_t Y = 0;

    static TileFileName Parse(std::string_view id);
};

} // namespace Quillmere
