#include "engine/base/Geometry.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Things.hpp"

// The ring of powers and the signs of the spells.

namespace Quillmere::Sample {

namespace {

// A frame that no screen shows; gems in reach and out of reach, the same for the great ones, chosen; the caster's frame
PICTURES("CASTFACE", {1, 56, 45}, {5, 3, 3}, {1, 56, 45});
DRAW("CASTFACE", 0)
{
    Outline(to, Area{0, 0, to.width, to.height}.Inside(1), Pens::Magic.dark);
}
DRAW("CASTFACE", 1, 5)
{
    constexpr Ramp gems[] = {{132, 137}, {89, 93}, {44, 47}, {41, 44}, {234, 232}};
    const Ramp gem = gems[number - 1];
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

/// A sign in the colour of its school, with a shadow below. The first and the last row stay free for its plaque.
FontGlyph SignOf(int spell, const FontResource& shapes)
{
    constexpr int size = 10;
    constexpr Ramp schools[] = {Pens::Flame, Pens::Spark, Pens::Water, {74, 79}, Pens::Linen, Pens::Straw};
    const Ramp ramp = schools[spell / 8];
    const FontGlyph& shape = *shapes.GlyphFor(spell + 1);
    FontGlyph glyph{.Width = size, .BytesPerRow = size, .PixelFormat = FontPixelFormat::Paletted};
    glyph.Rows.assign(size, Data(size));
    for (int x = 0; x < shape.Width; x++) {
        int lowest = 0;
        for (int y = 0; y < shapes.Height; y++) {
            if (!shape.IsSet(x, y))
                continue;
            lowest = y + 1;
            glyph.Rows[lowest][x] = std::byte{Tone({ramp.At(ramp.Steps() / 2), ramp.light}, 1 - y / 9.0, x, y)};
        }
        if (lowest > 0)
            glyph.Rows[lowest + 1][x] = std::byte{ramp.dark};
    }
    return glyph;
}

} // namespace

MAKES(SignFonts, "signs")
{
    constexpr int spells = 48;
    const FontResource shapes = ReadFont(*sources.Of("signs").at(0));
    FontResource signs{.NominalWidth = 10, .Height = 10, .Baseline = 10, .FirstCharacter = 1, .GlyphFormat = 2};
    const FontGlyph blank{
        .Width = 10, .BytesPerRow = 10, .PixelFormat = FontPixelFormat::Paletted, .Rows{10, Data(10)}};
    signs.Glyphs.assign(SignNumber(spells - 1), blank);
    const auto put = [&](int number, int spell) {
        signs.Glyphs.at(static_cast<std::size_t>(number - 1)) = SignOf(spell, shapes);
    };
    for (int spell = 0; spell < spells; spell++)
        put(SignNumber(spell), spell);
    constexpr std::pair<int, int> lasting[] = {{30, 0}, {31, 2}, {32, 26}, {33, 34}, {34, 35}, {35, 8}};
    for (const auto& [number, spell] : lasting)
        put(number, spell);
    files.Archive("SPELL.FNT", EncodeFont(signs));
    files.Archive("ALIEN.FNT", EncodeFont(Unreadable(Letters("PUZZLE"))));
}

} // namespace Quillmere::Sample
