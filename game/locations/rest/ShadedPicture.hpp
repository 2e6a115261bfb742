#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

struct EncampData;
struct PaletteResource;

/// A piece of the camp's picture as it looks where the dial's shadow falls.
struct ShadedPicture {
    TexturePtr Texture; // null for none
    Rect Area;          // canonical

    /// As large as the dial's needle. What isn't in the palette's colours stays.
    static ShadedPicture Build(const Sprite& picture, const PaletteResource& palette, const EncampData& dial);
};

} // namespace Quillmere
