#pragma once

#include "engine/graphics/Image.hpp"

/// Pictures of one's own, made ready to stand in the world: seen from far, they neither shrink nor get dark rims.
namespace Quillmere::PremultipliedAlpha {

/// Multiplies each colour by its opacity, as light.
void Apply(Image&);

/// Does so, and adds all smaller versions of the picture. Each covers as large a share as the first where only what is
/// at least half opaque is drawn.
std::vector<Image> Smooth(Image);

} // namespace Quillmere::PremultipliedAlpha
