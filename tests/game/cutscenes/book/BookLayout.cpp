/*
 * Checks how book text is broken into lines and spread over pages. BookLayout::Of fills one page
 * from a given place in the text and returns the lines with the place where the next page goes on,
 * so a whole book is read by handing each Next to the following call. The small tests use a font
 * of equal letters, which lets widths be counted by hand; the last two follow entire page chains,
 * through damaged pages and through the books of the sample game, and compare the letters read
 * with those put in.
 */
#include "game/cutscenes/book/BookLayout.hpp"

#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// Letters 10 wide and 20 high, blanks too.
FontResource Squares()
{
    // Sizes in the layout are font units times the pixel size: 4 * 2.5 makes the width of 10, and
    // 10 * 2 the height of 20.
    FontResource font{.PixelWidth = 2.5, .PixelHeight = 2, .Height = 10, .FirstCharacter = ' '};
    font.Glyphs.assign('z' - ' ' + 1, {.Width = 4});
    return font;
}

Paragraph Words(std::string text)
{
    return {.LineSpacing = 20, .TextSegments = {{.Text = std::move(text)}}};
}

std::string TextOf(const BookLine& line)
{
    std::string text;
    for (const TextSegment& segment : line.TextSegments)
        text += segment.Text;
    return text;
}

/// "first line|second line"
std::string LinesOf(const BookLayout& layout)
{
    std::string text;
    // The bar is added only once there is text, so a layout without lines and one with a single
    // empty line both give an empty string.
    for (const BookLine& line : layout.Lines)
        text += (text.empty() ? "" : "|") + TextOf(line);
    return text;
}

/// The letters of all pages, without blanks. Follows the pages as a reader does, who gives up after a thousand.
std::string ReadOn(const std::vector<Page>& pages, const FontResource& font, bool& isWhole)
{
    // A BookPlace counts paragraphs through the whole book rather than within a page, so the
    // paragraphs of all pages are joined into one list, in stored order, before the first layout.
    std::vector<Paragraph> text;
    for (const Page& page : pages)
        text.insert(text.end(), page.Paragraphs.begin(), page.Paragraphs.end());
    std::string read;
    const Page* page = pages.data();
    BookPlace place;
    isWhole = false;
    // The limit ends a ring of pages on which the place no longer advances. In that case, or when
    // the chain of pages stops early, isWhole stays false.
    for (int i = 0; i < 1000 && page; i++) {
        const BookLayout layout = BookLayout::Of(*page, text, place, font, font);
        for (const BookLine& line : layout.Lines)
            read += TextOf(line);
        place = layout.Next;
        isWhole = place == BookPlace{static_cast<int>(text.size()), 0};
        if (isWhole)
            break;
        // Pages are followed by number, not by position in the vector; a number that no page has
        // ends the reading.
        const auto next = std::ranges::find(pages, page->NextPageNumber, &Page::PageNumber);
        page = next == pages.end() ? nullptr : &*next;
    }
    // Blanks at a line break are dropped by the layout, so a text can only be compared without
    // them.
    std::erase(read, ' ');
    return read;
}
} // namespace

TEST(BookLayout, BreaksLinesWhereTheOldBookDid)
{
    struct Case {
        const char* text;
        int width;
        const char* lines;
        int indent = 0;
    };
    // At 10 a letter, "the lamp" needs exactly 80: it fits in 80 and breaks at 79, or when an
    // indent of 10 takes room away. A line may also break after a hyphen or after dots, and a word
    // wider than the line is cut where the room ends, every four letters at 40.
    const Case cases[] = {
        {"the lamp is out", 80, "the lamp|is out"},
        {"the lamp is out", 79, "the|lamp is|out"},
        {"a half-burnt wick", 80, "a half-|burnt|wick"},
        {"so dark...indeed", 110, "so dark...|indeed"},
        {"two   blanks", 60, "two|blanks"},
        {"unspeakable", 40, "unsp|eaka|ble"},
        {"the lamp", 80, "the|lamp", 10},
        {"", 80, ""},
    };
    const FontResource font = Squares();
    for (const Case& c : cases) {
        Paragraph words = Words(c.text);
        words.StartIndent = c.indent;
        const BookLayout layout = BookLayout::Of({.Width = c.width, .Height = 500}, {{words}}, {}, font, font);
        EXPECT_EQ(LinesOf(layout), c.lines) << c.text << ", " << c.width;
        EXPECT_EQ(layout.Next, (BookPlace{1, 0}));
    }
}

