/*
 * Lays out runs of text with square letters of known width and checks where lines break, how wide
 * and high they get, and which face draws each letter. A TextLayout is built from runs and a
 * style; lines are then asked for by width and refer to its letters by index. The helpers turn
 * those indices back into text, so that a case can be written as "ab|cd". Later tests cover faces
 * that lack letters, the system's fonts and text cut at its front.
 */
#include "engine/ui/drawing/TextLayout.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareFont.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/Variable.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
/// Each letter is one unit wide, but "W" is two.
TextStyle Plain()
{
    // 100 thousandths of an em at size 10 make one unit.
    auto advances = Advances(" -/abcdefghij…", 100);
    advances['W'] = 200;
    TextStyle style;
    style.font = std::make_shared<const Font>(Font{SquareFont(advances)});
    style.size = 10;
    return style;
}

// The end is exclusive. Letters are those left after blanks are merged, so indices don't count
// bytes or characters of the source text.
std::string Seen(const TextLayout& layout, std::uint32_t begin, std::uint32_t end)
{
    std::string text;
    for (std::uint32_t i = begin; i < end; i++)
        AppendUtf8(text, layout.Letters()[i].code);
    return text;
}

// A bar stands for each break, so an empty line shows as two bars in a row.
std::string Lines(const TextLayout& layout, float width)
{
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.Lines(width))
        lines.push_back(Seen(layout, line.begin, line.end));
    return fmt::format("{}", fmt::join(lines, "|"));
}
} // namespace

TEST(TextLayout, LinesByWhiteSpace)
{
    const struct {
        const char *what, *text;
        float width;
        const char *normal, *noWrap, *pre, *preWrap;
    } cases[] = {
        {"fits", "ab cd", 5, "ab cd", "ab cd", "ab cd", "ab cd"},
        {"wraps at a blank, which then takes no room", "ab cd", 4, "ab|cd", "ab cd", "ab cd", "ab|cd"},
        {"blanks and line feeds", " ab  \n cd ", 9, "ab cd", "ab cd", " ab  | cd ", " ab  | cd "},
        {"all blanks at a wrap", "ab   cd", 3, "ab|cd", "ab cd", "ab   cd", "ab|cd"},
        {"an empty line", "ab\n\ncd", 9, "ab cd", "ab cd", "ab||cd", "ab||cd"},
        {"a line feed at the end begins no line", "ab\n", 9, "ab", "ab", "ab", "ab"},
        {"a long word goes to the next line, then it is cut", "a bcdefgh", 3, "a|bcd|efg|h", "a bcdefgh", "a bcdefgh",
         "a|bcd|efg|h"},
        {"a path is cut behind a slash", "/ab/c/def", 5, "/ab/|c/def", "/ab/c/def", "/ab/c/def", "/ab/|c/def"},
        {"after a hyphen", "ab-cd", 4, "ab-|cd", "ab-cd", "ab-cd", "ab-|cd"},
        {"not after a hyphen that begins a word", "ab -cd", 4, "ab|-cd", "ab -cd", "ab -cd", "ab|-cd"},
        {"a soft hyphen, and a line feed of old", "a\u00AD-b\rc\r\nd", 9, "a-b c d", "a-b c d", "a-b|c|d", "a-b|c|d"},
        {"an accent behind its letter, as in files of some systems", "e\u0301", 9, "é", "é", "é", "é"},
        {"narrower than a letter", "ab", 0.5f, "a|b", "ab", "ab", "a|b"},
        {"nothing", "", 9, "", "", "", ""},
    };
    // With "ab   cd" at width 3, the wrapping columns give "ab|cd", as all blanks at a break drop
    // out. Without wrapping, the merging column keeps one blank and the other keeps three.
    for (const auto& c : cases) {
        const TextRun runs[] = {{c.text}};
        const char* expected[] = {c.normal, c.noWrap, c.pre, c.preWrap};
        for (int i = 0; i < 4; i++) {
            TextStyle style = Plain();
            // Columns 0 and 1 merge blanks and line feeds, 2 and 3 keep them; the first and the
            // last may wrap.
            style.keepsBlanks = i >= 2;
            style.wraps = i == 0 || i == 3;
            EXPECT_EQ(Lines(TextLayout(runs, style), c.width), expected[i]) << c.what;
        }
    }
}

