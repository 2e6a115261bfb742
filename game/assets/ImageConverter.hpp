#pragma once

#include "engine/graphics/Texture.hpp"

#include <span>
#include <string_view>

namespace Quillmere {

class Assets;
class PenImage;

/// Old pictures in their colours.
namespace ImageConverter {

enum class PenZero { Opaque, Clear };

/// A new texture of the picture's size, with a pixel for each old one. Throws IndexOutOfRange for a pen without a
/// colour.
TexturePtr ConvertToTexture(const PenImage&, std::span<const Rgba> colors, PenZero);

/// Which picture of a set an id means: 3 for "HEADS.BMX#3" and "HEADS.BMX[3]". -1: none.
int ParseSubImageIndex(std::string_view id);
/// The palette that belongs to a picture, or to one of a set.
std::string PaletteKey(std::string_view key, int subImage);
/// The colours that belong to a picture, or to one of a set. A picture that no palette is known for has one of its own
/// name. Throws when it can't be loaded.
std::vector<Rgba> LoadPalette(const Assets&, std::string_view key, int subImage);
/// Takes the pens that all screens share from the palette of the screen around the picture.
std::vector<Rgba> LoadPaletteOver(const Assets&, std::string_view key, int subImage, std::string_view hostPaletteKey);

/// The whole texture, held at its centre. With a width to show it at, it covers as much of the world as a picture of
/// that width.
Sprite CreateSprite(TexturePtr, float displayWidth = 0);
/// A picture in its own colours, or over those of the host palette. Only pictures of sets have clear pixels.
Sprite ConvertToSprite(const Assets&, const PenImage&, std::string_view hostPaletteKey = {});

} // namespace ImageConverter

} // namespace Quillmere
