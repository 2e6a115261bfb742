#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere::Tools {

/// A lake by night, 200 by 50 pixels.
TexturePtr GalleryPicture();

} // namespace Quillmere::Tools
