/*
 * Turns each "book" block of the sources into a .BOK file named after the block's number. Book
 * goes through the lines in order: a page line opens a page, and the lines after it add
 * paragraphs, pictures or a capital to the page opened last. Links to the last page, counts and
 * CanonicalSpace come after the lines, when all pages are complete.
 */
#include "game/records/books/BookDropCaps.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Scenes.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Books. Places and sizes are pixels of the 640 by 350 screen.

namespace {

constexpr int LineHeight = 14;
constexpr int Gap = LineHeight / 2; // above each paragraph, for any may follow the rest of another one
constexpr int CapitalWidth = 60, CapitalHeight = 46;
constexpr int LastPage = -2;

/// A sign that changes the look of the words between two of it: "*not*".
struct Mark {
    char mark;
    FontStyle style;
    int pen;
};
// Its sign is a space, which Segments doesn't search for, so it never equals a sign that was
// found.
constexpr Mark Plain{' ', FontStyle::Normal, 0};
constexpr Mark Marks[] = {{'*', FontStyle::Italic, 0}, {'_', FontStyle::Bold, 0}, {'^', FontStyle::Normal, 5}};

// Cuts the text at each sign. "a *b* c" gives "a " plain, "b" in italics and " c" plain. Signs
// don't nest: another sign replaces the look at once, and only the one now in force leads back to
// plain.
std::vector<TextSegment> Segments(std::string_view text)
{
    std::vector<TextSegment> segments;
    Mark now = Plain;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of("*_^"), text.size());
        // Two signs in a row, or one at the very start, leave nothing between them, and no empty
        // segment is made.
        if (end > 0)
            segments.push_back({.FontStyle = now.style, .Text = std::string(text.substr(0, end)), .Color = now.pen});
        // The search can't fail as long as the signs in find_first_of and in Marks are the same,
        // so a new sign must be added to both.
        if (end < text.size())
            now = now.mark == text[end] ? Plain : *std::ranges::find(Marks, text[end], &Mark::mark);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return segments;
}

/// Adds the page's capital, which pushes the first lines aside.
void AddCapital(Page& page, const Field& line)
{
    const auto image = BookDropCaps::ImageFor(line.Word(0)[0]);
    if (!image)
        throw Errors::InvalidData(fmt::format("{}: no picture shows \"{}\"", line.place, line.Word(0)));
    // The page was moved up by Gap, so adding it again gives the height written in the source,
    // where the first line of a fresh paragraph also stands.
    const int top = page.YOffset + Gap;
    page.Images.push_back({.X = page.XOffset, .Y = top, .ImageNumber = *image});
    // The area is 4 pixels wider than the capital, to keep the words off it. With its height of
    // 46, it narrows four lines of 14.
    page.ReservedAreas.push_back(
        {.X = page.XOffset, .Y = top, .X2 = page.XOffset + CapitalWidth + 4, .Y2 = top + CapitalHeight});
}

void AddParagraph(Page& page, std::string_view text, TextAlignment alignment)
{
    page.Paragraphs.push_back({
        .LineSpacing = LineHeight,
        .InterParagraphSpacing = Gap,
        .Alignment = alignment,
        .TextSegments = Segments(text),
    });
}

/// `page 60 40 480 250` is where its text goes. `picture 7 230 36` puts one beside it, `mirrored 7 230 36` its mirror
/// image.
BookResource Book(const Block& block)
{
    BookResource book;
    for (const Field& line : block.fields) {
        if (line.name == "page") {
            const int number = static_cast<int>(book.Pages.size()) + 1;
            // Each paragraph has Gap above it, so the page starts that much higher for its first
            // line to stand where the source says. The height grows by the same amount and the
            // lower edge stays: 40 and 250 become 33 and 257, and both end at 290.
            book.Pages.push_back({
                .PageDisplayNumber = static_cast<std::uint16_t>(number),
                .XOffset = line.Number(0),
                .YOffset = line.Number(1) - Gap,
                .Width = line.Number(2),
                .Height = line.Number(3) + Gap,
                .PageNumber = number,
                .PreviousPageNumber = number - 1,
                .NextPageNumber = number + 1,
                .ShowPageNumber = true,
            });
            continue;
        }
        if (book.Pages.empty())
            throw Errors::InvalidData(line.place + ": a page comes first");
        // Fetched anew for each line, since adding a page may move the others in memory.
        Page& page = book.Pages.back();
        if (line.name.empty())
            AddParagraph(page, line.text, TextAlignment::Justify);
        else if (line.name == "centred")
            AddParagraph(page, line.text, TextAlignment::Center);
        else if (line.name == "picture" || line.name == "mirrored")
            page.Images.push_back({.X = line.Number(1),
                                   .Y = line.Number(2),
                                   .ImageNumber = line.Number(0),
                                   .Mirroring = line.name == "mirrored" ? Mirroring::Horizontal : Mirroring::None});
        else if (line.name == "capital")
            AddCapital(page, line);
        else
            throw line.Unknown();
    }
    book.Pages.back().NextPageNumber = LastPage;
    // Counted only now, as any line may still have added a picture or an area.
    for (Page& page : book.Pages) {
        page.NumberOfImages = static_cast<int>(page.Images.size());
        page.NumberOfReservedAreas = static_cast<int>(page.ReservedAreas.size());
    }
    CanonicalSpace::Apply(book);
    return book;
}

} // namespace

MAKES(Books, "book")
{
    for (const Block* block : sources.Of("book"))
        files.Archive(block->number + ".BOK", EncodeBook(Book(*block)));
}
