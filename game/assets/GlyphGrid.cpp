/*
 * Edits letters as grids of pixels, to build new letters from those a font has. Of copies a glyph
 * into a grid, the drawing methods change it, and ToGlyph packs it into bits again. They find
 * their way by where the ink lies, so each step sees the result of the one before, and their order
 * matters. Editing may widen a grid but keeps its height.
 */
#include "game/assets/GlyphGrid.hpp"

#include <algorithm>

namespace Quillmere {

std::optional<GlyphGrid> GlyphGrid::Of(const FontResource& font, char32_t character)
{
    const FontGlyph* const glyph = font.GlyphFor(static_cast<int>(character));
    if (!glyph)
        return {};
    GlyphGrid grid(font.Height, glyph->Width);
    for (int y = 0; y < font.Height; y++) {
        for (int x = 0; x < glyph->Width; x++)
            grid.Set(x, y, glyph->IsSet(x, y));
    }
    return grid;
}

FontGlyph GlyphGrid::ToGlyph() const
{
    // Rounds up to whole bytes: 9 pixels take 2. An empty letter still gets 1 byte for each row.
    FontGlyph glyph{.Width = _width, .BytesPerRow = std::max(1, (_width + 7) / 8)};
    for (const Row& row : _rows) {
        Data& bytes = glyph.Rows.emplace_back(static_cast<std::size_t>(glyph.BytesPerRow));
        for (std::size_t x = 0; x < row.size(); x++) {
            // The leftmost pixel is the highest bit: x = 10 sets 0x20 in byte 1.
            if (row[x])
                bytes[x / 8] |= std::byte{0x80} >> (x % 8);
        }
    }
    return glyph;
}

bool GlyphGrid::RowHasInk(int y) const
{
    return std::ranges::find(_rows[y], true) != _rows[y].end();
}

int GlyphGrid::TopInk() const
{
    int y = 0;
    while (y < Height() && !RowHasInk(y))
        y++;
    return y;
}

int GlyphGrid::BottomInk() const
{
    int y = Height() - 1;
    while (y >= 0 && !RowHasInk(y))
        y--;
    return y;
}

int GlyphGrid::InkInColumn(int x) const
{
    int count = 0;
    for (int y = 0; y < Height(); y++)
        count += IsInk(x, y);
    return count;
}

GlyphGrid::Columns GlyphGrid::InkColumns() const
{
    int left = 0, right = _width - 1;
    while (left < _width && InkInColumn(left) == 0)
        left++;
    // Without this exit, the search from the right would run past column 0 in a grid without ink.
    if (left == _width)
        return {0, std::max(0, _width - 1)};
    while (InkInColumn(right) == 0)
        right--;
    return {left, right};
}

void GlyphGrid::Widen(int width)
{
    _width = std::max(_width, width);
    for (Row& row : _rows)
        row.resize(static_cast<std::size_t>(_width));
}

// The height is that of the first letter, so the second must have at least as many rows. If the
// first has its last ink in column 4 and the second is 6 wide, sharing gives a width of 10, and
// column 4 holds the ink of both.
GlyphGrid GlyphGrid::Join(const GlyphGrid& first, const GlyphGrid& next, bool shareColumn)
{
    const int start = shareColumn ? first.InkColumns().right : first._width;
    GlyphGrid joined(first.Height(), start + next._width);
    for (int y = 0; y < joined.Height(); y++) {
        for (int x = 0; x < joined._width; x++)
            joined.Set(x, y, (x < first._width && first.IsInk(x, y)) || (x >= start && next.IsInk(x - start, y)));
    }
    return joined;
}

void GlyphGrid::Stroke(bool acrossStem)
{
    const auto [left, right] = InkColumns();
    const int top = TopInk(), bottom = BottomInk();
    if (bottom < 0)
        return;
    if (acrossStem) {
        Widen(left + 2);
        for (const int x : {std::max(0, left - 1), left, left + 1})
            Set(x, (top + bottom + 1) / 2);
        return;
    }
    // With ink in columns 1 to 5 and rows 2 to 10, row 2 sets column 5, row 6 column 3 and row 10
    // column 1.
    for (int y = top; y <= bottom; y++)
        Set(left + (bottom - y) * (right - left) / std::max(1, bottom - top), y);
}

void GlyphGrid::RemoveTittle()
{
    const int dot = TopInk();
    int gap = dot;
    while (gap < Height() && RowHasInk(gap))
        gap++;
    // Clears the topmost block of ink only if more ink follows below a gap; a letter in one piece
    // stays whole.
    if (gap < BottomInk())
        std::fill(_rows.begin() + dot, _rows.begin() + gap, MakeRow(_width));
}

void GlyphGrid::ReshapeIntoSharpS()
{
    const int top = TopInk();
    if (top == Height())
        return;
    // The stem is the column with the most ink, the leftmost on a tie. Columns up to 2 pixels
    // short of it count as part of it, so a thick stem with a rounded edge stays together.
    int stem = 0;
    for (int x = 1; x < _width; x++) {
        if (InkInColumn(x) > InkInColumn(stem))
            stem = x;
    }
    int beside = stem + 1;
    while (beside < _width && InkInColumn(beside) >= InkInColumn(stem) - 2)
        beside++;

    // The bars are cut off the stem, and its upper corner is rounded.
    for (int y = top + 2; y < Height() && beside < _width; y++) {
        if (IsInk(beside - 1, y) && IsInk(beside, y))
            Set(beside, y, false);
    }
    const auto corner = std::ranges::find(At(top), true) - At(top).begin();
    if (corner <= stem)
        Set(static_cast<int>(corner), top, false);
}

// Takes out one inner row at a time and adds a blank one on top, so the bottom of the letter stays
// in place. It stops early once fewer than three rows are left between top and bottom.
void GlyphGrid::Squash(int rows)
{
    for (; rows > 0; rows--) {
        const int first = TopInk(), last = BottomInk();
        if (last - first < 2)
            return;
        const auto loss = [&](int y) {
            int columns = 0;
            for (int x = 0; x < _width; x++)
                columns += IsInk(x, y) != IsInk(x, y + 1);
            // The distance from the middle only decides between equal counts. It is doubled to
            // avoid halves: for rows 3 to 10, row 6 gives 1 and row 4 gives 5.
            return std::pair(columns, std::abs(2 * y - first - last));
        };
        int dullest = first + 1; // the row that is missed least: much like the next one, and near the middle
        for (int y = dullest + 1; y < last; y++) {
            if (loss(y) < loss(dullest))
                dullest = y;
        }
        _rows.erase(_rows.begin() + dullest);
        _rows.insert(_rows.begin(), MakeRow(_width));
    }
}

void GlyphGrid::Stamp(Pattern pattern, int top, Columns over)
{
    const int width = static_cast<int>(pattern[0].size());
    // Centres the pattern, to the right if it can't be exact: 3 columns over 1 to 5 begin at 2.
    // Rows below the grid are cut off.
    const int start = std::max(0, over.left + (over.right - over.left - width + 1) / 2);
    Widen(start + width);
    for (int y = 0; y < std::ssize(pattern) && top + y < Height(); y++) {
        for (int x = 0; x < width; x++) {
            if (pattern[y][x] == '#')
                Set(start + x, top + y);
        }
    }
}

void GlyphGrid::StampAbove(std::span<const Pattern> variants, Columns over)
{
    const int top = Height() == 0 ? 0 : TopInk();
    for (const Pattern& pattern : variants) {
        const int free = top - static_cast<int>(pattern.size());
        if (free >= 0)
            return Stamp(pattern, std::max(0, free - 1), over); // leaves a blank row between them, if there is one
    }
    const int rows = static_cast<int>(variants.back().size());
    // Makes room for the mark and a blank row: 3 rows above a letter that starts at row 1 need 3
    // squashes, which move its top to row 4.
    Squash(rows - top + 1);
    Stamp(variants.back(), std::max(0, TopInk() - rows - 1), over);
}

void GlyphGrid::StampBelow(Pattern pattern, Columns under)
{
    Stamp(pattern, BottomInk() + 1, under);
}

} // namespace Quillmere
