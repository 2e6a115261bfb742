#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

struct EncampData;
struct PaletteResource;

/// A piece of the camp's picture as it looks where the dial's shadow falls.
struct ShadedPicture {
    TexturePtr Texture; // null for none
    Rect Area;          // canonical

    /// The piece is as large as the dial's needle. Pixels that have no colour of the palette stay as they are.
    static ShadedPicture Build(const Sprite& picture, const PaletteResource& palette, const EncampData& dial);
};

} // namespace Quillmere
