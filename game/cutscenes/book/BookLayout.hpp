#pragma once

#include "engine/base/Geometry.hpp"
#include "game/assets/OrvFontData.hpp"
#include "game/records/books/BookResource.hpp"

#include <functional>
#include <span>

namespace Quillmere {

/// A place in a book's text. Paragraphs are counted through the whole book, since the text flows from page to page.
struct BookPlace {
    int Paragraph = 0;
    int Letter = 0;

    bool operator==(const BookPlace&) const = default;
};

struct BookLine {
    Rect Place;                // pixels of a 1280 x 960 page
    TextAlignment Alignment{}; // Justify: the line fills Place
    std::vector<TextSegment> TextSegments;
};

/// The text of a page, in lines that break as in the old game, whatever font draws them.
struct BookLayout {
    static constexpr int CanvasWidth = 1280, CanvasHeight = 960;

    float LetterSize = 0; // font size on the book's canvas
    std::vector<BookLine> Lines;
    Rect Area{0, 0, CanvasWidth, CanvasHeight}; // text outside is cut off
    // Where the next page begins. After the last page, this is behind the last paragraph.
    BookPlace Next;

    /// Returns a letter's width in pixels of the font.
    using Measure = std::function<float(const FontResource&, char32_t)>;

    /// Every page gets at least one line, unless pictures fill it.
    /// `game` is the font of paragraphs with a font number other than 0.
    static BookLayout Of(const Page& page, std::span<const Paragraph> paragraphs, BookPlace from,
                         const FontResource& book, const FontResource& game,
                         const Measure& measure = OrvFontData::GetRawCharWidth);
};

} // namespace Quillmere
