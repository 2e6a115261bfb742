#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Texture.hpp"

#include <span>

namespace Quillmere {

class PenImage;

/// A picture for cut-scenes. In old ones, red is the index into the palette (the pen) / 255, so that colours can change
/// later, and pen 0 is transparent. Pictures of mods have their own colours.
struct IndexedTexture {
    int Width; // stretched to canonical proportions
    int Height;
    bool IsIndexed;
    Vec2 Scale; // how much of the canonical screen the picture covers
    TexturePtr Texture;

    explicit IndexedTexture(const PenImage&);
    /// A picture of a mod, with its own colours.
    IndexedTexture(TexturePtr texture, Vec2 scale);

    float CanonicalWidth() const;
    float CanonicalHeight() const;

    /// The texture with the colours of a palette. Pictures of mods keep their own.
    TexturePtr InColors(std::span<const Rgba> palette) const;
    /// A copy with another texture. Its size on the screen changes with that of the texture.
    IndexedTexture WithTexture(TexturePtr newTexture) const;
};

} // namespace Quillmere
