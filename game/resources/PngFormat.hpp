/*
 * The fixed values of a PNG file: its opening bytes, the header's length and the pixel formats in
 * use.
 */
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

namespace Quillmere::PngFormat {

inline constexpr std::array<std::uint8_t, 8> Signature = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
inline constexpr std::size_t HeaderSize = 13;
inline constexpr std::uint8_t BitDepth = 8;
enum ColorType : std::uint8_t { PaletteColors = 3, RgbaColors = 6 };

} // namespace Quillmere::PngFormat
