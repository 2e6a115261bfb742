#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/Color.hpp"

#include <optional>

namespace Quillmere {

/// A picture with a palette of its own, such as the sprite sheet of a mod's creature.
struct IndexedImage {
    int Width = 0;
    int Height = 0;
    Data Indices; // the colour of each pixel as an index of Palette, row by row from the top
    std::vector<Color> Palette;
    std::optional<Data> Alpha; // the opacity of the palette's first colours; the others are opaque

    bool operator==(const IndexedImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(IndexedImage, (), (Width, Height, Indices, Palette, Alpha))

} // namespace Quillmere
