#include "engine/base/Geometry.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Letters.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/GameFiles.hpp"

// The ring of powers and the signs of the spells.

namespace Quillmere::Sample {

namespace {

// Gems of the ring: at rest, within reach and out of it, the same for the great ones, chosen; and a frame for the
// caster
PICTURES("CASTFACE", {6, 3, 3}, {1, 56, 45});
DRAW("CASTFACE", 0, 5)
{
    constexpr Ramp gems[] = {{128, 131}, {132, 137}, {128, 131}, {44, 47}, {40, 43}, {234, 232}};
    const Ramp gem = gems[number];
    Fill(to, {0, 1, 3, 1}, gem.At(1));
    Fill(to, {1, 0, 1, 3}, gem.At(1));
    to.Set(1, 1, gem.light);
    to.Set(1, 2, gem.dark);
}
DRAW("CASTFACE", 6)
{
    for (int i = 0; i < 3; i++)
        Outline(to, Area{0, 0, to.width, to.height}.Inside(i), Pens::Magic.At(i == 1 ? 9 : 5));
}

/// A sign of strokes between nine points, the same on both sides, in the colour of its school.
FontGlyph SignOf(int spell)
{
    constexpr int size = 10;
    constexpr Ramp schools[] = {Pens::Flame, Pens::Spark, Pens::Water, {74, 79}, Pens::Linen, Pens::Straw};
    const Ramp ramp = schools[spell / 8];
    Picture picture(size, size);
    const auto stroke = [&](Vec2 from, Vec2 to) {
        for (float step = 0; step <= 1; step += 0.05f) {
            const Vec2 at = from + (to - from) * step;
            for (const float x : {at.x, 8 - at.x}) {
                const int column = static_cast<int>(x + 0.5f);
                const int row = static_cast<int>(at.y + 0.5f);
                picture.Set(column, row, Tone({ramp.At(ramp.Steps() / 2), ramp.light}, 1 - row / 9.0, column, row));
            }
        }
    };
    constexpr Vec2 points[] = {{4, 0}, {1, 1}, {0, 4}, {4, 4}, {2, 6}, {1, 8}, {4, 9}, {4, 2}};
    constexpr std::size_t count = std::size(points);
    // Three strokes from one number, so that no two signs of a school are alike.
    const auto first = static_cast<std::size_t>(spell % 8);
    stroke(points[first], points[(first + 3) % count]);
    stroke(points[(first + 3) % count], points[(first + 5 + static_cast<std::size_t>(spell / 8)) % count]);
    stroke(points[(first * 3 + 1) % count], points[(first + 6) % count]);
    for (int y = size - 1; y > 0; y--) // a shadow below
        for (int x = 0; x < size; x++)
            if (!picture.At(x, y) && picture.At(x, y - 1) && picture.At(x, y - 1) != ramp.dark)
                picture.Set(x, y, ramp.dark);

    FontGlyph glyph{.Width = size, .BytesPerRow = size, .PixelFormat = FontPixelFormat::Paletted};
    for (int y = 0; y < size; y++) {
        const auto row = std::as_bytes(std::span(picture.pens)).subspan(static_cast<std::size_t>(y * size), size);
        glyph.Rows.emplace_back(row.begin(), row.end());
    }
    return glyph;
}

/// An old script: each letter in three parts, every part turned upside down.
FontResource Unreadable(FontResource font)
{
    for (FontGlyph& glyph : font.Glyphs) {
        const std::vector<Data> before = glyph.Rows;
        const std::size_t cuts[] = {1, 5, 9, 13};
        for (std::size_t part = 0; part < 3; part++)
            for (std::size_t row = cuts[part]; row < cuts[part + 1]; row++)
                glyph.Rows[row] = before[cuts[part] + cuts[part + 1] - 1 - row];
        std::swap_ranges(glyph.Rows.begin() + 1, glyph.Rows.begin() + 5, glyph.Rows.begin() + 5);
    }
    return font;
}

} // namespace

MAKES(SignFonts)
{
    constexpr int spells = 48;
    FontResource signs{.NominalWidth = 10, .Height = 10, .Baseline = 10, .FirstCharacter = 1, .GlyphFormat = 2};
    for (int spell = 0; spell < spells; spell++)
        signs.Glyphs.push_back(SignOf(spell));
    files.Archive("SPELL.FNT", EncodeFont(signs));
    files.Archive("ALIEN.FNT", EncodeFont(Unreadable(Letters("PUZZLE"))));
}

} // namespace Quillmere::Sample
