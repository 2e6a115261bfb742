/*
 * Gives backgrounds and pictures of sets one way to be read, whether their bytes run by rows or by
 * columns. The private constructor checks the amount of data once, and HighestPen and Paint rely
 * on that.
 */
#include "game/assets/PenImage.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"

#include <algorithm>

namespace Quillmere {

PenImage::PenImage(const ImageResource& record, bool isOfSet, bool isByColumns)
    : _record(record), _isOfSet(isOfSet), _isByColumns(isByColumns)
{
    const int columns = record.Columns(), rows = record.Rows();
    // In 64 bits, since the product of two large ints could overflow and pass the check below.
    const std::int64_t needed = std::int64_t{columns} * rows;
    if (record.BitMapData.empty())
        throw Errors::ArgumentNull("BitMapData");
    if (columns < 0 || rows < 0 || std::ssize(record.BitMapData) < needed)
        throw Errors::InvalidData(fmt::format("\"{}\" has {} pixels; {} by {} are {}.", record.Id,
                                              record.BitMapData.size(), columns, rows, needed));
}

PenImage::PenImage(const BackgroundImage& image) : PenImage(image, false, false) {}

PenImage::PenImage(const BmImage& image) : PenImage(image, true, image.Has(ImageFlags::ReversedRowColumn)) {}

int PenImage::HighestPen() const
{
    // There is a largest element to read because the constructor refuses empty data.
    return std::to_integer<int>(*std::ranges::max_element(_record.BitMapData));
}

Image PenImage::Paint(const std::array<Pixel, 256>& colors) const
{
    Image painted{_record.Columns(), _record.Rows(), {}};
    const auto width = static_cast<std::size_t>(painted.width), height = static_cast<std::size_t>(painted.height);
    // Steps between neighbours in a row and in a column. In a picture 3 wide and 2 high, x = 1 in
    // row 1 is byte 4 by rows, but byte 3 by columns.
    const std::size_t alongRow = _isByColumns ? height : 1, alongColumn = _isByColumns ? 1 : width;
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
