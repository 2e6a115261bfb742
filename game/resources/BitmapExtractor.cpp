/*
 * Decodes a set of pictures from either of two layouts, told apart by the first 16-bit word. Both
 * layouts give the measures of all pictures first and then one block that the pictures share, so
 * the block is unpacked as a whole and cut up in the order of the headers. A picture that can't be
 * read stays in the set with a size of 0 x 0, and the others keep their index. The aspect
 * correction comes last, when all pixels are in place.
 */
#include "game/resources/BitmapExtractor.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Records.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/Compression.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/UnfoldedSize.hpp"

namespace Quillmere {

namespace {
constexpr int PlainSignature = 0x1066;
constexpr int TaggedSignature = 0x4D42; // the first two letters of the tag BMP

// Widens before it multiplies: 65535 * 65535 doesn't fit into 32 bits with a sign.
std::int64_t PixelCount(const BmImage& image)
{
    return std::int64_t{image.Width} * image.Height;
}

// The caller passes the size of the set before it appends, so the ids count from 0.
// GetNameAndIndex takes such an id apart again.
BmImage NewImage(const ImageSet& set, std::size_t index)
{
    BmImage image;
    image.Id = fmt::format("{}[{}]", set.Id, index);
    return image;
}

/// Reads the packing method, the unpacked size, and the packed data up to the end of the file.
Data ReadPackedRest(BinaryReader& reader, std::string_view id)
{
    const auto type = static_cast<CompressionType>(reader.U8());
    // The size only goes to the trace. How much comes out depends on the packed data alone.
    const std::uint32_t size = reader.U32();
    Trace("File: {}, Compression: {}, DecompressedDataSize: {} bytes", id, ToText(type), size);
    return DecompressRest(type, reader);
}

/// `sizeWord` has room for the lower half of the packed size only.
Data ReadPlainBlock(BinaryReader& reader, int method, std::size_t sizeWord, std::string_view id)
{
    const auto packed = [&](CompressionType type) {
        // Takes all that is left, even beyond the packed size, because the last run-length item
        // may begin before that size and end after it.
        const Data input = reader.Bytes(static_cast<std::uint64_t>(reader.Left()));
        // Finds the upper half of the size from the bytes that are there. With 70010 bytes left
        // and a size word of 4464, 65546 lie beyond; cut to a multiple of 65536 and added to 4464,
        // they give 70000, and the last 10 bytes don't count. A size word of 0 takes the whole
        // input.
        const std::size_t beyond = input.size() - std::min(sizeWord, input.size());
        const std::size_t upperHalf = beyond & ~std::size_t{0xFFFF};
        return Decompress(type, input, sizeWord == 0 ? input.size() : upperHalf + sizeWord);
    };
    switch (method) {
    // This method has a header of its own, whose first byte names the packing, so the size word
    // isn't needed.
    case 0:
        Trace("Main compression is Lzw");
        return ReadPackedRest(reader, id);
    case 1:
        Trace("Main compression is LZSS");
        return packed(CompressionType::Lzss);
    case 2:
        Trace("Main compression is Rle");
        return packed(CompressionType::Rle);
    default:
        Trace("Main compression is None");
        return reader.Bytes(static_cast<std::uint64_t>(reader.Left()));
    }
}

// `rest` starts at this picture and runs to the end of the block. `Size` counts the bytes that the
// picture takes up there, which for a run-length picture differs from its number of pixels. Hence
// the result is checked against width times height, whichever way it was stored.
Data ReadPixels(std::span<const std::byte> rest, const BmImage& image, std::size_t index)
{
    const auto size = static_cast<std::size_t>(image.Size);
    Trace("Image: {} size: {} bytes, flags: {:04X}, width: {}, height: {}, expectedSize: {} bytes.", index, size,
          image.Flags, image.Width, image.Height, PixelCount(image));
    if (!image.Has(ImageFlags::Compressed))
        Trace("No extra compression for image {}", index);
    const auto type = image.Has(ImageFlags::Compressed) ? CompressionType::Rle : CompressionType::None;
    Data pixels = Decompress(type, rest, size);
    if (std::ssize(pixels) != PixelCount(image))
        throw Errors::InvalidOperation(fmt::format("Image {} has a size of {} bytes but should be {} * {} = {} bytes.",
                                                   index, pixels.size(), image.Height, image.Width, PixelCount(image)));
    return pixels;
}

// Expects the reader right after the signature.
void ReadPlain(ImageSet& set, BinaryReader& reader)
{
    const int method = reader.U16();
    const int count = reader.U16();
    const std::size_t packedSize = reader.U16();
    const std::uint32_t unpackedSize = reader.U32();
    Trace("File: {}, Compression: 0x{:04X}, NrOfImages: {}, CompressedDataSize: {} bytes, DecompressedDataSize: {} "
          "bytes",
          set.Id, method, count, packedSize, unpackedSize);
    // The headers of all pictures come before the block, so none of the pixels can be read in this
    // loop.
    for (int i = 0; i < count; i++) {
        BmImage& image = set.Images.emplace_back(NewImage(set, set.Images.size()));
        image.Size = reader.U16();
        image.Flags = reader.U16();
        image.Width = reader.U16();
        image.Height = reader.U16();
    }

    const Data block = ReadPlainBlock(reader, method, packedSize, set.Id);
    UnfoldedSize unpacked;
    std::span<const std::byte> rest = block;
    for (std::size_t i = 0; i < set.Images.size(); i++) {
        BmImage& image = set.Images[i];
        if (!ReadOrLeaveOut(set.Id, fmt::format("picture {}", i), [&] {
                Data pixels = ReadPixels(rest, image, i);
                unpacked.Add(pixels.size());
                image.BitMapData = std::move(pixels);
            }))
            image.Width = image.Height = 0;
        // Goes on by the size from the header, even if the picture was left out, so that a bad
        // picture doesn't shift those after it. The limit keeps subspan within the block; later
        // pictures then get an empty rest.
        rest = rest.subspan(std::min(static_cast<std::size_t>(image.Size), rest.size()));
    }
}

void ExpectTag(BinaryReader& reader, std::string_view expected)
{
    if (const std::string tag = ReadTag(reader); tag != expected)
        throw Errors::InvalidOperation(fmt::format("Invalid tag '{}', expected '{}'", tag, expected));
}

// Expects the reader at the very start of the file, since the signature is part of the first tag.
// The numbers after the tags are read only to get past them.
void ReadTagged(ImageSet& set, BinaryReader& reader)
{
    ExpectTag(reader, "BMP");
    reader.U32();
    ExpectTag(reader, "INF");
    reader.U32();
    const int count = reader.U16();
    Trace("File: {}, NrOfImages: {}", set.Id, count);
    // The file lists all widths and then all heights, which takes two loops.
    for (int i = 0; i < count; i++)
        set.Images.emplace_back(NewImage(set, set.Images.size())).Width = reader.U16();
    for (BmImage& image : set.Images)
        image.Height = reader.U16();
    ExpectTag(reader, "BIN");
    reader.U32();

    const Data block = ReadPackedRest(reader, set.Id);
    std::span<const std::byte> rest = block;
    for (std::size_t i = 0; i < set.Images.size(); i++) {
        BmImage& image = set.Images[i];
        // Taken before the picture can be left out, because its width and height become 0 then and
        // the step to the next picture would be lost.
        const auto pixels = static_cast<std::size_t>(PixelCount(image));
        Trace("Reading image {} with a size of {} bytes at position {}.", i, pixels, block.size() - rest.size());
        if (!ReadOrLeaveOut(set.Id, fmt::format("picture {}", i),
                            [&] { image.BitMapData = ExpandNibbles(rest, pixels); }))
            image.Width = image.Height = 0;
        // Two pixels share a byte, and each picture starts at a new one: 15 pixels take 8 bytes.
        rest = rest.subspan(std::min((pixels + 1) / 2, rest.size()));
    }
}
} // namespace

ImageSet BitmapExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    ImageSet set;
    set.Id = id;
    const int signature = reader.U16();
    if (signature == PlainSignature) {
        ReadPlain(set, reader);
    } else if (signature == TaggedSignature) {
        // The signature was the first half of the four-letter tag, so the tag has to be read again
        // from its start.
        resourceStream.Seek(0);
        ReadTagged(set, reader);
    } else {
        throw Errors::InvalidOperation(fmt::format("Invalid BMX signature '{:04X}' in file '{}'", signature, id));
    }
    const auto correct = AspectCorrection::IsOfBook(id) ? AspectCorrection::CorrectEga : AspectCorrection::CorrectVga;
    // Pictures that were left out pass through here as well, with a size of 0 x 0 and no pixels.
    for (BmImage& image : set.Images)
        correct(image);
    return set;
}

std::pair<std::string, int> BitmapExtractor::GetNameAndIndex(std::string_view key)
{
    // Takes the first opening and the last closing bracket. A key without a name before the
    // bracket, such as "[2]", or with the brackets in the wrong order comes back whole with 0.
    const std::size_t open = key.find('[');
    const std::size_t close = key.rfind(']');
    if (open == key.npos || open == 0 || close == key.npos || close < open)
        return {std::string(key), 0};
    return {std::string(key.substr(0, open)), ParseInt(key.substr(open + 1, close - open - 1))};
}

} // namespace Quillmere
