#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

struct EncampData;
struct PaletteResource;

/// A piece of the camp's picture as it looks where the dial's shadow falls.
struct ShadedPicture {
    TexturePtr Texture; // null when the dial has no needle
    Rect Area;          // canonical units

    /// Darkens the piece under the dial's needle. Colours that aren't in the palette stay as they are.
    static ShadedPicture Build(const Sprite& picture, const PaletteResource& palette, const EncampData& dial);
};

} // namespace Quillmere
