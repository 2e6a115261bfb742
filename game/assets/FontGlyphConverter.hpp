#pragma once

#include "engine/graphics/Texture.hpp"

#include <map>

namespace Quillmere {

struct FontGlyph;
struct FontResource;
struct PaletteResource;

/// Turns letters of an old font into sprites, for screens that place single runes and signs.
namespace FontGlyphConverter {

/// `ink` colours plain letters. Letters with colours take them from the palette. None for a letter without a size.
std::optional<Sprite> ToSprite(const FontResource&, const FontGlyph&, const Rgba& ink,
                               const PaletteResource* palette = nullptr);
std::map<int, Sprite> ToSprites(const FontResource&, const Rgba& ink, const PaletteResource* palette = nullptr);

} // namespace FontGlyphConverter

} // namespace Quillmere
