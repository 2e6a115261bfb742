#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Texture.hpp"

#include <span>

namespace Quillmere {

class PenImage;

/// A picture for 2D drawing. An old one holds pens, which take their colours from the palette of the moment: red is the
/// pen / 255, and pen 0 is clear. Its texture has one pixel for each old one. A new picture holds its colours.
struct IndexedTexture {
    int Width; // stretched to canonical proportions
    int Height;
    bool IsIndexed;
    Vec2 Scale; // the share of the canonical screen that it covers
    TexturePtr Texture;

    explicit IndexedTexture(const PenImage&);
    /// Wraps a new picture, which holds its own colours.
    IndexedTexture(TexturePtr texture, Vec2 scale);

    float CanonicalWidth() const;
    float CanonicalHeight() const;

    /// The texture with the colours of a palette. A new picture keeps its own.
    TexturePtr InColors(std::span<const Rgba> palette) const;
    /// Shows another texture of the same kind; its size on the screen follows the texture's.
    IndexedTexture WithTexture(TexturePtr newTexture) const;
};

} // namespace Quillmere
