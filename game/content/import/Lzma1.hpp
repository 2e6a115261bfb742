#pragma once

#include "engine/base/Stream.hpp"

#include <functional>

/// Unpacks the two kinds of LZMA data that installers hold. Throws InvalidData for damaged data.
namespace Quillmere::Lzma1 {

inline constexpr std::uint32_t MaxDictionary = 64 << 20;
inline constexpr std::size_t PropertyBytes = 5;

/// Receives each unpacked block. May throw, to stop the unpacking.
using Take = std::function<void(std::span<const std::byte>)>;

/// Throws unless `props` are five bytes that ask for a dictionary of at most MaxDictionary.
void CheckProps(std::span<const std::byte> props);
/// Unpacks exactly `size` bytes. Throws when the data end earlier. Unused.
void Decode(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t size);
/// Unpacks up to the end mark in the data. Throws when that is more than `most` bytes.
void DecodeToEnd(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t most);
/// Unpacks the first `size` bytes and ignores the rest.
void DecodeLzma2(Stream& input, const Take& take, std::uint32_t dictionary, std::int64_t size);

} // namespace Quillmere::Lzma1
