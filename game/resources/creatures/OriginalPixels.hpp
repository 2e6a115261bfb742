#pragma once

#include "game/records/ImageSet.hpp"

namespace Quillmere {

/// A picture in old pixels: a palette index for each, row by row from the top.
struct OriginalPixels {
    int Width = 0;
    int Height = 0;
    Data Pens;

    static OriginalPixels Of(const BmImage&);
};

} // namespace Quillmere
