#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere::ImageTransforms {

/// Turns a picture upside down. Bytes behind its last row become 0. Throws when the data are too short.
Data FlipVerticalRows(std::span<const std::byte> rowMajor, int width, int height);

} // namespace Quillmere::ImageTransforms
