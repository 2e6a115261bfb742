#pragma once

#include <compare>
#include <vector>

namespace Quillmere {

struct FontGlyph;

/// Cuts the ink of a letter into rectangles.
namespace GlyphOutlines {

/// In pixels. X1 is the column after the last, Bottom the row after the last; rows count from the top.
struct InkBox {
    int X0 = 0;
    int X1 = 0;
    int Top = 0;
    int Bottom = 0;

    bool operator==(const InkBox&) const = default;
};

std::vector<InkBox> Boxes(const FontGlyph&, int height);

} // namespace GlyphOutlines

} // namespace Quillmere
