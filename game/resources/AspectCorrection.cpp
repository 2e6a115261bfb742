#include "game/resources/AspectCorrection.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"

#include <cstring>

namespace Quillmere {

namespace {
void Resize(ImageResource& image, int width, int height, bool columnMajor)
{
    image.BitMapData =
        AspectCorrection::ResampleNearest(image.BitMapData, image.Width, image.Height, width, height, columnMajor);
    image.Width = width;
    image.Height = height;
}
} // namespace

int AspectCorrection::ScaleEgaY(int y)
{
    return RoundEven(y * EgaScaleY);
}

bool AspectCorrection::IsOfBook(std::string_view id)
{
    return SameIgnoringCase(id.substr(0, 4), "BOOK");
}

DesignFrame AspectCorrection::CanonicalFrame()
{
    return {.Width = CanonicalWidth, .Height = CanonicalHeight};
}

Data AspectCorrection::ResampleNearest(std::span<const std::byte> source, int sourceWidth, int sourceHeight,
                                       int destWidth, int destHeight, bool columnMajor)
{
    if (columnMajor) { // the same with columns and rows exchanged
        std::swap(sourceWidth, sourceHeight);
        std::swap(destWidth, destHeight);
    }
    if (destWidth <= 0 || destHeight <= 0)
        return {};
    const std::int64_t needed = std::int64_t{sourceWidth} * sourceHeight;
    if (sourceWidth <= 0 || sourceHeight <= 0 || std::ssize(source) < needed)
        throw Errors::Argument("source", fmt::format("A picture of {} by {} pixels has data for {}.", sourceWidth,
                                                     sourceHeight, source.size()));

    const auto rowBytes = static_cast<std::size_t>(destWidth);
    std::vector<std::size_t> columns(rowBytes);
    for (std::size_t x = 0; x < rowBytes; x++)
        columns[x] = x * static_cast<std::size_t>(sourceWidth) / rowBytes;

    Data dest(rowBytes * static_cast<std::size_t>(destHeight));
    std::byte* row = dest.data();
    std::int64_t drawn = -1; // the source row that the row above shows
    for (std::int64_t y = 0; y < destHeight; y++, row += rowBytes) {
        const std::int64_t from = y * sourceHeight / destHeight;
        if (std::exchange(drawn, from) == from) {
            std::memcpy(row, row - rowBytes, rowBytes);
            continue;
        }
        const std::byte* pixels = source.data() + from * sourceWidth;
        for (std::size_t x = 0; x < rowBytes; x++)
            row[x] = pixels[columns[x]];
    }
    return dest;
}

void AspectCorrection::CorrectVga(ImageResource& image, bool columnMajor)
{
    Resize(image, ScaleVgaX(image.Width), ScaleVgaY(image.Height), columnMajor);
    image.ScaleX = static_cast<double>(image.Width) / CanonicalWidth;
    image.ScaleY = static_cast<double>(image.Height) / CanonicalHeight;
    image.PixelWidth = VgaScaleX;
    image.PixelHeight = VgaScaleY;
}

void AspectCorrection::CorrectEga(ImageResource& image, bool columnMajor)
{
    Resize(image, ScaleEgaX(image.Width), ScaleEgaY(image.Height), columnMajor);
    image.ScaleX = static_cast<double>(image.Width) / BookWidth;
    image.ScaleY = static_cast<double>(image.Height) / BookHeight;
    image.PixelWidth = EgaScaleX; // some rows stand twice, others three times
}

} // namespace Quillmere