TEST(TextLayout, WidthsAreSumsOfAdvances)
{
    const TextRun runs[] = {{"aWa b-WW"}};
    TextStyle style = Plain();
    const TextLayout layout(runs, style);
    // Three letters W of 2 and five others of 1, the blank and the hyphen included.
    EXPECT_FLOAT_EQ(layout.Widest(), 11);
    // The widest piece that can't be broken: "aWa" and "WW" are 4 each, "b-" only 2.
    EXPECT_FLOAT_EQ(layout.Narrowest(), 4);
    EXPECT_EQ(layout.Lines(layout.Widest()).size(), 1u);
    EXPECT_EQ(layout.Lines(layout.Widest() - 1e-3f).size(), 1u) << "layout adds and takes away, and loses a bit";
    // The blank at the break isn't counted.
    EXPECT_FLOAT_EQ(layout.Lines(5)[0].width, 4);

    style.font->regular->SetAdvance('a', 0.35f);
    // Each of the two letters a grows from 1 to 3.5, which adds 5 to 11.
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Widest(), 16);
    style.wraps = false;
    // Without wrapping the whole text is one piece, so the narrowest is the widest.
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Narrowest(), 16);
}

TEST(TextLayout, PitchIsThatOfTheRegularFaceOrGiven)
{
    TextStyle style = Plain();
    const TextRun runs[] = {{"ab cd"}};
    // The square font's ascent is 0.8 em and its pitch 1 em, at size 10.
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Ascent(), 8);
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Height(2), 20);
    style.linePitch = 7;
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Height(2), 14);
    EXPECT_FLOAT_EQ(TextLayout(runs, style).Ascent(), 8) << "room is taken below the line only";
}

TEST(TextLayout, TheFirstFaceThatHasALetterDrawsIt)
{
    const auto face = [](std::string_view letters) { return SquareFont(Advances(letters, 100)); };
    // The regular face has all three letters, the italic only "i" and the bold only "b". Both
    // fallbacks have "2", so the order between them shows.
    const Font font{face("rib"), face("i"), face("b"), {face("12"), face("2")}};
    TextStyle style = Plain();
    style.font = std::make_shared<const Font>(font);
    style.last = face("L1");
    const struct {
        char letter;
        Emphasis wanted;
        const FontFace* face;
        // What the chosen face can't give by itself and has to be imitated when the letter is
        // drawn. For bold italic there is no face here, so the one that has the letter leaves the
        // other half missing.
        Emphasis missing;
    } cases[] = {
        {'r', {}, font.regular.get(), {}},
        {'i', {.italic = true}, font.italic.get(), {}},
        {'r', {.italic = true}, font.regular.get(), {.italic = true}},
        {'b', {.bold = true}, font.bold.get(), {}},
        {'r', {.bold = true}, font.regular.get(), {.bold = true}},
        {'i', {.bold = true, .italic = true}, font.italic.get(), {.bold = true}},
        {'b', {.bold = true, .italic = true}, font.bold.get(), {.italic = true}},
        {'1', {}, font.fallback[0].get(), {}},
        {'2', {.bold = true}, font.fallback[0].get(), {.bold = true}},
        {'L', {}, style.last.get(), {}},
        {'\x1F', {}, nullptr, {}},
    };
    for (const auto& c : cases) {
        const TextRun runs[] = {{std::string(1, c.letter), {}, c.wanted.bold, c.wanted.italic}};
        const auto letter = TextLayout(runs, style).Letters().at(0);
        EXPECT_EQ(letter.face, c.face) << c.letter;
        EXPECT_TRUE(letter.emphasis == c.missing) << c.letter;
        // A tenth of an em where a face has the letter, half an em where none has.
        EXPECT_FLOAT_EQ(letter.advance, c.face ? 1 : 5) << c.letter;
    }
}

