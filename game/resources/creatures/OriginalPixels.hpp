#pragma once

#include "game/records/ImageSet.hpp"

namespace Quillmere {

/// A picture as it was drawn for the old screen: a pen for each old pixel, row by row from the top.
struct OriginalPixels {
    int Width = 0;
    int Height = 0;
    Data Pens;

    static OriginalPixels Of(const BmImage&);
};

} // namespace Quillmere
