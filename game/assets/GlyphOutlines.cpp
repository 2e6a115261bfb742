#include "game/assets/GlyphOutlines.hpp"

#include "game/records/FontResource.hpp"

#include <algorithm>

namespace Quillmere {

namespace {
using GlyphOutlines::Box;

std::vector<Box> RunsOf(const FontGlyph& glyph, int row)
{
    std::vector<Box> runs;
    for (int x = 0; x < glyph.Width; x++) {
        if (!glyph.IsSet(x, row))
            continue;
        if (runs.empty() || runs.back().X1 != x)
            runs.push_back({x, x, row, row});
        runs.back().X1 = x + 1;
    }
    return runs;
}

bool StandOnEachOther(const Box& a, const Box& b)
{
    return a.X0 == b.X0 && a.X1 == b.X1;
}
} // namespace

std::vector<Box> GlyphOutlines::Boxes(const FontGlyph& glyph, int height)
{
    std::vector<Box> done, open;
    for (int row = 0; row <= height; row++) {
        std::vector<Box> runs = row < height ? RunsOf(glyph, row) : std::vector<Box>();
        for (Box& box : open) {
            const auto below = std::ranges::find_if(runs, [&](const Box& run) { return StandOnEachOther(box, run); });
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
