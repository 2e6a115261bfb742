#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Texture.hpp"

#include <span>

namespace Quillmere {

class PenImage;

/// A picture for cut-scenes. In old ones, red is an index into the palette, divided by 255. Index 0 is transparent in
/// pictures of a set, and a colour in full-screen ones. Pictures of mods have their own colours.
struct IndexedTexture {
    int Width; // as drawn on a screen of 1600 x 1200; for pictures of mods, the texture's width
    int Height;
    bool IsIndexed;
    Vec2 Scale; // the picture's share of the screen's width and height
    TexturePtr Texture;

    explicit IndexedTexture(const PenImage&);
    /// A picture of a mod, with its own colours.
    IndexedTexture(TexturePtr texture, Vec2 scale);

    // The size on the screen, in pixels of 1600 x 1200
    float CanonicalWidth() const;
    float CanonicalHeight() const;

    /// The texture with the colours of a palette. Pictures of mods keep their own.
    TexturePtr InColors(std::span<const Rgba> palette) const;
    /// A copy with another texture. A larger texture is drawn larger.
    IndexedTexture WithTexture(TexturePtr newTexture) const;
};

} // namespace Quillmere
