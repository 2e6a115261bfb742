#pragma once

#include "engine/base/BinaryReader.hpp"

#include <boost/describe/enum.hpp>

namespace Quillmere {

/// The old game's packing methods, with the numbers that its files use.
enum class CompressionType { None, Rle, Lzw, Lzss };
BOOST_DESCRIBE_ENUM(CompressionType, None, Rle, Lzw, Lzss)

/// Unpacks the first `length` bytes of the input. Throws when the result exceeds 16 MiB.
Data Decompress(CompressionType, std::span<const std::byte> input, std::size_t length);
Data DecompressRest(CompressionType, BinaryReader&);

/// Splits bytes into pixels of four bits, the upper half first. Throws InvalidData when they are too few.
Data ExpandNibbles(std::span<const std::byte> packed, std::size_t pixels);

/// A packed block that begins with its method and its unpacked size. Most old files have one.
namespace CompressedBlock {
/// `length` is the size of the whole block; 0 means up to the end of the file. Leaves the reader behind the block.
/// Throws EndOfStream when the data are shorter than the block says.
Data Read(BinaryReader&, std::int64_t length = 0);
} // namespace CompressedBlock

} // namespace Quillmere
