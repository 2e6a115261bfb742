#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

/// An empty list with memory for so many pixels. Filling a large one is faster than after a plain `reserve`.
std::vector<Pixel> RoomForPixels(std::size_t count);

} // namespace Quillmere
