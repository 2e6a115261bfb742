#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/Color.hpp"

#include <optional>

namespace Quillmere {

/// The sheet of a mod's creature: a picture that brings its own palette.
struct IndexedImage {
    int Width = 0;
    int Height = 0;
    Data Indices; // a pen for each pixel, row by row from the top
    std::vector<Color> Palette;
    std::optional<Data> Alpha; // the opacity of the first pens; the others are opaque

    bool operator==(const IndexedImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(IndexedImage, (), (Width, Height, Indices, Palette, Alpha))

} // namespace Quillmere
