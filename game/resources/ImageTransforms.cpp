/*
 * Copies the rows of a picture in reverse order into a new buffer, with one byte per pixel.
 */
#include "game/resources/ImageTransforms.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

Data ImageTransforms::FlipVerticalRows(std::span<const std::byte> rowMajor, int width, int height)
{
    if (width < 1 || height < 1)
        throw Errors::ArgumentOutOfRange(width < 1 ? "width" : "height");
    const std::int64_t size = std::int64_t{width} * height;
    if (std::ssize(rowMajor) < size)
        throw Errors::Argument("rowMajor",
                               fmt::format("Bitmap data ({}) smaller than width*height ({}).", rowMajor.size(), size));
    Data flipped(rowMajor.size());
    // The distance to the end gives the mirrored place: with 4 by 3 pixels, the row at 0 goes to
    // 12 - 4 = 8.
    for (auto row = rowMajor.begin(), to = rowMajor.begin() + size; row != to; row += width)
        std::copy_n(row, width, flipped.begin() + (to - row) - width);
    return flipped;
}

} // namespace Quillmere
