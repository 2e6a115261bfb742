#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

struct PaletteResource;

namespace RestDialShading {

/// The picture as it looks where the dial's shadow falls. What isn't in the palette's colours stays.
TexturePtr Build(const Sprite& picture, const PaletteResource& palette);

} // namespace RestDialShading

} // namespace Quillmere