TEST(BookLayout, GoesOnWhereThePageBeforeEnded)
{
    const FontResource font = Squares();
    const std::vector<Paragraph> text{Words("one two three four"), Words("five")};
    // Two lines of 20 fit into 46, a third would need 60. The first page therefore ends inside
    // paragraph 0, and its Next must point into the middle of that paragraph.
    const Page page{.Width = 50, .Height = 46};
    const BookLayout first = BookLayout::Of(page, text, {}, font, font);
    EXPECT_EQ(LinesOf(first), "one|two");
    const BookLayout second = BookLayout::Of(page, text, first.Next, font, font);
    EXPECT_EQ(LinesOf(second), "three|four");
    EXPECT_EQ(second.Next, (BookPlace{1, 0})) << "a paragraph without room for a line";
    EXPECT_EQ(LinesOf(BookLayout::Of(page, text, second.Next, font, font)), "five");
}

TEST(BookLayout, NumbersBelowZeroLiftAParagraphAndGiveItsFirstLineRoom)
{
    const FontResource font = Squares();
    Paragraph words = Words("the lamp");
    words.YOffset = -10;
    words.StartIndent = -10;
    // "the lamp" is 80 wide and the page only 70; the indent of -10 gives the first line the
    // missing room. Its rectangle still starts at 100 and is 70 wide, while the paragraph's offset
    // moves it up from 100 to 90.
    const BookLayout layout =
        BookLayout::Of({.XOffset = 100, .YOffset = 100, .Width = 70, .Height = 500}, {{words}}, {}, font, font);
    EXPECT_EQ(LinesOf(layout), "the lamp");
    EXPECT_EQ(layout.Lines[0].Place, (Rect{100, 90, 70, 20}));
}

TEST(BookLayout, KeepsClearOfPictures)
{
    const FontResource font = Squares();
    // Reserved areas hold left, top, right and bottom, with the last pixel included: a right edge
    // of 149 lets text begin at 150. The lines at 100 and 120 touch the picture, which ends at
    // 130, and get the remaining 50; the line at 140 has the full 100 again.
    const Page page{
        .XOffset = 100, .YOffset = 100, .Width = 100, .Height = 500, .ReservedAreas = {{100, 100, 149, 130}}};
    const BookLayout beside = BookLayout::Of(page, {{Words("ab cd ef gh ij kl")}}, {}, font, font);
    EXPECT_EQ(LinesOf(beside), "ab cd|ef gh|ij kl");
    EXPECT_EQ(beside.Lines[0].Place, (Rect{150, 100, 50, 20}));
    EXPECT_EQ(beside.Lines[2].Place, (Rect{100, 140, 100, 20}));

    Paragraph indented = Words("ab cd ef");
    // The indent leaves 100 - 60 = 40, too little for "ab cd" at 50, although the room beside the
    // picture would hold it.
    indented.StartIndent = 60;
    const BookLayout narrow = BookLayout::Of(page, {{indented}}, {}, font, font);
    EXPECT_EQ(LinesOf(narrow), "ab|cd ef") << "it breaks where it would without the picture";
    EXPECT_EQ(narrow.Lines[0].Place.x, 150) << "and begins beside it";

    Page blocked = page;
    // The picture is wider than the page, so lines move down by whole line heights, from 100 over
    // 120 to 140, instead of starting right below it at 131.
    blocked.ReservedAreas = {{100, 100, 400, 130}};
    const BookLayout below = BookLayout::Of(blocked, {{Words("ab")}}, {}, font, font);
    EXPECT_EQ(below.Lines[0].Place.y, 140);

    blocked.ReservedAreas = {{100, 140, 400, 600}};
    const BookLayout above = BookLayout::Of(blocked, {{Words("ab cd ef gh ij kl mn op qr")}}, {}, font, font);
    EXPECT_EQ(LinesOf(above), "ab cd ef|gh ij kl") << "no letter on the picture below";
    blocked.ReservedAreas = {{100, 100, 400, 600}};
    EXPECT_EQ(LinesOf(BookLayout::Of(blocked, {{Words("ab")}}, {}, font, font)), "") << "nor on one of the whole page";
}

