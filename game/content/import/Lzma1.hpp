#pragma once

#include "engine/base/Stream.hpp"

#include <functional>

/// Unpacks the two kinds of LZMA data that installers hold. What is damaged throws InvalidData.
namespace Quillmere::Lzma1 {

inline constexpr std::uint32_t MaxDictionary = 64 << 20;
inline constexpr std::size_t PropertyBytes = 5;

/// Takes a block of what comes out. It stops the decoding by throwing.
using Take = std::function<void(std::span<const std::byte>)>;

/// Five bytes, and a dictionary that fits into memory.
void CheckProps(std::span<const std::byte> props);
/// Just `size` bytes, which the data must have.
void Decode(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t size);
/// From the input's position to the end that the stream itself marks, at most `most` bytes.
void DecodeToEnd(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t most);
/// The first `size` bytes; what follows them is never read.
void DecodeLzma2(Stream& input, const Take& take, std::uint32_t dictionary, std::int64_t size);

} // namespace Quillmere::Lzma1
