/*
 * Checks how fonts are cut out of their files, first with a whole font that is encoded and read
 * back, then with small files built by hand. The hand-made ones go through one helper, which
 * writes a header, the offsets, the widths and numbered row bytes, so that a wrong cut shows in
 * the numbers. The last test covers what depends on the format byte and the id, and a file of
 * another kind.
 */
#include "game/resources/FontExtractor.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "sample/writer/Fonts.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
struct Header {
    int format = 0xFF;
    int height = 2;
    std::vector<int> offsets;
    int rowBytes = 0; // all of them, numbered from 1
};

FontResource Read(std::string_view id, const Header& header)
{
    ByteWriter file;
    file.Text("FNT:", 4).U32(0).U8(header.format).U8(7).U8(header.height).U8(6).U8('A');
    // The number of letters goes into a single byte, so a case must stay below 256 offsets.
    file.U8(std::ssize(header.offsets)).U16(0).U8(0).U32(0);
    for (const int offset : header.offsets)
        file.U16(offset);
    // Each letter is 5 wide, yet the cases expect rows of one, two and three bytes: the length of
    // a row comes from the offsets and the height, not from this width.
    for (std::size_t i = 0; i < header.offsets.size(); i++)
        file.U8(5);
    for (int i = 1; i <= header.rowBytes; i++)
        file.U8(i);
    Stream stream(file.Take());
    return FontExtractor::Extract(id, stream);
}
} // namespace

TEST(FontExtractor, ReadsAFontAsItWasWritten)
{
    FontResource font;
    font.Id = "GAME.FNT";
    font.PixelWidth = 5;
    font.PixelHeight = 6;
    font.NominalWidth = 8;
    font.Height = 3;
    font.Baseline = 2;
    font.FirstCharacter = 32;
    font.Glyphs = {
        {.Width = 4, .BytesPerRow = 1, .Rows = {Bytes({0x10}), Bytes({0x20}), Bytes({0x30})}},
        {.Width = 12, .BytesPerRow = 2, .Rows = {Bytes({1, 2}), Bytes({3, 4}), Bytes({5, 6})}},
    };
    Stream stream(Sample::EncodeFont(font));
    EXPECT_EQ(FontExtractor::Extract("GAME.FNT", stream), font);
}

// A letter's data go on to the next offset, or to the end of the file for the last one, and are
// shared out evenly among its rows. With offsets 0 and 5 and a height of 2, the first letter has 5
// / 2 = 2 bytes for each row.
TEST(FontExtractor, CutsRowsOutOfOffsetsThatMayBeWrong)
{
    const auto rowsOf = [](const FontResource& font) {
        std::vector<std::vector<Data>> rows;
        for (const FontGlyph& glyph : font.Glyphs)
            rows.push_back(glyph.Rows);
        return rows;
    };
    using Rows = std::vector<std::vector<Data>>;
    // Five bytes for two rows: the last one stays unread.
    EXPECT_EQ(rowsOf(Read("A.FNT", {.offsets = {0, 5}, .rowBytes = 7})),
              (Rows{{Bytes({1, 2}), Bytes({3, 4})}, {Bytes({6}), Bytes({7})}}));
    // The second letter begins before the first, which has no rows then.
    EXPECT_EQ(rowsOf(Read("A.FNT", {.offsets = {2, 0}, .rowBytes = 2})), (Rows{{}, {Bytes({1}), Bytes({2})}}));
    // The first letter reaches beyond the data, the second lies after them.
    EXPECT_EQ(rowsOf(Read("A.FNT", {.offsets = {0, 6}, .rowBytes = 4})), (Rows{{Bytes({1, 2, 3}), Bytes({4})}, {}}));
    // A height of zero must give a letter without rows and not a division by zero.
    EXPECT_EQ(rowsOf(Read("A.FNT", {.height = 0, .offsets = {0}, .rowBytes = 4})), (Rows{{}}));
}

TEST(FontExtractor, KnowsTheKindOfAFont)
{
    const struct {
        std::string_view id;
        int format;
        FontPixelFormat pixels;
        double pixelWidth, pixelHeight;
    } cases[] = {
        {"GAME.FNT", 0xFF, FontPixelFormat::Monochrome, 5, 6},
        {"SPELL.FNT", 0xFE, FontPixelFormat::Paletted, 5, 6},
        {"BOOK.FNT", 0x00, FontPixelFormat::Monochrome, 2, 2.742857142857143},
        {"book.fnt", 0xFF, FontPixelFormat::Monochrome, 2, 2.742857142857143},
    };
    // The format byte decides about the pixels, the id about their size. The book's font gets 2 by
    // 960 / 350 whatever the case of its id, the others 5 by 6.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.id);
        const FontResource font = Read(c.id, {.format = c.format, .offsets = {0}, .rowBytes = 2});
        EXPECT_EQ(font.PixelFormat(), c.pixels);
        EXPECT_EQ(font.Glyphs[0].PixelFormat, c.pixels);
        EXPECT_EQ(font.PixelWidth, c.pixelWidth);
        EXPECT_EQ(font.PixelHeight, c.pixelHeight);
    }
    Stream other(Bytes("PAL:"));
    try {
        FontExtractor::Extract("A.FNT", other);
        FAIL();
    } catch (const Errors::InvalidData& error) {
        EXPECT_STREQ(error.what(), "Invalid tag 'PAL' — expected 'FNT'.");
    }
}
