#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/books/BookResource.hpp"

#include <span>

namespace Quillmere {

struct FontResource;

/// A letter of a book's text: a paragraph of all its pages, and a character in that. Text belongs to no page: it flows
/// from one to the next.
struct BookPlace {
    int Paragraph = 0;
    int Letter = 0;

    bool operator==(const BookPlace&) const = default;
};

struct BookLine {
    Rect Place;                // on the book's canvas
    TextAlignment Alignment{}; // Justify: as wide as its place
    std::vector<TextSegment> TextSegments;
};

/// What text a page shows, in lines that break where they did in the old game, whatever letters it is set in.
struct BookLayout {
    static constexpr int CanvasWidth = 1280, CanvasHeight = 960;

    float LetterSize = 0; // at which the letters are as wide as the lines have it
    std::vector<BookLine> Lines;
    Rect Area{0, 0, CanvasWidth, CanvasHeight}; // beyond it no text is seen
    BookPlace Next; // where the next page goes on; behind the last paragraph: this is the last page

    /// Each page takes a line at least, unless pictures cover it: so a book comes to its end however small its pages
    /// are. `game` has the letters of segments with a font other than 0.
    static BookLayout Of(const Page& page, std::span<const Paragraph> paragraphs, BookPlace from,
                         const FontResource& book, const FontResource& game);
};

} // namespace Quillmere
