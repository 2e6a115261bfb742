#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

struct Sprite;

/// Its part of the texture, which must have kept its pixels.
Image PixelsOf(const Sprite& sprite);

} // namespace Quillmere
