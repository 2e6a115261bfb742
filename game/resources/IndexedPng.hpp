#pragma once

#include "game/records/IndexedImage.hpp"

#include <optional>

namespace Quillmere::IndexedPng {

/// Reads a PNG with a palette, and keeps its pixels as palette indices. None for other PNGs and damaged ones.
std::optional<IndexedImage> TryRead(std::span<const std::byte> png);

} // namespace Quillmere::IndexedPng
