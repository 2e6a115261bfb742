#pragma once

#include "engine/graphics/Texture.hpp"

#include <span>
#include <string_view>

namespace Quillmere {

class Assets;
class PenImage;

namespace ImageConverter {

/// What pen 0 is. Walls have it among their colours, but one looks through doorways and past awnings. So on a model's
/// face it depends on how much of the picture has it, and where.
enum class PenZero { Opaque, Clear, OnAFace };

/// Makes a texture of the same size. Throws IndexOutOfRange when the palette lacks a colour of the picture.
TexturePtr ConvertToTexture(const PenImage&, std::span<const Rgba> colors, PenZero);

/// The number of a picture in its set: 3 for "HEADS.BMX#3" and "HEADS.BMX[3]". -1 for an id without one.
int ParseSubImageIndex(std::string_view id);
/// The key of the palette for a picture. `subImage` is the picture's number in its set, or -1.
std::string PaletteKey(std::string_view key, int subImage);
/// Loads the palette that PaletteKey names. Throws when that fails.
std::vector<Rgba> LoadPalette(const Assets&, std::string_view key, int subImage);
/// Loads the colours for a picture on a screen whose palette is `hostPaletteKey`. Pens 16 to 111 are the picture's own,
/// and all others the screen's. A picture without a palette has all colours from the screen.
std::vector<Rgba> LoadPaletteOver(const Assets&, std::string_view key, int subImage, std::string_view hostPaletteKey);

/// A sprite of the whole texture. With a `displayWidth`, it is shown as if the texture were that many pixels wide.
Sprite CreateSprite(TexturePtr, float displayWidth = 0);
/// With a host palette, LoadPaletteOver gives the colours. Only a picture that belongs to a set has transparent pixels.
/// One of the land's sets is made for the faces of models.
Sprite ConvertToSprite(const Assets&, const PenImage&, std::string_view hostPaletteKey = {});

} // namespace ImageConverter

} // namespace Quillmere
