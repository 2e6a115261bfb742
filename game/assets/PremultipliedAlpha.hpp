#pragma once

#include "engine/graphics/Image.hpp"

/// Prepares pictures of mods for the 3D world, so that from afar they neither shrink nor get dark edges.
namespace Quillmere::PremultipliedAlpha {

/// Multiplies each colour by its opacity, in linear light.
void Apply(Image&);

/// Calls Apply, and returns the picture with all its mipmaps. Only pixels of at least half opacity are drawn; they
/// cover the same share of each mipmap.
std::vector<Image> Smooth(Image);

} // namespace Quillmere::PremultipliedAlpha
