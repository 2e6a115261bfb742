/*
 * Reads palette pictures without converting them to full color. TryRead checks the signature,
 * ReadChunks gathers the size, the palette, the transparency and the packed data, Inflate unpacks
 * these into a buffer of the exact size, and Unfilter turns the rows into palette indices. Later
 * steps rely on the checks of earlier ones, so their order matters. Input that fails a check gives
 * an empty result.
 */
#include "game/resources/IndexedPng.hpp"

#include "game/resources/PngFormat.hpp"

#include <cstdlib>
#include <cstring>
#include <zlib.h>

namespace Quillmere {

using namespace PngFormat;

namespace {
constexpr std::uint64_t MostPixels = 16'777'216;
constexpr std::size_t MostExpansion = 1100; // no packed byte unpacks to more bytes

// Joins four bytes, the highest first: 00 00 01 00 is 256. The caller must make sure that they are
// there.
std::uint32_t Number(std::span<const std::byte> bytes, std::size_t at)
{
    std::uint32_t value = 0;
    for (const std::byte b : bytes.subspan(at, 4))
        value = value << 8 | std::to_integer<std::uint32_t>(b);
    return value;
}

struct Chunks {
    int width = 0; // 0 until the header is read
    int height = 0;
    std::vector<Color> palette;
    std::optional<Data> alpha;
    Data packed;
};

bool ReadHeader(Chunks& chunks, std::span<const std::byte> data)
{
    constexpr std::array<std::uint8_t, 5> palettePicture = {BitDepth, PaletteColors, 0, 0, 0};
    // Bytes 8 to 12 are depth, color type, compression, filter method and interlacing. The code
    // below can decode only this combination.
    if (data.size() != HeaderSize || std::memcmp(&data[8], palettePicture.data(), palettePicture.size()) != 0)
        return false;
    // A number too large for int turns negative here and fails the check below. That check also
    // keeps the product within 64 bits.
    chunks.width = static_cast<int>(Number(data, 0));
    chunks.height = static_cast<int>(Number(data, 4));
    return chunks.width > 0 && chunks.height > 0 &&
           static_cast<std::uint64_t>(chunks.width) * static_cast<std::uint64_t>(chunks.height) <= MostPixels;
}

bool ReadPalette(Chunks& chunks, std::span<const std::byte> data)
{
    if (data.size() > 3 * 256 || data.size() % 3 != 0)
        return false;
    const auto channel = [&](std::size_t at) { return std::to_integer<std::uint8_t>(data[at]); };
    // Starts anew, so a second palette replaces the first.
    chunks.palette.clear();
    for (std::size_t at = 0; at < data.size(); at += 3)
        chunks.palette.push_back(Color::FromRgb(channel(at), channel(at + 1), channel(at + 2)));
    return true;
}

std::optional<Chunks> ReadChunks(std::span<const std::byte> png)
{
    constexpr std::size_t frame = 12; // length, type and check sum
    Chunks chunks;
    // The subtraction can't wrap around: the caller has checked that the signature is there, and a
    // chunk is only stepped over once its full length is known to fit.
    for (std::size_t at = Signature.size(); png.size() - at >= 8;) {
        const std::size_t length = Number(png, at);
        if (png.size() - at < length + frame)
            return {};
        const std::string_view type(reinterpret_cast<const char*>(&png[at + 4]), 4);
        const auto data = png.subspan(at + 8, length);
        if (type == "IHDR" && !ReadHeader(chunks, data))
            return {};
        if (type == "PLTE" && !ReadPalette(chunks, data))
            return {};
        if (type == "tRNS")
            chunks.alpha = Data(data.begin(), data.end());
        // The packed data are one stream that may be cut into several chunks, so the pieces are
        // joined before unpacking.
        if (type == "IDAT")
            chunks.packed.insert(chunks.packed.end(), data.begin(), data.end());
        if (type == "IEND")
            break;
        at += length + frame;
    }
    return chunks;
}

/// False unless the unpacked data fill the buffer exactly.
bool Inflate(std::span<const std::byte> packed, std::span<std::byte> to)
{
    // A negative window size tells zlib to expect neither a header nor a check sum, so the caller
    // must cut off the two header bytes.
    constexpr int rawDeflate = -MAX_WBITS;
    std::byte surplus{};
    z_stream stream = {};
    if (inflateInit2(&stream, rawDeflate) != Z_OK)
        return false;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<std::byte*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(to.data());
    stream.avail_out = static_cast<uInt>(to.size());
    int result = inflate(&stream, Z_NO_FLUSH);
    const bool isFull = stream.avail_out == 0;
    // With no room for output, inflate may stop before the end mark. One spare byte lets it go on,
    // and if that byte gets filled, the data are too long.
    if (isFull && result == Z_OK) { // the end mark may still follow
        stream.next_out = reinterpret_cast<Bytef*>(&surplus);
        stream.avail_out = 1;
        result = inflate(&stream, Z_NO_FLUSH);
        if (stream.avail_out == 0)
            result = Z_DATA_ERROR;
    }
    inflateEnd(&stream);
    return isFull && result != Z_DATA_ERROR;
}

/// The neighbour that lies nearest to left + above - between. `between` is the pixel above the left one.
int Paeth(int left, int above, int between)
{
    // The distance of left + above - between from left is just above - between, and likewise for
    // the others. Left 10, above 20 and between 12 give the distances 8, 2 and 6, so the result is
    // 20. Ties go to left, then to above, as PNG demands.
    const int toLeft = std::abs(above - between);
    const int toAbove = std::abs(left - between);
    const int toBetween = std::abs(left + above - 2 * between);
    if (toLeft <= toAbove && toLeft <= toBetween)
        return left;
    return toAbove <= toBetween ? above : between;
}

/// The value that a filter predicts for a pixel from its neighbours.
int Guess(int filter, int left, int above, int between)
{
    switch (filter) {
    case 1:
        return left;
    case 2:
        return above;
    case 3:
        return (left + above) / 2;
    case 4:
        return Paeth(left, above, between);
    default:
        return 0;
    }
}

/// Undoes the filters of all rows. Each row begins with the number of its filter.
std::optional<Data> Unfilter(std::span<const std::byte> rows, std::size_t width)
{
    Data pens;
    pens.reserve(rows.size());
    // Counts back from the pixel that is about to be added. The filter numbers aren't copied to
    // pens, so the pixel above is exactly one width back.
    const auto penBack = [&](std::size_t count) { return std::to_integer<int>(pens[pens.size() - count]); };
    for (bool isFirst = true; !rows.empty(); isFirst = false, rows = rows.subspan(width + 1)) {
        const int filter = std::to_integer<int>(rows[0]);
        if (filter > 4)
            return {};
        for (std::size_t x = 0; x < width; x++) {
            const int left = x == 0 ? 0 : penBack(1);
            const int above = isFirst ? 0 : penBack(width);
            const int between = isFirst || x == 0 ? 0 : penBack(width + 1);
            const int difference = std::to_integer<int>(rows[x + 1]);
            // The cast keeps the low eight bits, as the filters count modulo 256: 250 + 50 = 300
            // becomes 44.
            pens.push_back(static_cast<std::byte>(difference + Guess(filter, left, above, between)));
        }
    }
    return pens;
}
} // namespace

std::optional<IndexedImage> IndexedPng::TryRead(std::span<const std::byte> png)
{
    constexpr std::size_t zlibHeader = 2;

    if (png.size() < Signature.size() || std::memcmp(png.data(), Signature.data(), Signature.size()) != 0)
        return {};
    auto chunks = ReadChunks(png);
    if (!chunks || chunks->width == 0 || chunks->palette.empty() || chunks->packed.size() <= zlibHeader)
        return {};

    const auto width = static_cast<std::size_t>(chunks->width);
    // Each row has one more byte for its filter, so 4 by 3 pixels take 15 bytes.
    const std::size_t size = (width + 1) * static_cast<std::size_t>(chunks->height);
    // Refuses a size that the packed data can't reach, before memory is set aside for it.
    if (size > MostExpansion * chunks->packed.size())
        return {};
    Data rows(size);
    if (!Inflate(std::span(chunks->packed).subspan(zlibHeader), rows))
        return {};
    auto pens = Unfilter(rows, width);
    // An index beyond the palette makes the whole picture fail, so each pixel of a result has a
    // color.
    const auto hasColor = [&](std::byte pen) { return std::to_integer<std::size_t>(pen) < chunks->palette.size(); };
    if (!pens || !std::all_of(pens->begin(), pens->end(), hasColor))
        return {};
    return IndexedImage{chunks->width, chunks->height, std::move(*pens), std::move(chunks->palette),
                        std::move(chunks->alpha)};
}

} // namespace Quillmere
