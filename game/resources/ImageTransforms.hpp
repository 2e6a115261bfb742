#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere::ImageTransforms {

/// Turns a picture upside down. What lies behind its last row becomes 0. Throws for sizes that don't fit the data.
Data FlipVerticalRows(std::span<const std::byte> rowMajor, int width, int height);

} // namespace Quillmere::ImageTransforms
