#pragma once

#include "engine/base/BinaryReader.hpp"

#include <boost/describe/enum.hpp>

namespace Quillmere {

/// The ways in which the old game packs its data, by the numbers that its files use.
enum class CompressionType { None, Rle, Lzw, Lzss };
BOOST_DESCRIBE_ENUM(CompressionType, None, Rle, Lzw, Lzss)

/// Unpacks the data in the first `length` bytes of the input. Where the last item reaches beyond them, it takes what
/// follows. Data that unpack to more than 16 MiB are refused.
Data Decompress(CompressionType, std::span<const std::byte> input, std::size_t length);
/// Unpacks all that is left.
Data DecompressRest(CompressionType, BinaryReader&);

/// Splits bytes into pixels of four bits, the upper half first. Throws InvalidData when they are too few.
Data ExpandNibbles(std::span<const std::byte> packed, std::size_t pixels);

/// A block that begins with its method and its unpacked size, as most old files hold one.
namespace CompressedBlock {
/// `length` counts the block's bytes from the reader's place; 0 stands for all that is left. The reader then stands
/// behind the block. Gives exactly the size that the block names, or throws EndOfStream.
Data Read(BinaryReader&, std::int64_t length = 0);
} // namespace CompressedBlock

} // namespace Quillmere