/// A folder's name may be in any script, and the program brings no font for most of them.
TEST(TextLayout, TheSystemsFontsHaveWhatIsMissing)
{
    const TestFolder fonts;
    // The only font folder is the test's own, so fonts installed on the machine can't change the
    // result. The cache is put there as well, and its appearance tells that the search has run.
    WriteFile(fonts / "fonts.conf", fmt::format("<fontconfig><dir>{0}</dir><cachedir>{0}/cache</cachedir></fontconfig>",
                                                static_cast<const Path&>(fonts).string()));
    WriteFile(fonts / "squares.ttf", SquareFontFile(Advances("a龍", 700)));
    WriteFile(fonts / "broken.ttf", "no font");
    // Fontconfig takes its settings from the file named here, so this has to be set before the
    // first search.
    const Variable list("FONTCONFIG_FILE", (fonts / "fonts.conf").c_str());

    TextStyle style = Plain();
    const TextRun runs[] = {{"a龍虎"}};
    EXPECT_EQ(TextLayout(runs, style).Letters()[1].face, nullptr) << "only where a last face is wanted, too";
    style.last = SquareFont(Advances("b", 100));
    style.keepsBlanks = true; // and line feeds, which no font has
    const TextRun plain[] = {{"a\nb"}};
    // The line feed is a letter without a face, yet it must not set off a search.
    EXPECT_EQ(TextLayout(plain, style).Letters().size(), 3u);
    EXPECT_FALSE(std::filesystem::exists(fonts / "cache")) << "they are looked for when a letter is missing";
    const auto letters = TextLayout(runs, style).Letters();
    EXPECT_TRUE(std::filesystem::exists(fonts / "cache"));
    // The system's font has "a", too, with an advance of 7.
    EXPECT_EQ(letters[0].face, style.font->regular.get()) << "the game's own come first";
    // The lines below call the face, so a null one has to end the test here.
    ASSERT_TRUE(letters[1].face);
    EXPECT_FLOAT_EQ(letters[1].advance, 7);
    EXPECT_FALSE(letters[1].face->Rasterize(U'龍', {.pixelsPerEm = 8}).coverage.empty());
    EXPECT_EQ(letters[2].face, nullptr) << "no font has it";
}

TEST(TextLayout, RunsGoOnAcrossAWrap)
{
    const TextRun runs[] = {{"ab "}, {" cd ef"}, {"gh"}};
    const TextLayout layout(runs, Plain());
    // The blanks on both sides of the first border merge into one, which belongs to run 0. A
    // border between runs is no place to break, so "ef" and "gh" stay together although "ab cd"
    // leaves a unit free.
    EXPECT_EQ(Lines(layout, 6), "ab cd|efgh");
    std::string which;
    for (const auto& letter : layout.Letters())
        which += std::to_string(letter.run);
    EXPECT_EQ(which, "0001111122");
}

TEST(TextLayout, TheFrontIsCutUntilTheRestFits)
{
    const TextRun runs[] = {{"abcdefghij"}};
    const TextLayout layout(runs, Plain());
    // The mark takes one unit itself, so 4 units leave room for three letters and the odd half
    // stays empty. The mark stays even where it doesn't fit.
    for (const auto& [width, text] : {std::pair{4.5f, "…hij"}, {4.f, "…hij"}, {1.f, "…"}, {0.5f, "…"}}) {
        const TextLayout cut = layout.CutFront(width);
        EXPECT_EQ(Seen(cut, 0, static_cast<std::uint32_t>(cut.Letters().size())), text) << width;
    }
}
