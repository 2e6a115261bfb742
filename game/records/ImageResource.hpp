#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>

namespace Quillmere {

/// An old picture: a pen for each pixel, already in canonical proportions.
struct ImageResource {
    int Width = 0;
    int Height = 0;
    // The share of the screen (1600 by 1200) that the picture covers; of the book (1280 by 960) when the set's name
    // begins with BOOK.
    double ScaleX = 1;
    double ScaleY = 1;
    int PixelWidth = 1; // how many pixels show an old one
    int PixelHeight = 1;
    std::string Id;
    std::string Filename;
    Data BitMapData; // row by row from the top, unless the flags of a BmImage say otherwise

    bool operator==(const ImageResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImageResource, (), (Width, Height, ScaleX, ScaleY, Id, Filename, BitMapData))

} // namespace Quillmere
