#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

/// An empty list with room for so many. Much of it is taken from the system in large pieces, since the first touch of
/// many small ones takes longer than to draw the picture.
std::vector<Pixel> RoomForPixels(std::size_t count);

} // namespace Quillmere
