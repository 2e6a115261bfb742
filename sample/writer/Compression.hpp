#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere::Sample {

/// How the old files pack their data. The numbers are those in the files.
enum class Packing { None, Rle, Lzw, Lzss };

Data Pack(Packing, std::span<const std::byte> data);

/// Packs data the way most formats store them: the packing's number, the size of the data, and the packed data.
Data CompressedBlock(Packing, std::span<const std::byte> data);

} // namespace Quillmere::Sample
