/*
 * Copies a picture's pens into row order, whichever order the image stores them in.
 */
#include "game/resources/creatures/OriginalPixels.hpp"

namespace Quillmere {

OriginalPixels OriginalPixels::Of(const BmImage& image)
{
    OriginalPixels pixels{.Width = image.Columns(), .Height = image.Rows(), .Pens = image.BitMapData};
    if (!image.Has(ImageFlags::ReversedRowColumn))
        return pixels;
    // These pens are stored column by column. In a picture 3 wide and 2 high, the second one
    // belongs at x 0, y 1, so it goes to index 3.
    auto pen = image.BitMapData.begin();
    for (int x = 0; x < pixels.Width; x++) {
        for (int y = 0; y < pixels.Height; y++)
            pixels.Pens[y * pixels.Width + x] = *pen++;
    }
    return pixels;
}

} // namespace Quillmere
