#pragma once

#include "engine/graphics/Texture.hpp"

#include <map>

namespace Quillmere {

struct FontGlyph;
struct FontResource;
struct PaletteResource;

/// Old letters as pictures, for screens that place single runes and signs.
namespace FontGlyphConverter {

/// Draws ink in one colour; letters that have colours take them from the palette, where it has them. None for a letter
/// without a size.
std::optional<Sprite> ToSprite(const FontResource&, const FontGlyph&, const Rgba& ink,
                               const PaletteResource* palette = nullptr);
/// All letters of a font, by character.
std::map<int, Sprite> ToSprites(const FontResource&, const Rgba& ink, const PaletteResource* palette = nullptr);

} // namespace FontGlyphConverter

} // namespace Quillmere