TEST(BookLayout, StretchesAllLinesOfAJustifiedParagraphButTheLast)
{
    const FontResource font = Squares();
    Paragraph words = Words("one two three four");
    words.Alignment = TextAlignment::Justify;
    // Three lines of 20 fit into 66. The last line on this page is not the last of its paragraph
    // and must stay justified; only "four", on the next page, falls back to the left.
    const BookLayout layout = BookLayout::Of({.Width = 50, .Height = 66}, {{words}}, {}, font, font);
    ASSERT_EQ(layout.Lines.size(), 3) << "the fourth is on the next page";
    EXPECT_EQ(layout.Lines[2].Alignment, TextAlignment::Justify);
    const BookLayout rest = BookLayout::Of({.Width = 50, .Height = 66}, {{words}}, layout.Next, font, font);
    EXPECT_EQ(rest.Lines[0].Alignment, TextAlignment::Left);
}

TEST(BookLayout, StylesBelongToLetters)
{
    const FontResource font = Squares();
    Paragraph words = Words("we *had");
    // Replaces the text given to Words, which here only supplies the line spacing. The line break
    // falls inside the bold segment and splits it, while the "!" stays with its word although
    // another segment begins there.
    words.TextSegments = {{.Text = "we "}, {.FontStyle = FontStyle::Bold, .Text = "had sältz"}, {.Text = "!"}};
    const BookLayout layout = BookLayout::Of({.Width = 70, .Height = 100}, {{words}}, {}, font, font);
    ASSERT_EQ(layout.Lines.size(), 2);
    EXPECT_EQ(layout.Lines[1].TextSegments,
              (std::vector<TextSegment>{{.FontStyle = FontStyle::Bold, .Text = "sältz"}, {.Text = "!"}}));
}

TEST(BookLayout, BrokenPagesCanBeReadToTheEnd)
{
    const std::string words = "The lamp had burned for as long as anybody remembered.";
    const auto page = [&](Page page) {
        // ReadOn comes back to this same page until the text is used up, so each visit has to
        // place at least something. The sentence has 54 characters, so even one per visit stays
        // far below the limit of a thousand.
        page.PageNumber = page.NextPageNumber = 1; // a ring
        if (page.Paragraphs.empty())
            page.Paragraphs = {Words(words)};
        return page;
    };
    Paragraph flat = Words(words), high = Words(words), narrow = Words(words);
    // Without line spacing the lines do not move down by themselves, so the page height alone
    // cannot be relied on to end the page.
    flat.LineSpacing = 0;
    narrow.XOffset = narrow.Width = 300;
    constexpr int most = std::numeric_limits<int>::max();
    // Starts about a billion above the page, under a picture that reaches down to 99. Moving down
    // 20 at a time would take over fifty million steps to get clear of it. Half the largest int
    // leaves room for adding offsets.
    high.YOffset = -most / 2;
    const std::pair<const char*, Page> cases[] = {
        {"no size", page({})},
        {"no width", page({.Height = 500})},
        {"a slit", page({.Width = 1, .Height = 1})},
        {"below zero", page({.XOffset = -most, .YOffset = -most, .Width = -5, .Height = -5})},
        {"far above a picture",
         page({.Width = 500, .Height = 500, .ReservedAreas = {{0, -most, most, 99}}, .Paragraphs = {high}})},
        {"lines without height", page({.Width = 500, .Height = 500, .Paragraphs = {flat}})},
        {"margins meet", page({.Width = 500, .Height = 500, .Paragraphs = {narrow}})},
    };
    std::string letters = words;
    std::erase(letters, ' ');
    for (const auto& [name, broken] : cases) {
        bool isWhole = false;
        EXPECT_EQ(ReadOn({broken}, Squares(), isWhole), letters) << name;
        EXPECT_TRUE(isWhole) << name;
    }
}

TEST(BookLayout, NoLetterOfABookIsLostOrComesTwice)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame().string());
    const auto font = files->GetResource<FontResource>("BOOK.FNT");
    int books = 0;
    for (const auto& [name, place] : files->GetDictionary()) {
        if (!name.ends_with(".BOK"))
            continue;
        const auto book = files->GetResource<BookResource>(name);
        std::string letters;
        // Collects the letters in stored order, the same order in which ReadOn joins the
        // paragraphs, whatever way the page numbers lead.
        for (const Page& page : book->Pages) {
            for (const Paragraph& paragraph : page.Paragraphs) {
                for (const TextSegment& segment : paragraph.TextSegments)
                    letters += segment.Text;
            }
        }
        std::erase(letters, ' ');
        bool isWhole = false;
        EXPECT_EQ(ReadOn(book->Pages, *font, isWhole), letters) << name;
        // Equal letters alone do not show that the layout also reported the end of the text as its
        // next place.
        EXPECT_TRUE(isWhole) << name;
        books++;
    }
    // Without this the test would pass even if the dictionary listed no books and the loop
    // compared nothing.
    EXPECT_GT(books, 2);
}
