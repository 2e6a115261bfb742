#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere {

struct Sprite;

/// The part of the texture that the sprite shows. The texture must have kept its pixels.
Image PixelsOf(const Sprite& sprite);

} // namespace Quillmere
