/*
 * Reads a book: a table of offsets first, then the page at each of them. A page is a header, its
 * reserved areas, its images, and a stream of markers that start paragraphs and text segments
 * until one ends the page. Text has no length of its own; it runs until a byte that is a marker,
 * which is left for the loop over the markers to read. A damaged page keeps what was read of it,
 * and the next page starts afresh from its own offset.
 */
#include "game/resources/books/BokExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/UnfoldedSize.hpp"

namespace Quillmere {

using namespace BokExtractor;

namespace {

Page ReadPageHeader(BinaryReader& reader)
{
    Page page;
    page.XOffset = reader.I16();
    page.YOffset = reader.I16();
    page.Width = reader.I16();
    page.Height = reader.I16();
    page.PageDisplayNumber = reader.U16();
    page.PageNumber = reader.I16();
    page.PreviousPageNumber = reader.I16();
    page.NextPageNumber = reader.I16();
    page.NextPagePointer = reader.I16();
    reader.Skip(2);
    page.NumberOfImages = reader.U16();
    page.NumberOfReservedAreas = reader.U16();
    page.ShowPageNumber = reader.U16() != 0;
    reader.Skip(30);
    return page;
}

/// Joins the lines, because the book screen breaks them itself.
std::string BookText(std::span<const std::byte> run)
{
    std::string text = Cp437Encoding::Decode(run);
    // Line breaks at the end go first, or they would become trailing spaces: "one\ntwo\n\n" gives
    // "one two". For text of nothing but breaks npos + 1 is 0, which erases it all.
    text.erase(text.find_last_not_of('\n') + 1);
    std::replace(text.begin(), text.end(), '\n', ' ');
    return text;
}

/// Reads up to the next marker.
Data ReadTextRun(BinaryReader& reader)
{
    Data run;
    while (!reader.AtEnd()) {
        const int next = reader.U8();
        // Every byte from EndOfPage upwards counts as a marker, so no marker may have a lower
        // value and text can't contain these bytes.
        if (next >= EndOfPage) {
            // Steps back onto the marker, because ReadParagraphs expects to read it.
            reader.Skip(-1);
            break;
        }
        run.push_back(static_cast<std::byte>(next));
    }
    return run;
}

TextSegment ReadTextSegment(BinaryReader& reader)
{
    TextSegment segment;
    segment.Font = reader.U16();
    segment.YOffset = reader.I16();
    segment.Color = reader.U16();
    reader.U16();
    segment.FontStyle = static_cast<FontStyle>(reader.U16());
    segment.Text = BookText(ReadTextRun(reader));
    return segment;
}

Paragraph ReadParagraphHeader(BinaryReader& reader)
{
    Paragraph paragraph;
    paragraph.XOffset = reader.I16();
    paragraph.Width = reader.I16();
    paragraph.LineSpacing = reader.I16();
    paragraph.InterParagraphSpacing = reader.I16();
    paragraph.StartIndent = reader.I16();
    reader.I16();
    paragraph.YOffset = reader.I16();
    paragraph.Alignment = static_cast<TextAlignment>(reader.I16());
    return paragraph;
}

void ReadParagraphs(BinaryReader& reader, std::vector<Paragraph>& paragraphs)
{
    for (;;) {
        switch (const int marker = reader.U8()) {
        case EndOfPage:
            return;
        case StartOfParagraph:
            paragraphs.push_back(ReadParagraphHeader(reader));
            break;
        case StartOfTextSegment: {
            TextSegment segment = ReadTextSegment(reader);
            // Text before the first paragraph has nowhere to go and is dropped, but it had to be
            // read to reach the next marker.
            if (!paragraphs.empty())
                paragraphs.back().TextSegments.push_back(std::move(segment));
            break;
        }
        default:
            // Without a known marker the length of what follows is unknown too, so the rest of the
            // page can't be read.
            throw Errors::InvalidOperation(fmt::format("Unknown type {:02X}", marker));
        }
    }
}

void ReadPage(BinaryReader& reader, Page& page)
{
    // The page is filled in place, so that a failure further on leaves the parts already read.
    page = ReadPageHeader(reader);
    // Initializers in braces are evaluated from left to right, so these reads follow the file's
    // order; the same holds for the images.
    for (int i = 0; i < page.NumberOfReservedAreas; i++)
        page.ReservedAreas.push_back({.X = reader.I16(), .Y = reader.I16(), .X2 = reader.I16(), .Y2 = reader.I16()});
    for (int i = 0; i < page.NumberOfImages; i++)
        page.Images.push_back({
            .X = reader.I16(),
            .Y = reader.I16(),
            .ImageNumber = reader.I16(),
            .Mirroring = static_cast<Mirroring>(reader.I16()),
        });
    ReadParagraphs(reader, page.Paragraphs);
}

} // namespace

BookResource BokExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    const std::int64_t start = sizeof(std::int32_t); // offsets count from here
    reader.Skip(start);
    std::vector<std::int64_t> offsets;
    // A stored offset of 100 means position 104. The table is read completely before the first
    // page, as reading pages moves the stream.
    for (int count = reader.U16(); count > 0; count--)
        offsets.push_back(start + reader.U32());

    BookResource book{.Id = std::string(id)};
    UnfoldedSize size;
    for (const std::int64_t offset : offsets) {
        Trace("Reading page at offset {}", offset);
        resourceStream.Seek(offset);
        // The page is added before it is read, so a damaged one keeps its place among the others.
        // The reference stays valid because no page is added while this one is being read.
        Page& page = book.Pages.emplace_back();
        ReadOrLeaveOut(id, fmt::format("the rest of page {}", book.Pages.size()), [&] { ReadPage(reader, page); });
        // Offsets may repeat or overlap, so the bytes read are counted for each page anew. This
        // stands outside ReadOrLeaveOut: going over the limit ends the whole book, not just a
        // page.
        size.Add(static_cast<std::size_t>(resourceStream.Position() - offset));
    }
    CanonicalSpace::Apply(book);
    return book;
}

template const TypeInfo& TypeOf<BookResource>();

} // namespace Quillmere
