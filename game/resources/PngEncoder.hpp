#pragma once

#include "game/records/IndexedImage.hpp"

/// Writes PNG files.
namespace Quillmere::PngEncoder {

Data Indexed(const IndexedImage&);
/// Four bytes a pixel: red, green, blue, opacity.
Data Rgba(int width, int height, std::span<const std::byte> rgba);

} // namespace Quillmere::PngEncoder
