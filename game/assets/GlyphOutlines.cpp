/*
 * Covers the ink of a glyph with boxes that don't overlap. RunsOf cuts a row into runs of ink, and
 * Boxes joins runs in successive rows when they have the same left and right edges. X1 and Bottom
 * lie just past the ink.
 */
#include "game/assets/GlyphOutlines.hpp"

#include "game/records/FontResource.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

using GlyphOutlines::InkBox;

std::vector<InkBox> RunsOf(const FontGlyph& glyph, int row)
{
    std::vector<InkBox> runs;
    for (int x = 0; x < glyph.Width; x++) {
        if (!glyph.IsSet(x, row))
            continue;
        if (runs.empty() || runs.back().X1 != x)
            runs.push_back({x, x, row, row});
        runs.back().X1 = x + 1;
    }
    return runs;
}

bool StandOnEachOther(const InkBox& a, const InkBox& b)
{
    return a.X0 == b.X0 && a.X1 == b.X1;
}
} // namespace

std::vector<InkBox> GlyphOutlines::Boxes(const FontGlyph& glyph, int height)
{
    std::vector<InkBox> done, open;
    // Goes one row past the end, where there are no runs, so that the boxes still open get closed.
    for (int row = 0; row <= height; row++) {
        std::vector<InkBox> runs = row < height ? RunsOf(glyph, row) : std::vector<InkBox>();
        for (InkBox& box : open) {
            const auto below =
                std::ranges::find_if(runs, [&](const InkBox& run) { return StandOnEachOther(box, run); });
            box.Bottom = row;
            if (below == runs.end())
                done.push_back(box);
            else
                below->Top = box.Top;
        }
        open = std::move(runs);
    }
    return done;
}

} // namespace Quillmere
