#pragma once

#include "engine/graphics/Texture.hpp"

/// The size of a picture on a screen of 1600 x 1200 pixels. A mod's finer picture is as large as the old one.
namespace Quillmere::SpriteDisplay {

inline constexpr float PixelsPerUnit = 100;

inline Vec2 DisplaySize(const Sprite& sprite)
{
    if (!sprite.texture)
        return {};
    const Vec2 pixels{static_cast<float>(sprite.texture->Width()), static_cast<float>(sprite.texture->Height())};
    return pixels * Vec2{sprite.part.width, sprite.part.height} * (PixelsPerUnit / sprite.pixelsPerUnit);
}

} // namespace Quillmere::SpriteDisplay
