/*
 * Checks how a bitmap font answers for pixels, characters and its baseline. Glyphs are read bit by
 * bit or byte by byte, depending on their pixel format. The font looks characters up in a run that
 * begins at FirstCharacter and in a map of extra glyphs, and derives the baseline from the ink of
 * its capitals.
 */
#include "game/records/FontResource.hpp"

#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// A letter with one pixel of ink, in the given row.
FontGlyph InkIn(int row)
{
    // Four rows of one byte each; a row of -1 leaves them all blank, and 0x10 sets the pixel at x
    // = 3.
    FontGlyph glyph{.Width = 8, .BytesPerRow = 1, .Rows = std::vector<Data>(4, Bytes({0}))};
    if (row >= 0)
        glyph.Rows[row] = Bytes({0x10});
    return glyph;
}
} // namespace

TEST(FontGlyph, HasPixelsOnlyWhereItHasData)
{
    // The top bit is the leftmost pixel, so 0x81 inks x = 0 and x = 7. The width of 12 promises
    // more than one byte holds, and the pixels from 8 on must read as blank.
    const FontGlyph ink{.Width = 12, .BytesPerRow = 1, .Rows = {Bytes({0x81})}};
    std::string row;
    for (int x = -1; x < 13; x++)
        row += ink.IsSet(x, 0) ? '#' : '.';
    EXPECT_EQ(row, ".#......#.....");
    EXPECT_EQ(ink.PixelAt(0, 1), 0);
    EXPECT_EQ(ink.PixelAt(0, -1), 0);

    // Paletted glyphs take a whole byte per pixel. The row is one byte short of its three, so
    // pixel 2 reads as 0.
    const FontGlyph colored{
        .Width = 3, .BytesPerRow = 3, .PixelFormat = FontPixelFormat::Paletted, .Rows = {Bytes({0, 200})}};
    EXPECT_EQ(colored.PixelAt(1, 0), 200);
    EXPECT_EQ(colored.PixelAt(2, 0), 0);
}

TEST(FontResource, LetsAnExtraGlyphReplaceAnOldOne)
{
    FontResource font;
    font.FirstCharacter = 65;
    font.Glyphs = {InkIn(0), InkIn(1)};
    // Character 66 is in both places and the extra one wins. The lookups compare addresses, so the
    // font must hand out its own glyphs and not copies.
    font.ExtraGlyphs = {{66, InkIn(2)}, {0x141, InkIn(3)}};
    EXPECT_EQ(font.GlyphFor(64), nullptr);
    EXPECT_EQ(font.GlyphFor(65), &font.Glyphs[0]);
    EXPECT_EQ(font.GlyphFor(66), &font.ExtraGlyphs[66]);
    EXPECT_EQ(font.GlyphFor(67), nullptr);
    const std::map<int, const FontGlyph*> all = {
        {65, &font.Glyphs[0]}, {66, &font.ExtraGlyphs[66]}, {0x141, &font.ExtraGlyphs[0x141]}};
    EXPECT_EQ(font.AllGlyphs(), all);
}

TEST(FontResource, StandsOnTheFeetOfMostCapitals)
{
    const struct {
        const char* what;
        std::vector<int> lowestInk; // of A, B, C and so on; -1 for none
        int baseline;
    } cases[] = {
        {"most", {1, 2, 2}, 3},
        {"the earlier capital decides a draw", {2, 1, 1, 2}, 3},
        {"no ink at all", {-1, -1}, 4},
        {"no capitals", {}, 4},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The baseline is one below the row where the lowest ink falls most often: rows 1, 2, 2
        // give 2 + 1 = 3. Without ink or capitals it falls back to the height of 4.
        FontResource font;
        font.Height = 4;
        font.FirstCharacter = 'A';
        for (const int row : c.lowestInk)
            font.Glyphs.push_back(InkIn(row));
        EXPECT_EQ(font.CapitalBaseline(), c.baseline);
    }
}
