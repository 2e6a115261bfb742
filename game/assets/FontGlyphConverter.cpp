/*
 * Blows up a font's letters into textures, turning each font pixel into a solid block of whole
 * texture pixels. ToSprites runs ToSprite over the font's glyphs and keeps the results by
 * character.
 */
#include "game/assets/FontGlyphConverter.hpp"

#include "engine/base/Numbers.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/records/FontResource.hpp"

namespace Quillmere {

std::optional<Sprite> FontGlyphConverter::ToSprite(const FontResource& font, const FontGlyph& glyph, const Rgba& ink,
                                                   const PaletteResource* palette)
{
    const int rows = static_cast<int>(glyph.Rows.size());
    if (glyph.Width <= 0 || rows == 0)
        return {};
    // At least 1, so that a narrow pixel can't shrink the image to nothing. With a pixel width of
    // 2, a glyph 5 wide gives 10 columns, and x = 7 reads glyph column 3.
    const int across = std::max(1, RoundEven(font.PixelWidth)), down = std::max(1, RoundEven(font.PixelHeight));
    Image image{glyph.Width * across, rows * down, {}};
    for (int y = image.height - 1; y >= 0; y--) { // a texture begins at the bottom
        for (int x = 0; x < image.width; x++) {
            const int pen = glyph.PixelAt(x / across, y / down);
            const bool isInk = glyph.PixelFormat == FontPixelFormat::Monochrome;
            image.pixels.push_back(pen == 0 ? Pixel{}
                                            : ToPixel(isInk ? ink : PaletteColors::ResolvePen(palette, pen, ink)));
        }
    }
    return Sprite{.texture = std::make_shared<Texture>(font.Id, std::move(image))};
}

std::map<int, Sprite> FontGlyphConverter::ToSprites(const FontResource& font, const Rgba& ink,
                                                    const PaletteResource* palette)
{
    std::map<int, Sprite> sprites;
    // Letters without a size are skipped, so a character of the font may have no entry in the map.
    for (const auto& [character, glyph] : font.AllGlyphs()) {
        if (auto sprite = ToSprite(font, *glyph, ink, palette))
            sprites.emplace(character, std::move(*sprite));
    }
    return sprites;
}

} // namespace Quillmere
