#include "game/assets/PenImage.hpp"

#include "engine/base/Errors.hpp"
#include "engine/graphics/RoomForPixels.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"

#include <algorithm>

namespace Quillmere {

PenImage::PenImage(const ImageResource& record, bool isOfSet, bool isByColumns)
    : _record(record), _isOfSet(isOfSet), _isByColumns(isByColumns)
{
    const std::int64_t needed = std::int64_t{record.Width} * record.Height;
    if (record.BitMapData.empty())
        throw Errors::ArgumentNull("BitMapData");
    if (record.Width < 0 || record.Height < 0 || std::ssize(record.BitMapData) < needed)
        throw Errors::InvalidData(fmt::format("\"{}\" has {} pixels; {} by {} are {}.", record.Id,
                                              record.BitMapData.size(), record.Width, record.Height, needed));
}

PenImage::PenImage(const BackgroundImage& image) : PenImage(image, false, false) {}

PenImage::PenImage(const BmImage& image) : PenImage(image, true, image.Has(ImageFlags::ReversedRowColumn)) {}

int PenImage::HighestPen() const
{
    return std::to_integer<int>(*std::ranges::max_element(_record.BitMapData));
}

Image PenImage::PaintSmall(const std::array<Pixel, 256>& colors) const
{
    return Paint(colors, _record.PixelWidth, _record.PixelHeight);
}

Image PenImage::Paint(const std::array<Pixel, 256>& colors, int across, int down) const
{
    Image painted{_record.Width / across, _record.Height / down, {}};
    const auto width = static_cast<std::size_t>(painted.width), height = static_cast<std::size_t>(painted.height);
    const auto alongRow = static_cast<std::size_t>(across * (_isByColumns ? _record.Height : 1)),
               alongColumn = static_cast<std::size_t>(down * (_isByColumns ? 1 : _record.Width));
    painted.pixels = RoomForPixels(width * height);
    painted.pixels.resize(width * height);
    Pixel* to = painted.pixels.data();
    for (std::size_t row = height; row-- > 0;) {
        const std::byte* from = _record.BitMapData.data() + row * alongColumn;
        for (std::size_t x = 0; x < width; x++)
            *to++ = colors[std::to_integer<std::size_t>(from[x * alongRow])];
    }
    return painted;
}

} // namespace Quillmere
