/*
 * Turns pictures of one byte a pixel into image sets and full screens. The two set encoders gather
 * the pixels of all pictures before they write any header, since the sizes and the packing depend
 * on the whole. Pixels serves the image set, where each picture chooses its order and packing;
 * HalfBytes serves the forms with four bits a pixel.
 */
#include "sample/writer/Pictures.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"

namespace Quillmere::Sample {

namespace {

Data Pixels(const SetPicture& stored)
{
    const Picture& picture = stored.picture;
    ByteWriter out;
    if (stored.byColumns) {
        // Walking down each column turns the rows 1 2 and 3 4 into 1 3 2 4. Packing comes after
        // this, so it sees the pixels in their stored order.
        for (int x = 0; x < picture.width; x++)
            for (int y = 0; y < picture.height; y++)
                out.U8(picture.At(x, y));
    } else {
        out.Bytes(std::as_bytes(std::span(picture.pens)));
    }
    return stored.packed ? Pack(Packing::Rle, out.Result()) : out.Take();
}

/// Packs two pixels a byte, the first one in the high half. Each picture begins with a new byte.
Data HalfBytes(const Picture& picture)
{
    ByteWriter out;
    for (std::size_t i = 0; i < picture.pens.size(); i += 2) {
        const Pen first = picture.pens[i];
        // An odd number of pixels leaves the last low half at 0. Pairs run on across rows, so with
        // an odd width one byte can hold pixels of two rows.
        const Pen second = i + 1 < picture.pens.size() ? picture.pens[i + 1] : Pen{0};
        if (first > 15 || second > 15)
            throw Errors::Argument("picture", "This form of a picture has 16 pens only.");
        // Pens 10 and 3 become 163.
        out.U8(first << 4 | second);
    }
    return out.Take();
}

} // namespace

Data EncodeImageSet(std::span<const SetPicture> pictures, SetPacking packing)
{
    constexpr int signature = 0x1066;
    constexpr int packedFlag = 128;
    constexpr int columnsFlag = 32;
    ByteWriter headers;
    ByteWriter pixels;
    for (const auto& stored : pictures) {
        const Data data = Pixels(stored);
        // This is the size after the picture's own packing but before that of the whole set.
        headers.U16(static_cast<std::int64_t>(data.size()));
        headers.U16((stored.packed ? packedFlag : 0) | (stored.byColumns ? columnsFlag : 0));
        headers.U16(stored.picture.width).U16(stored.picture.height);
        pixels.Bytes(data);
    }
    const Data& all = pixels.Result();
    const Data block = packing == SetPacking::Block  ? CompressedBlock(Packing::Lzw, all)
                       : packing == SetPacking::Lzss ? Pack(Packing::Lzss, all)
                       : packing == SetPacking::Rle  ? Pack(Packing::Rle, all)
                                                     : all;
    const bool sizeMatters = packing == SetPacking::Lzss || packing == SetPacking::Rle;

    ByteWriter out;
    out.U16(signature).U16(static_cast<int>(packing)).U16(static_cast<std::int64_t>(pictures.size()));
    // The field keeps the low 16 bits only: a block of 70000 bytes gives 4464. The size before the
    // set's packing follows in full.
    out.U16(sizeMatters ? static_cast<std::int64_t>(block.size() & 0xFFFF) : 0)
        .U32(static_cast<std::int64_t>(all.size()));
    out.Bytes(headers.Result()).Bytes(block);
    return out.Take();
}

Data EncodeSixteenPenSet(std::span<const Picture> pictures)
{
    ByteWriter widths;
    ByteWriter heights;
    ByteWriter pixels;
    for (const auto& picture : pictures) {
        widths.U16(picture.width);
        heights.U16(picture.height);
        pixels.Bytes(HalfBytes(picture));
    }
    const Data block = CompressedBlock(Packing::Lzw, pixels.Result());

    ByteWriter out;
    out.Text("BMP:", 4).Zeros(4);
    // The data is the count and two words for each picture, so three pictures give 14. All widths
    // come before all heights.
    out.Text("INF:", 4).U32(static_cast<std::int64_t>(2 + 4 * pictures.size()));
    out.U16(static_cast<std::int64_t>(pictures.size())).Bytes(widths.Result()).Bytes(heights.Result());
    out.Text("BIN:", 4).U32(static_cast<std::int64_t>(block.size())).Bytes(block);
    return out.Take();
}

Data EncodeScreen(const Picture& picture, Packing packing)
{
    constexpr int marker = 0x27B6;
    ByteWriter out;
    // The picture's size alone chooses the form; the larger one has no marker and takes 112000
    // bytes before packing.
    if (picture.width == 320 && picture.height == 200)
        out.U16(marker).Bytes(CompressedBlock(packing, std::as_bytes(std::span(picture.pens))));
    else if (picture.width == 640 && picture.height == 350)
        out.Bytes(CompressedBlock(packing, HalfBytes(picture)));
    else
        throw Errors::Argument("picture",
                               fmt::format("No old screen has {} by {} pixels.", picture.width, picture.height));
    return out.Take();
}

} // namespace Quillmere::Sample
