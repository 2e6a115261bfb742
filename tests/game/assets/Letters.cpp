/*
 * Follows bitmap letters on their ways to the screen: as boxes of ink, as a TrueType file, as
 * letters composed of others and as sprites. Letters are written as Pictures; Draw turns one into
 * a glyph, FontOf gathers glyphs into a font, and PictureOf turns a glyph back so that a failed
 * test shows its shape. The TrueType tests check the built file both by the raw bytes of its
 * tables and through FontFace, which has to draw the pixels that went in.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/GlyphOutlines.hpp"
#include "game/assets/GlyphSynthesis.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

#include <sstream>

using namespace Quillmere;

namespace {
using Picture = std::vector<std::string>; // rows from the top, "#" is ink

// A row is one byte with its leftmost pixel in the highest bit, so ".#." becomes 0x40. A picture
// may therefore be at most 8 wide, and its first row sets the width of the glyph.
FontGlyph Draw(const Picture& rows)
{
    FontGlyph glyph{.Width = static_cast<int>(rows[0].size()), .BytesPerRow = 1};
    for (const std::string& row : rows) {
        int bits = 0;
        for (std::size_t x = 0; x < row.size(); x++)
            bits |= row[x] == '#' ? 0x80 >> x : 0;
        glyph.Rows.push_back(Bytes({bits}));
    }
    return glyph;
}

// The way back from Draw, through IsSet, so it also shows glyphs that are wider than a byte.
Picture PictureOf(const FontGlyph& glyph)
{
    Picture rows;
    for (std::size_t y = 0; y < glyph.Rows.size(); y++) {
        std::string& row = rows.emplace_back();
        for (int x = 0; x < glyph.Width; x++)
            row += glyph.IsSet(x, static_cast<int>(y)) ? '#' : '.';
    }
    return rows;
}

// The map is sorted, so the height comes from the letter with the lowest code, and the pictures of
// one font should be equally high. The letters go to ExtraGlyphs, which leaves the plain range in
// Glyphs empty.
FontResource FontOf(const std::map<char32_t, Picture>& letters)
{
    FontResource font;
    font.Id = "GAME.FNT";
    font.Height = letters.empty() ? 0 : static_cast<int>(letters.begin()->second.size());
    for (const auto& [letter, rows] : letters)
        font.ExtraGlyphs[static_cast<int>(letter)] = Draw(rows);
    return font;
}

/// A number in a table of a TrueType file.
int NumberIn(const Data& file, std::string_view table, std::size_t at)
{
    // TrueType stores its numbers with the high byte first.
    const auto number = [&](std::size_t place) {
        return std::to_integer<int>(file[place]) << 8 | std::to_integer<int>(file[place + 1]);
    };
    // The table directory starts at byte 12 and has 16 bytes per entry: a tag of four letters
    // first, and the table's offset 8 bytes into the entry. Only a match ends the loop, so the
    // table has to exist. The cast to 16 signed bits lets a descent come out negative.
    for (std::size_t entry = 12;; entry += 16) {
        if (std::equal(table.begin(), table.end(), reinterpret_cast<const char*>(&file[entry])))
            return static_cast<std::int16_t>(
                number(static_cast<std::size_t>(number(entry + 8) << 16 | number(entry + 10)) + at));
    }
}

// Seven rows of ink above a blank one: the feet stand on the baseline, and one row is left for
// what hangs below it.
const Picture Capital = {".#.", "#.#", "#.#", "###", "#.#", "#.#", "#.#", "..."};
} // namespace

TEST(GlyphOutlines, EqualRunsAboveEachOtherAreOneBox)
{
    using Boxes = std::vector<GlyphOutlines::InkBox>;
    // A box is left, right, top and bottom, with right and bottom just past the ink. Runs are
    // joined downwards only when both ends agree, so the L becomes a stem {0, 1, 0, 2} and a foot
    // {0, 3, 2, 3}.
    const struct {
        Picture letter;
        Boxes boxes;
    } cases[] = {
        {{"##", "##"}, {{0, 2, 0, 2}}},
        {{".#.", "###", ".#."}, {{1, 2, 0, 1}, {0, 3, 1, 2}, {1, 2, 2, 3}}},
        {{"#..", "#..", "###"}, {{0, 1, 0, 2}, {0, 3, 2, 3}}},
        {{"#.#", "#.#", "..#"}, {{0, 1, 0, 2}, {2, 3, 0, 3}}},
        {{"...", "...", "..."}, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GlyphOutlines::Boxes(Draw(c.letter), static_cast<int>(c.letter.size())), c.boxes) << c.letter[0];
}

TEST(FntTrueType, MeasuresLettersFromTheFeetOfCapitals)
{
    FontResource font = FontOf({{'A', Capital}});
    const auto metrics = [&] {
        const Data file = FntTrueType::Build(font, "Game");
        // At these places stand the units per em, the ascent and the descent.
        return std::array{NumberIn(file, "head", 18), NumberIn(file, "hhea", 4), NumberIn(file, "hhea", 6)};
    };
    // A pixel is 128 units and the em 9 pixels, 1152. The capital rises 7 pixels above its feet,
    // 896, and the one row below them gives -128.
    EXPECT_EQ(metrics(), (std::array{1152, 896, -128}));
    font.PixelWidth = 5;
    font.PixelHeight = 6;
    // Pixels of 5 by 6 stretch the heights by 1.2 and leave the em alone: 1075.2 and -153.6, both
    // rounded.
    EXPECT_EQ(metrics(), (std::array{1152, 1075, -154}));
}

TEST(FntTrueType, IsAFontThatDrawsTheSamePixels)
{
    const Picture ring = {"####", "#..#", "#..#", "####", "....", "....", "....", "...."};
    const Data file = FntTrueType::Build(FontOf({{'A', Capital}, {'B', Capital}, {U'𠀋', ring}}), "Old Game");
    // The 32-bit words of a sound TrueType file, high byte first, add up to the fixed number
    // below, because the file carries a correction for it. The sum is meant to wrap.
    std::uint32_t sum = 0;
    for (std::size_t i = 0; i < file.size(); i++)
        sum += std::to_integer<std::uint32_t>(file[i]) << (24 - 8 * (i % 4));
    EXPECT_EQ(sum, 0xB1B0AFBA);

    const auto face = Ui::FontFace::Load(file, "old game");
    ASSERT_TRUE(face);
    EXPECT_TRUE(face->Has('B'));
    EXPECT_FALSE(face->Has('C'));
    EXPECT_FLOAT_EQ(face->Advance(U'𠀋'), 4.f / 9);

    const auto drawn = face->Rasterize(U'𠀋', {.pixelsPerEm = 9}); // a pixel each
    // The ring begins in the top row, 7 above the baseline, and the drawing holds only its four
    // rows with ink.
    EXPECT_EQ(drawn.top, 7);
    Picture rows;
    for (int y = 0; y < drawn.height; y++) {
        std::string& row = rows.emplace_back();
        for (int x = 0; x < drawn.width; x++)
            row += drawn.coverage[y * drawn.width + x] > 127 ? '#' : '.';
    }
    EXPECT_EQ(rows, Picture(ring.begin(), ring.begin() + 4));
}

/// A translator may bring along letters for the whole world, more than such a file can hold.
TEST(FntTrueType, KeepsTheLettersThatItCanHold)
{
    FontResource font = FontOf({{'A', Capital}});
    // These are 0x14E00 - 0x4E00 + 1 = 65537 letters, more than the 16 bits of a TrueType glyph
    // number can tell apart. Some have to go, but the letter drawn below must not be among them.
    for (int code = 0x4E00; code <= 0x14E00; code++)
        font.ExtraGlyphs[code] = *font.GlyphFor('A');
    const auto face = Ui::FontFace::Load(FntTrueType::Build(font, "Large"), "large");
    ASSERT_TRUE(face);
    EXPECT_GT(face->Rasterize(U'龍', {.pixelsPerEm = 9}).height, 0);
}

TEST(FntTrueType, OtherFonts)
{
    // Even a font without letters has to give a file that loads.
    EXPECT_TRUE(Ui::FontFace::Load(FntTrueType::Build(FontOf({}), "Empty"), "empty"));

    FontResource colored = FontOf({{'A', Capital}});
    colored.GlyphFormat = 2;
    try {
        FntTrueType::Build(colored, "Game");
        FAIL();
    } catch (const Errors::Argument& error) {
        EXPECT_STREQ(error.what(), "GAME.FNT is not a monochrome font.");
    }
}

TEST(GlyphSynthesis, MakesLettersOfThoseThatAreThere)
{
    // Seven rows each, the last one blank. Above its ink e has two free rows, u has three and A
    // has none, which decides how a mark finds its place.
    const FontResource font = FontOf({
        {'A', {"###", "#.#", "#.#", "###", "#.#", "#.#", "..."}},
        {'B', {"####.", "##..#", "####.", "##..#", "##..#", "####.", "....."}},
        {'a', {"....", "....", "###.", "..#.", "###.", "###.", "...."}},
        {'c', {"...", "...", "###", "#..", "#..", "###", "..."}},
        {'e', {"...", "...", "###", "###", "#..", "###", "..."}},
        {'i', {".", "#", ".", "#", "#", "#", "."}},
        {'l', {".#.", ".#.", ".#.", ".#.", ".#.", ".#.", "..."}},
        {'o', {"....", "....", "####", "#..#", "#..#", "####", "...."}},
        {'u', {"...", "...", "...", "#.#", "#.#", "###", "..."}},
        {'.', {".", ".", ".", ".", ".", "#", "."}},
    });
    // Ä squeezes the six rows of A into four, for the dots and the gap below them. æ is 5 wide:
    // the blank column of a is dropped, and of 3 + 3 columns of ink one is shared.
    const struct {
        const char* what;
        char32_t letter;
        Picture rows;
    } cases[] = {
        {"a mark touches the letter when there is no row between them",
         U'é',
         {".#.", "#..", "###", "###", "#..", "###", "..."}},
        {"a blank row where there is room", U'ú', {".#.", "#..", "...", "#.#", "#.#", "###", "..."}},
        {"a capital gets lower and keeps its bar", U'Ä', {"#.#", "...", "###", "#.#", "###", "#.#", "..."}},
        {"the dot makes room", U'í', {".#", "#.", "..", "#.", "#.", "#.", ".."}},
        {"below, cut off at the end", U'ç', {"...", "...", "###", "#..", "#..", "###", ".#."}},
        {"two marks above each other", U'ǖ', {"###", "#.#", "...", "#.#", "#.#", "###", "..."}},
        {"two letters share a column", U'æ', {".....", ".....", "#####", "..###", "###..", "#####", "....."}},
        {"a bar across the stem", U'ł', {".#.", ".#.", ".#.", "###", ".#.", ".#.", "..."}},
        {"a line through the ring", U'ø', {"....", "....", "####", "#.##", "##.#", "####", "...."}},
        {"side by side", U'…', {"...", "...", "...", "...", "...", "###", "..."}},
        {"a B that opens", U'ß', {".###.", "##..#", "##.#.", "##..#", "##..#", "##.#.", "....."}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // A copy for each case, so that a letter made for one can't serve the next.
        FontResource more = font;
        EXPECT_EQ(GlyphSynthesis::AddComposed(more, {&c.letter, 1}), U"");
        const FontGlyph* const glyph = more.GlyphFor(static_cast<int>(c.letter));
        ASSERT_TRUE(glyph);
        EXPECT_EQ(PictureOf(*glyph), c.rows);
    }
}

TEST(OrvResourceProvider, OldFontsDrawTheLettersThatTextsAskFor)
{
    Assets assets;
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    assets.providers.push_back(std::make_shared<OrvResourceProvider>(assets, files));
    assets.locators.push_back(std::make_shared<OrvResourceLocator>(files));
    // Loading alone has to bring é within reach under its Unicode number.
    const auto font = assets.Load<const FontResource>("GAME.FNT").Result();
    ASSERT_TRUE(font);
    EXPECT_TRUE(font->GlyphFor('A') && font->GlyphFor(U'é'));
    EXPECT_FALSE(font->GlyphFor(0xA0)) << "an á stood there";
}

TEST(GlyphSynthesis, NamesWhatItCannotMake)
{
    FontResource font = FontOf({{'e', {"###", "#..", "###"}}, {U'ë', {"#.#", "...", "###"}}});
    font.FirstCharacter = 0x90; // a blank that only holds the place
    font.Glyphs = {Draw({"."})};
    // What can't be made comes back once each, in the order asked. The line break is passed over,
    // ß lacks a B, and the blank at 0x90 counts as missing. é is made from e, while ë is there
    // already and keeps its own picture, blank row included.
    EXPECT_EQ(GlyphSynthesis::AddComposed(font, U"\n\u0090ßëéß中é😀\u202Fı"), U"\u0090ß中😀\u202Fı");
    EXPECT_EQ(PictureOf(font.ExtraGlyphs[U'ë'])[1], "...");
    EXPECT_TRUE(font.ExtraGlyphs.contains(U'é'));
}

TEST(FontGlyphConverter, DrawsPixelsAsBlocks)
{
    FontResource font = FontOf({{'i', {"#", "."}}, {'-', {"", ""}}});
    font.PixelWidth = 2.5; // 2: halves go to the even neighbour
    // This would round to 0, but a pixel stays at least 1 high, so the two rows of i make an image
    // of 2 by 2.
    font.PixelHeight = 0.4;
    const auto sprites = FontGlyphConverter::ToSprites(font, White);
    // The other letter has rows without any width and gets no sprite.
    ASSERT_EQ(sprites.size(), 1u);
    constexpr Pixel white{255, 255, 255, 255};
    const Image& image = sprites.at('i').texture->Pixels();
    EXPECT_EQ(image.width, 2);
    EXPECT_EQ(image.pixels, (std::vector{Pixel{}, Pixel{}, white, white})); // from the bottom

    // Here a pixel is a whole byte: 0 is a hole, and 9 picks colour 9 of the palette. Without a
    // palette the ink takes the plain colour that is passed in.
    FontGlyph colored{.Width = 2, .BytesPerRow = 2, .PixelFormat = FontPixelFormat::Paletted, .Rows = {Bytes({0, 9})}};
    const PaletteResource greys;
    font.PixelWidth = 1;
    const auto pixels = [&](const PaletteResource* palette) {
        return FontGlyphConverter::ToSprite(font, colored, White, palette)->texture->Pixels().pixels;
    };
    EXPECT_EQ(pixels(&greys), (std::vector{Pixel{}, Pixel{9, 9, 9, 255}}));
    EXPECT_EQ(pixels(nullptr), (std::vector{Pixel{}, white}));
}
