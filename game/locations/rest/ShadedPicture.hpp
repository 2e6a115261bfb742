#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

struct EncampData;
struct PaletteResource;

/// The part of the camp's picture on which the sundial's shadow can fall, in darker colours.
struct ShadedPicture {
    TexturePtr Texture; // null when the dial has no needle
    Rect Area;          // in pixels of 1600 x 1200

    static ShadedPicture Build(const Sprite& picture, const PaletteResource& palette, const EncampData& dial);
};

} // namespace Quillmere
