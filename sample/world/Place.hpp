#pragma once

#include "game/records/Location.hpp"

#include <cstdint>
#include <string_view>
#include <utility>

namespace Quillmere::Sample {

/// A cell of the world. The sources write it as "1/10,16:14,14": zone 1, the tile in column 10 and row 16, and in that
/// tile the cell 14 to the right and 14 up.
struct Place {
    int zone = 0;
    int tileX = 0, tileY = 0;
    int cellX = 0, cellY = 0;

    static constexpr int TileSize = 64000; // world units
    static constexpr int CellSize = 1600;

    /// A text without a cell means the tile's first one. `where` names the line in errors.
    static Place Parse(std::string_view text, std::string_view where);

    /// The middle of the cell in world units.
    int X() const { return tileX * TileSize + cellX * CellSize + CellSize / 2; }
    int Y() const { return tileY * TileSize + cellY * CellSize + CellSize / 2; }

    Location WithHeading(int rotation) const { return {zone, tileX, tileY, cellX, cellY, rotation}; }
};

/// The heading to a side such as "west": 65536 is a full turn, north is 0 and west a quarter.
int HeadingTo(std::string_view side, std::string_view where);

/// Reads two numbers with a text between them: "20,18", "8..16".
std::pair<int, int> ParsePair(std::string_view text, std::string_view between, std::string_view where);

} // namespace Quillmere::Sample
