/*
 * Checks a font face from loading to pixels, and the reading of tagged text into styled runs. Most
 * faces come from SquareFont, whose letters are plain squares with given advances, so that sizes
 * and coverage can be worked out by hand. Metrics are in ems, and only Rasterize turns them into
 * pixels.
 */
#include "engine/ui/drawing/Font.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareFont.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

TEST(FontFace, AdvancesAreEms)
{
    // Advances are given in thousandths of an em. The last code point doesn't fit into 16 bits.
    const auto face = SquareFont({{' ', 250}, {'a', 750}, {0x10330, 1500}});
    EXPECT_FLOAT_EQ(face->Advance(' '), 0.25f);
    EXPECT_FLOAT_EQ(face->Advance('a'), 0.75f);
    EXPECT_FLOAT_EQ(face->Advance(0x10330), 1.5f);
    EXPECT_TRUE(face->Has('a'));
    EXPECT_FALSE(face->Has('b'));
    // A letter the face lacks still takes room, half an em.
    EXPECT_FLOAT_EQ(face->Advance('b'), 0.5f);
    EXPECT_FLOAT_EQ(face->Ascent(), 0.8f);
    EXPECT_FLOAT_EQ(face->LinePitch(), 1);
}

TEST(FontFace, LettersAreDrawnAtTheirExactSize)
{
    const auto face = SquareFont({{' ', 500}, {'a', 750}});
    const auto a = face->Rasterize('a', {.pixelsPerEm = 7, .shift = 0.5f}); // a square of 3.5 pixels, from 0.5 on
    EXPECT_EQ(std::tuple(a.left, a.top, a.width, a.height), std::tuple(0, 4, 4, 4));
    // The square's left column and top row are half covered, so their shared corner gets a quarter
    // of 255, the rest of the row a half, and the next row is full after its first pixel.
    EXPECT_EQ(std::vector(a.coverage.begin(), a.coverage.begin() + 8),
              (std::vector<std::uint8_t>{64, 128, 128, 128, 128, 255, 255, 255}));
    EXPECT_TRUE(face->Rasterize(' ', {.pixelsPerEm = 7}).coverage.empty());
    EXPECT_TRUE(face->Rasterize('b', {.pixelsPerEm = 7}).coverage.empty());

    const auto bold = face->Rasterize('a', {.pixelsPerEm = 24, .emphasis = {.bold = true}});
    // The square is 12 pixels wide and grows to reach from -0.5 to 12.5, which touches the pixels
    // from -1 to 12.
    EXPECT_EQ(std::tuple(bold.left, bold.width), std::tuple(-1, 14)) << "a pixel wider, half of it on each side";
    const auto italic = face->Rasterize('a', {.pixelsPerEm = 20, .emphasis = {.italic = true}});
    // 10 pixels of width and 2 of lean.
    EXPECT_EQ(std::tuple(italic.left, italic.width), std::tuple(0, 12)) << "its top leans by a fifth of its height";
}

TEST(FontFace, LettersMayBeLargerAndStandApart)
{
    const auto face = FontFace::Load(SquareFontFile({{'a', 500}}), "squares.ttf", 2);
    EXPECT_FLOAT_EQ(face->Advance('a'), 1);
    // At 8 pixels per em the scaled square is 8 wide and the new advance 12, so 2 are left on each
    // side.
    face->SetAdvance('a', 1.5f);
    const auto a = face->Rasterize('a', {.pixelsPerEm = 8});
    EXPECT_EQ(std::tuple(a.left, a.width), std::tuple(2, 8)) << "in the middle of 12 pixels";
}

TEST(FontFace, WhatIsNoFontIsMissingAndSaidOnce)
{
    const LogLines log;
    Data cut = SquareFontFile({{'a', 500}});
    cut.resize(200);
    // A bad file gives null and a warning, not an exception, so that other fonts can step in.
    EXPECT_EQ(FontFace::Load(cut, "cut.ttf"), nullptr);
    EXPECT_EQ(FontFace::Load({}, "empty.ttf"), nullptr);
    EXPECT_EQ(log.Text(), "Warning: \"cut.ttf\" is no TrueType font; its letters come from others\n"
                          "Warning: \"empty.ttf\" is no TrueType font; its letters come from others");
}

TEST(FontFace, TheDefaultFontHasTheMarksOfTheScreens)
{
    const std::string_view file = FindEmbedded("DejaVuSans.ttf").value();
    const auto bytes = std::as_bytes(std::span(file));
    const auto face = FontFace::Load({bytes.begin(), bytes.end()}, "default.ttf");
    // Stops here on null, as the loop calls the face.
    ASSERT_NE(face, nullptr);
    for (const char32_t mark : CodePoints("…‹“”·−–—▶"))
        EXPECT_TRUE(face->Has(mark)) << Utf8({&mark, 1});
}

TEST(RunsFromTags, OnlyKnownTagsAreRead)
{
    const Rgba red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    const struct {
        const char* text;
        std::vector<TextRun> runs;
    } cases[] = {
        {"plain", {{"plain"}}},
        {"", {}},
        {"a<b>b<i>c</b>d</i>e", {{"a"}, {"b", {}, true}, {"c", {}, true, true}, {"d", {}, false, true}, {"e"}}},
        {"<color=#ff0000>a<color=#0000FF>b</color>c</color>d", {{"a", red}, {"b", blue}, {"c", red}, {"d"}}},
        {"<color=#ff0000>ab</color><alpha=#00>cd", {{"ab", red}, {"cd", {}, false, false, false, 0}}},
        {"never <u>closed", {{"never "}, {"closed", {}, false, false, true}}},
        {"1 < 2 <size=3>x</size> <B>", {{"1 < 2 <size=3>x</size> <B>"}}},
        {"<color=#ff00>a<color=red>b<alpha=#0>c<b=1>d", {{"<color=#ff00>a<color=red>b<alpha=#0>c<b=1>d"}}},
        {"closes </b> nothing <b", {{"closes </b> nothing <b"}}},
        {"<<b>x", {{"<"}, {"x", {}, true}}},
    };
    // Each tag switches its own property, so closing bold inside italic leaves italic on. Colours
    // nest: after the inner one closes, the outer red is back. What isn't exactly a known tag,
    // such as a capital B or a colour of four digits, stays in the text as it was written.
    for (const auto& c : cases)
        EXPECT_EQ(RunsFromTags(c.text), c.runs) << c.text;
}
