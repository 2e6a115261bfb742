/*
 * Finds a font's glyphs and reads their pixels. Extra glyphs take precedence over the regular ones
 * in both GlyphFor and AllGlyphs. CapitalBaseline builds on these lookups: it measures the ink of
 * the letters A to Z.
 */
#include "game/records/FontResource.hpp"

namespace Quillmere {

int FontGlyph::PixelAt(int x, int y) const
{
    if (x < 0 || x >= Width || y < 0 || static_cast<std::size_t>(y) >= Rows.size())
        return 0;
    const Data& row = Rows[y];
    const bool paletted = PixelFormat == FontPixelFormat::Paletted;
    const auto at = static_cast<std::size_t>(paletted ? x : x / 8);
    // A row may hold fewer bytes than Width needs; the pixels beyond its end are blank.
    if (at >= row.size())
        return 0;
    const int value = std::to_integer<int>(row[at]);
    // Monochrome x = 10 reads byte 1 and shifts it by 5, since 10 % 8 is 2.
    return paletted ? value : value >> (7 - x % 8) & 1;
}

FontPixelFormat FontResource::PixelFormat() const
{
    return GlyphFormat > MonochromeGlyphFormat ? FontPixelFormat::Paletted : FontPixelFormat::Monochrome;
}

const FontGlyph* FontResource::GlyphFor(int character) const
{
    if (const auto extra = ExtraGlyphs.find(character); extra != ExtraGlyphs.end())
        return &extra->second;
    // Widened to 64 bits so that the subtraction can't overflow.
    const auto index = static_cast<std::int64_t>(character) - FirstCharacter;
    return index >= 0 && index < std::ssize(Glyphs) ? &Glyphs[index] : nullptr;
}

std::map<int, const FontGlyph*> FontResource::AllGlyphs() const
{
    std::map<int, const FontGlyph*> all;
    // Extra glyphs go in first because emplace keeps an entry that already exists.
    for (const auto& [character, glyph] : ExtraGlyphs)
        all.emplace(character, &glyph);
    for (int character = FirstCharacter; const FontGlyph& glyph : Glyphs)
        all.emplace(character++, &glyph); // doesn't replace an extra one
    return all;
}

int FontResource::CapitalBaseline() const
{
    const auto lowestInk = [&](const FontGlyph& glyph) {
        for (int y = Height - 1; y >= 0; y--) {
            for (int x = 0; x < glyph.Width; x++) {
                if (glyph.IsSet(x, y))
                    return y;
            }
        }
        // A blank glyph has no lowest row and isn't counted.
        return -1;
    };
    std::map<int, int> capitalsOnRow;
    std::vector<int> rowsAsMet;
    for (char capital = 'A'; capital <= 'Z'; capital++) {
        const FontGlyph* glyph = GlyphFor(capital);
        if (const int row = glyph ? lowestInk(*glyph) : -1; row >= 0 && capitalsOnRow[row]++ == 0)
            rowsAsMet.push_back(row);
    }
    // On a tie the row met first in the alphabet wins, as max_element returns the first of equals.
    const auto most = std::max_element(rowsAsMet.begin(), rowsAsMet.end(),
                                       [&](int a, int b) { return capitalsOnRow[a] < capitalsOnRow[b]; });
    return most == rowsAsMet.end() ? Height : *most + 1;
}

template const TypeInfo& TypeOf<FontResource>();

} // namespace Quillmere
