#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

/// An empty list with memory for so many pixels. Large ones get it from the system in large pieces: the first touch of
/// many small ones takes longer than to draw the picture.
std::vector<Pixel> RoomForPixels(std::size_t count);

} // namespace Quillmere
