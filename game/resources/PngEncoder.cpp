/*
 * Builds a PNG file in memory, from palette indices or from RGBA bytes. Both ways check the size
 * of the pixels first, then write the signature and header, and finish with the packed rows and
 * the closing chunk. Only the indexed form puts chunks for palette and opacity in between. The
 * size check matters later, since the rows are cut without another test.
 */
#include "game/resources/PngEncoder.hpp"

#include "engine/base/Errors.hpp"
#include "game/resources/PngFormat.hpp"

#include <zlib.h>

namespace Quillmere {

using namespace PngFormat;

namespace {
void Append(Data& to, std::span<const std::byte> bytes)
{
    to.insert(to.end(), bytes.begin(), bytes.end());
}

void AppendNumber(Data& to, std::uint32_t value)
{
    // PNG stores numbers with the highest byte first: 0x01020304 is written as 01 02 03 04.
    for (int shift = 24; shift >= 0; shift -= 8)
        to.push_back(static_cast<std::byte>(value >> shift));
}

void AppendChunk(Data& to, std::string_view type, std::span<const std::byte> data)
{
    AppendNumber(to, static_cast<std::uint32_t>(data.size()));
    // The checksum covers type and data but not the length, so its start is taken after the length
    // is written.
    const std::size_t start = to.size();
    Append(to, std::as_bytes(std::span(type)));
    Append(to, data);
    // The pointer is taken only after the appends, which may move the buffer.
    const auto* checked = reinterpret_cast<const Bytef*>(&to[start]);
    AppendNumber(to, static_cast<std::uint32_t>(crc32_z(0, checked, to.size() - start)));
}

Data Compressed(std::span<const std::byte> data)
{
    // This bound is the worst case, so the buffer can't be too small. `compress` then sets `size`
    // to the bytes really used.
    uLongf size = compressBound(static_cast<uLong>(data.size()));
    Data packed(size);
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()),
                 static_cast<uLong>(data.size())) != Z_OK)
        throw Errors::InvalidOperation("The picture can't be packed.");
    packed.resize(size);
    return packed;
}

Data Begin(int width, int height, ColorType colorType)
{
    Data header;
    AppendNumber(header, static_cast<std::uint32_t>(width));
    AppendNumber(header, static_cast<std::uint32_t>(height));
    header.push_back(std::byte{BitDepth});
    header.push_back(std::byte{colorType});
    header.resize(HeaderSize); // zeros stand for the usual compression, filters and order

    Data png;
    Append(png, std::as_bytes(std::span(Signature)));
    AppendChunk(png, "IHDR", header);
    return png;
}

void End(Data& png, std::span<const std::byte> pixels, std::size_t rowBytes)
{
    Data rows; // each row begins with its filter: 0, none
    // The pixels must be whole rows. A picture of 3 x 2 in RGBA has rows of 12 bytes, and its 24
    // bytes grow to 26 with the filters.
    for (; !pixels.empty(); pixels = pixels.subspan(rowBytes)) {
        rows.push_back({});
        Append(rows, pixels.first(rowBytes));
    }
    AppendChunk(png, "IDAT", Compressed(rows));
    AppendChunk(png, "IEND", {});
}

bool HasSize(std::span<const std::byte> pixels, int width, int height, int pixelBytes)
{
    // Negative sides are refused first, as two of them would give a positive product. The product
    // is formed in 64 bits, so large sides don't overflow an int.
    return width >= 0 && height >= 0 && std::ssize(pixels) == std::int64_t{width} * height * pixelBytes;
}
} // namespace

Data PngEncoder::Indexed(const IndexedImage& image)
{
    if (!HasSize(image.Indices, image.Width, image.Height, 1) || image.Palette.empty() || image.Palette.size() > 256)
        throw Errors::Argument("image", "indices must be width x height and the palette 1..256 entries");

    Data palette;
    for (const Color& color : image.Palette) {
        for (const std::uint8_t channel : {color.R, color.G, color.B})
            palette.push_back(std::byte{channel});
    }
    Data png = Begin(image.Width, image.Height, PaletteColors);
    AppendChunk(png, "PLTE", palette);
    // PNG wants the opacities after the palette and before the pixels.
    if (image.Alpha)
        AppendChunk(png, "tRNS", *image.Alpha);
    End(png, image.Indices, static_cast<std::size_t>(image.Width));
    return png;
}

Data PngEncoder::Rgba(int width, int height, std::span<const std::byte> rgba)
{
    if (!HasSize(rgba, width, height, 4))
        throw Errors::Argument("rgba", "rgba must be width x height x 4");
    Data png = Begin(width, height, RgbaColors);
    End(png, rgba, 4 * static_cast<std::size_t>(width));
    return png;
}

} // namespace Quillmere
