#pragma once

#include "engine/base/Numbers.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>

namespace Quillmere {

/// An old picture: a pen for each of its pixels. They are stretched to canonical proportions when they are drawn.
struct ImageResource {
    int Width = 0; // as it is drawn
    int Height = 0;
    // The share of the screen (1600 by 1200) that the picture covers; of the book (1280 by 960) when the set's name
    // begins with BOOK.
    double ScaleX = 1;
    double ScaleY = 1;
    double PixelWidth = 1; // canonical size of an old pixel
    double PixelHeight = 1;
    std::string Id;
    std::string Filename;
    Data BitMapData; // row by row from the top, unless the flags of a BmImage say otherwise

    /// How many old pixels it has.
    int Columns() const { return RoundEven(Width / PixelWidth); }
    int Rows() const { return RoundEven(Height / PixelHeight); }

    bool operator==(const ImageResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImageResource, (),
                      (Width, Height, ScaleX, ScaleY, PixelWidth, PixelHeight, Id, Filename, BitMapData))

} // namespace Quillmere
