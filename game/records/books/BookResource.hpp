#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

/// The books of the chapters. Places and sizes are in pixels of a 1280 x 960 page.
namespace Quillmere {

enum class FontStyle { Normal = 1, Bold = 2, Italic = 4, Underlined = 8, Ghosted = 16 };
BOOST_DESCRIBE_ENUM(FontStyle, Normal, Bold, Italic, Underlined, Ghosted)
template <>
inline constexpr bool IsFlags<FontStyle> = true;

struct TextSegment {
    int Font = 0;
    int YOffset = 0;
    Quillmere::FontStyle FontStyle{};
    std::string Text;
    int Color = 0; // an index into BOOK.PAL

    bool operator==(const TextSegment&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextSegment, (), (Font, YOffset, FontStyle, Text, Color))

enum class TextAlignment { Left = 1, Right = 2, Justify = 3, Center = 4 };
BOOST_DESCRIBE_ENUM(TextAlignment, Left, Right, Justify, Center)

/// Lines begin `XOffset` from the page's left and end `Width` short of its right edge.
struct Paragraph {
    int XOffset = 0;
    int Width = 0;
    int LineSpacing = 0;
    int InterParagraphSpacing = 0;
    int StartIndent = 0;
    int YOffset = 0;
    TextAlignment Alignment{};
    std::vector<TextSegment> TextSegments;

    bool operator==(const Paragraph&) const = default;
};
BOOST_DESCRIBE_STRUCT(Paragraph, (),
                      (XOffset, Width, LineSpacing, InterParagraphSpacing, StartIndent, YOffset, Alignment,
                       TextSegments))

enum class Mirroring { None, Horizontal, Vertical };
BOOST_DESCRIBE_ENUM(Mirroring, None, Horizontal, Vertical)

/// A picture on a page. Some show the capital with which the text begins, see BookDropCaps.
struct BookImage {
    int X = 0;
    int Y = 0;
    int ImageNumber = 0;
    Quillmere::Mirroring Mirroring{};

    bool operator==(const BookImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(BookImage, (), (X, Y, ImageNumber, Mirroring))

/// A part of the page that text keeps clear of: left, top, right and bottom.
struct ReservedArea {
    int X = 0;
    int Y = 0;
    int X2 = 0;
    int Y2 = 0;

    bool operator==(const ReservedArea&) const = default;
};
BOOST_DESCRIBE_STRUCT(ReservedArea, (), (X, Y, X2, Y2))

struct Page {
    std::uint16_t PageDisplayNumber = 0;
    int XOffset = 0; // where the text begins
    int YOffset = 0;
    int Width = 0;
    int Height = 0;
    int PageNumber = 0; // not shown; pages name their neighbours by it
    int PreviousPageNumber = 0;
    int NextPageNumber = 0;
    int NextPagePointer = 0;
    int NumberOfImages = 0; // as stored
    int NumberOfReservedAreas = 0;
    bool ShowPageNumber = false;
    std::vector<ReservedArea> ReservedAreas;
    std::vector<BookImage> Images;
    std::vector<Paragraph> Paragraphs;

    bool operator==(const Page&) const = default;
};
BOOST_DESCRIBE_STRUCT(Page, (),
                      (PageDisplayNumber, XOffset, YOffset, Width, Height, PageNumber, PreviousPageNumber,
                       NextPageNumber, NextPagePointer, NumberOfImages, NumberOfReservedAreas, ShowPageNumber,
                       ReservedAreas, Images, Paragraphs))

/// A book's file, such as C11.BOK.
struct BookResource {
    static constexpr ResourceType Type = ResourceType::BOK;

    std::string Id;
    std::vector<Page> Pages;

    bool operator==(const BookResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(BookResource, (), (Id, Pages))
extern template const TypeInfo& TypeOf<BookResource>();

} // namespace Quillmere
