#pragma once

#include "engine/base/Stream.hpp"

#include <functional>

/// Unpacks the two kinds of LZMA data that installers hold. What is damaged throws InvalidData.
namespace Quillmere::Lzma1 {

inline constexpr std::uint32_t MaxDictionary = 64 << 20;
inline constexpr std::size_t PropertyBytes = 5;

/// Takes each block of what comes out. May throw, to stop the decoding.
using Take = std::function<void(std::span<const std::byte>)>;

/// Throws unless `props` are five bytes, with a dictionary that fits into memory.
void CheckProps(std::span<const std::byte> props);
/// Gives just `size` bytes, which the data must have.
void Decode(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t size);
/// Decodes up to the end that the data themselves mark, at most `most` bytes.
void DecodeToEnd(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t most);
/// Gives the first `size` bytes, and never reads what follows them.
void DecodeLzma2(Stream& input, const Take& take, std::uint32_t dictionary, std::int64_t size);

} // namespace Quillmere::Lzma1
