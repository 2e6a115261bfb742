#pragma once

#include "game/records/FontResource.hpp"

#include <span>

namespace Quillmere {

/// A letter that is being drawn: a grid of pixels with or without ink. Rows count from the top.
class GlyphGrid {
public:
    static std::optional<GlyphGrid> Of(const FontResource& font, char32_t character);
    FontGlyph ToGlyph() const;

    /// Two letters side by side. With `shareColumn`, the second begins in the last column of the first that has ink.
    static GlyphGrid Join(const GlyphGrid& first, const GlyphGrid& next, bool shareColumn);
    /// A short bar across the stem, as in "ł", or a line from the top right to the bottom left, as in "ø".
    void Stroke(bool acrossStem);
    /// Takes the dot off an "i" or a "j".
    void RemoveTittle();
    /// Makes "ß" of a "B".
    void ReshapeIntoSharpS();

    struct Columns {
        int left = 0, right = 0;
    };
    /// The columns from the first to the last that has ink; all when none has.
    Columns InkColumns() const;

    /// Rows of equal length: "#" is ink.
    using Pattern = std::span<const std::string_view>;
    /// Draws the first of the patterns that fits above the letter, in the middle of the columns. If none fits, the
    /// letter is squashed to make room for the last one.
    void StampAbove(std::span<const Pattern> variants, Columns over);
    void StampBelow(Pattern, Columns under);

private:
    using Row = std::vector<bool>;

    GlyphGrid(int height, int width) : _width(width), _rows(static_cast<std::size_t>(height), MakeRow(width)) {}
    static Row MakeRow(int width) { return Row(static_cast<std::size_t>(width)); }

    int Height() const { return static_cast<int>(_rows.size()); }
    Row& At(int y) { return _rows[y]; }
    bool IsInk(int x, int y) const { return _rows[y][x]; }
    void Set(int x, int y, bool isInk = true) { At(y)[x] = isInk; }

    bool RowHasInk(int y) const;
    int TopInk() const;    // the height when there is none
    int BottomInk() const; // -1 when there is none
    int InkInColumn(int x) const;
    void Widen(int width);
    void Squash(int rows);
    void Stamp(Pattern, int top, Columns over);

    int _width;
    std::vector<Row> _rows;
};

} // namespace Quillmere
