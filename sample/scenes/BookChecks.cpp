/*
 * Checks the finished book and credits files and collects what is wrong as lines of text. The
 * check of a book builds a Flow from all its paragraphs, then goes through the pages in order: it
 * tests each page against the state of the flow and only then fills it. Flow keeps one position
 * across pages, so the pages must be filled one after the other, each once. It points into the
 * book, which must outlive it.
 */
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

namespace {

/// Lays a book's text out roughly as the game does: it flows from page to page.
class Flow {
public:
    Flow(const BookResource& book, const FontResource& font) : _font(font)
    {
        for (const Page& page : book.Pages) {
            for (const Paragraph& paragraph : page.Paragraphs)
                _paragraphs.push_back({&paragraph, WordsOf(paragraph)});
        }
    }

    bool AtEnd() const { return _next == _paragraphs.size(); }
    // True only while no line of the paragraph has been laid. The paragraph is known by its
    // address, so a copy with the same text doesn't count.
    bool IsBefore(const Paragraph& paragraph) const
    {
        return !AtEnd() && _paragraphs[_next].paragraph == &paragraph && _paragraphs[_next].isFresh;
    }

    // Lays lines until the next one would not fit, then returns with the position still on the
    // paragraph that was cut, so the next page goes on there. With a height of 257, a spacing of
    // 14 and 7 above the first paragraph, lines start at 7, 21 and so on up to 231, which makes
    // 17.
    void Fill(const Page& page)
    {
        constexpr int slack = 6;
        for (int top = 0; !AtEnd(); _next++) {
            Flowing& flowing = _paragraphs[_next];
            const int spacing = flowing.paragraph->LineSpacing;
            // A paragraph that goes on from the page before gets no gap. One that found no room
            // for its first line is still fresh and gets it on the next page.
            top += flowing.isFresh ? flowing.paragraph->InterParagraphSpacing : 0;
            while (!flowing.words.empty()) {
                if (top + spacing + slack > page.Height)
                    return;
                FillLine(flowing, WidthAt(page, top, spacing));
                top += spacing;
            }
        }
    }

private:
    struct Flowing {
        const Paragraph* paragraph;
        std::vector<int> words; // widths of the words that are left, the last word first
        bool isFresh = true;
    };

    std::vector<int> WordsOf(const Paragraph& paragraph) const
    {
        // Starting with one word of no width makes an empty paragraph take a line too. A word may
        // run on from one segment into the next, since only spaces part words.
        std::vector<int> words{0};
        for (const TextSegment& segment : paragraph.TextSegments) {
            for (const char32_t letter : CodePoints(segment.Text)) {
                if (letter == U' ')
                    words.push_back(0);
                else
                    words.back() += WidthOf(letter);
            }
        }
        // Reversed, so that FillLine can take the next word cheaply from the end.
        std::reverse(words.begin(), words.end());
        return words;
    }

    int WidthOf(char32_t letter) const
    {
        const FontGlyph* glyph = _font.GlyphFor(letter);
        return glyph ? RoundEven(glyph->Width * _font.PixelWidth) : 0;
    }

    /// Capitals push the lines beside them to the right.
    static int WidthAt(const Page& page, int top, int spacing)
    {
        // Areas count from the screen's corner and lines from the page's, hence the offsets. A
        // line that merely touches an area's upper or lower edge keeps its full width.
        int left = 0;
        for (const ReservedArea& area : page.ReservedAreas) {
            if (page.YOffset + top < area.Y2 && page.YOffset + top + spacing > area.Y)
                left = std::max(left, area.X2 - page.XOffset + 1);
        }
        return page.Width - left;
    }

    void FillLine(Flowing& flowing, int width) const
    {
        flowing.isFresh = false;
        // The first word is taken even if it is too wide, or Fill would never get on. With a width
        // of 100, spaces of 5 and words of 40, 30 and 30, two words fit: 100 - 45 - 35 leaves 20.
        // The list must not be empty here.
        do {
            width -= flowing.words.back() + WidthOf(U' ');
            flowing.words.pop_back();
        } while (!flowing.words.empty() && flowing.words.back() <= width);
    }

    const FontResource& _font;
    std::vector<Flowing> _paragraphs;
    std::size_t _next = 0;
};

CHECKS(Books)
{
    const auto font = folder.files->GetResource<FontResource>("BOOK.FNT");
    const std::size_t pictures = folder.files->GetResource<ImageSet>("BOOK.BMX")->Images.size();
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        if (!name.ends_with(".BOK"))
            continue;
        const auto book = folder.files->GetResource<BookResource>(name);
        Flow flow(*book, *font);
        for (const Page& page : book->Pages) {
            // The cast turns a negative number into a huge one, so that one is reported as well.
            for (const BookImage& image : page.Images)
                if (static_cast<std::size_t>(image.ImageNumber) >= pictures)
                    found.faults.push_back(fmt::format("{}: there is no picture {}", name, image.ImageNumber));
            // A page without text is fine as long as it shows a picture.
            if (flow.AtEnd() && page.Images.empty())
                found.faults.push_back(fmt::format("{}: the text ends before page {}", name, page.PageNumber));
            // The capital belongs to the page's first paragraph, so that one must start at the top
            // of this very page and not be pushed on by earlier text.
            if (!page.ReservedAreas.empty() && !flow.IsBefore(page.Paragraphs.front()))
                found.faults.push_back(fmt::format("{}: page {} has a capital of another text", name, page.PageNumber));
            flow.Fill(page);
        }
        if (!flow.AtEnd())
            found.faults.push_back(name + ": the text is longer than its pages");
    }
}

// Rarely, the credits have a line more, and names sparkle
CHECKS(Credits)
{
    const auto credits = folder.files->GetResource<CreditsData>("CRED.DAT");
    // An empty list has none of either, so it gives both faults.
    if (std::ranges::none_of(credits->Lines, &CreditLine::RareReveal))
        found.faults.push_back("CRED.DAT: no line is rare");
    if (std::ranges::none_of(credits->Lines, &CreditLine::Sparkle))
        found.faults.push_back("CRED.DAT: no name sparkles");
}

} // namespace

} // namespace Quillmere::Sample
