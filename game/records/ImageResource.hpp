#pragma once

#include "engine/base/Numbers.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>

namespace Quillmere {

/// A picture of the old game: a palette index for each pixel. Its pixels weren't square, so drawing stretches them.
struct ImageResource {
    int Width = 0; // as drawn on a screen of 1600 x 1200
    int Height = 0;
    // How much of the screen the picture covers, from 0 to 1. In sets named BOOK..., how much of a book of 1280 x 960.
    double ScaleX = 1;
    double ScaleY = 1;
    double PixelWidth = 1; // size of an old pixel, as drawn
    double PixelHeight = 1;
    std::string Id;
    std::string Filename;
    Data BitMapData; // row by row from the top, unless the flags of a BmImage say otherwise

    /// The size in old pixels.
    int Columns() const { return RoundEven(Width / PixelWidth); }
    int Rows() const { return RoundEven(Height / PixelHeight); }

    bool operator==(const ImageResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImageResource, (),
                      (Width, Height, ScaleX, ScaleY, PixelWidth, PixelHeight, Id, Filename, BitMapData))

} // namespace Quillmere
