#pragma once

#include "engine/graphics/Image.hpp"

#include "engine/base/Geometry.hpp"

namespace Quillmere {

class Texture;

/// A corner of a flat triangle, in pixels from the top left. `uv` counts from the top left of the texture, but on a
/// Canvas from the bottom left.
struct FlatVertex {
    Vec2 place, uv;
    Pixel color; // tints the texture; not premultiplied
};

/// A run of indices that share a texture and a clip.
struct FlatBatch {
    const Texture* texture = nullptr; // null: plain colour
    std::uint32_t first = 0, count = 0;
    std::optional<Rect> clip;   // pixels from the top left
    bool premultiplied = false; // the texture's colours are multiplied by their alpha
};

} // namespace Quillmere
