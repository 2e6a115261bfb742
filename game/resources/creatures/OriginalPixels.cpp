#include "game/resources/creatures/OriginalPixels.hpp"

#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

OriginalPixels OriginalPixels::Of(const BmImage& image)
{
    constexpr int across = AspectCorrection::VgaScaleX, down = AspectCorrection::VgaScaleY;
    OriginalPixels pixels{.Width = image.Width / across, .Height = image.Height / down};
    pixels.Pens.reserve(static_cast<std::size_t>(pixels.Width) * static_cast<std::size_t>(pixels.Height));
    const bool isByColumns = image.Has(ImageFlags::ReversedRowColumn);
    for (int y = 0; y < pixels.Height; y++) {
        for (int x = 0; x < pixels.Width; x++) {
            const int at = isByColumns ? across * x * image.Height + down * y : down * y * image.Width + across * x;
            pixels.Pens.push_back(image.BitMapData[static_cast<std::size_t>(at)]);
        }
    }
    return pixels;
}

} // namespace Quillmere
