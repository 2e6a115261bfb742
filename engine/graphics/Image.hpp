#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

struct Rgba;

struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Pixel&) const = default;
};

Pixel ToPixel(const Rgba&);

/// A picture in memory. The first row is the bottom one.
struct Image {
    int width = 0, height = 0;
    std::vector<Pixel> pixels;
};

/// Reads a PNG or JPEG of at most 16,777,216 pixels. None, with one log line that says why, when it doesn't decode.
std::optional<Image> DecodeImage(std::span<const std::byte> pngOrJpeg);
std::vector<std::byte> EncodePng(const Image&);
/// Resizes a picture. Each new pixel is the mean of what it covers, so old pixels keep their edges when they grow.
Image Scaled(const Image&, int width, int height);

} // namespace Quillmere
