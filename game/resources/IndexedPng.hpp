#pragma once

#include "game/records/IndexedImage.hpp"

#include <optional>

namespace Quillmere::IndexedPng {

/// Reads a PNG with a palette and keeps its pens. None for other PNGs, and for what doesn't decode.
std::optional<IndexedImage> TryRead(std::span<const std::byte> png);

} // namespace Quillmere::IndexedPng
