#pragma once

#include "sample/writer/Compression.hpp"
#include "sample/writer/Picture.hpp"

namespace Quillmere::Sample {

/// How a set of pictures packs the pixels of all of them together. The numbers are those in the files.
enum class SetPacking {
    Block = 0, // a CompressedBlock, by LZW
    Lzss = 1,
    Rle = 2,
    None = 7,
};

struct SetPicture {
    Picture picture;
    bool packed = false;    // the picture is packed by itself
    bool byColumns = false; // the pixels are stored column by column
};

/// A .BMX file.
Data EncodeImageSet(std::span<const SetPicture>, SetPacking = SetPacking::None);
/// The other form of a .BMX file, for pictures that use the first 16 pens only.
Data EncodeSixteenPenSet(std::span<const Picture>);

/// A .SCX file of 320 by 200 pixels; one of 640 by 350 has the first 16 pens only.
Data EncodeScreen(const Picture&, Packing = Packing::Lzw);

} // namespace Quillmere::Sample
