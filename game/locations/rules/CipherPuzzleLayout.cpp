/*
 * Computes the places of the wheels and their letters, the next row of a wheel and the help for an
 * action. GlyphBox gives the size that ColumnBox widens by its padding, and GlyphCorner centres a
 * letter in such a box.
 */
#include "game/locations/rules/CipherPuzzleLayout.hpp"

#include "game/records/FontResource.hpp"

namespace Quillmere {

int CipherPuzzleLayout::HelpDialogFor(int actionId)
{
    constexpr int wheel = 205, exit = 206;
    if (actionId == ExitActionId)
        return exit;
    return actionId >= FirstColumnActionId && actionId < FirstColumnActionId + MaxColumns ? wheel : 0;
}

int CipherPuzzleLayout::NextRow(int currentRow, int rowCount)
{
    return rowCount < 1 ? 0 : (currentRow + 1) % rowCount;
}

Vec2 CipherPuzzleLayout::GlyphBox(const FontResource& font)
{
    int width = font.NominalWidth;
    // Without a nominal width the widest glyph decides, so that each letter fits.
    if (width < 1) {
        for (const auto& [letter, glyph] : font.AllGlyphs())
            width = std::max(width, glyph->Width);
    }
    return {static_cast<float>(std::trunc(font.PixelWidth * width)),
            static_cast<float>(std::trunc(font.PixelHeight * font.Height))};
}

Rect CipherPuzzleLayout::ColumnBox(int column, int columns, Vec2 glyphBox)
{
    constexpr int stage = 1600, top = 522, gap = 10;
    constexpr Vec2 padding{30, 36};
    const Vec2 cell = glyphBox + padding;
    const int pitch = static_cast<int>(cell.x) + gap;
    // The gap after the last wheel doesn't count: 5 cells 80 wide take 5 * 90 - 10 = 440, so the
    // first starts at 580.
    const int start = stage / 2 - (columns * pitch - gap) / 2;
    return {static_cast<float>(start + column * pitch), top, cell.x, cell.y};
}

Vec2 CipherPuzzleLayout::GlyphCorner(const Rect& box, Vec2 glyph)
{
    // Halves are cut to whole pixels: 25 gives 12.
    const auto half = [](float length) { return static_cast<float>(static_cast<int>(length) / 2); };
    return {box.x + half(box.width) - half(glyph.x) + 1, box.y + half(box.height) - half(glyph.y)};
}

} // namespace Quillmere
