#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

/// An empty list with memory for so many pixels. A large one takes it from the system in large pieces, since the first
/// touch of many small ones is slower than drawing the picture.
std::vector<Pixel> RoomForPixels(std::size_t count);

} // namespace Quillmere
