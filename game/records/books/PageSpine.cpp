/*
 * Tells from the outer columns of a page's picture where the spine is, and marks the dark area
 * outside the paper by a flood fill from the border.
 */
#include "game/records/books/PageSpine.hpp"

#include <algorithm>
#include <cstddef>

namespace Quillmere {

namespace {
// An empty column is not straight. Of 100 pixels, 90 must be paper.
bool IsStraight(const std::vector<bool>& column)
{
    const auto opaque = std::count(column.begin(), column.end(), true);
    return !column.empty() &&
           static_cast<float>(opaque) >= PageSpine::StraightShare * static_cast<float>(column.size());
}
} // namespace

SpineSide PageSpine::Of(const std::vector<bool>& leftColumnOpaque, const std::vector<bool>& rightColumnOpaque)
{
    const bool left = IsStraight(leftColumnOpaque);
    const bool right = IsStraight(rightColumnOpaque);
    // Two straight edges, or none, do not tell the sides apart.
    if (left == right)
        return SpineSide::NotAPage;
    return left ? SpineSide::Left : SpineSide::Right;
}

// `dark` must hold width * height pixels. Dark spots enclosed by lighter pixels stay unmarked, as
// the fill cannot get to them.
std::vector<bool> PageSpine::TornAway(const std::vector<bool>& dark, int width, int height)
{
    struct Pixel {
        int x, y;
    };
    std::vector<bool> torn(dark.size());
    std::vector<Pixel> open;
    const auto reach = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= width || y >= height)
            return;
        const std::size_t at =
            static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x);
        // Marked before it is stored, so a pixel enters `open` once and the fill ends.
        if (dark[at] && !torn[at]) {
            torn[at] = true;
            open.push_back({x, y});
        }
    };
    for (int x = 0; x < width; x++) {
        reach(x, 0);
        reach(x, height - 1);
    }
    for (int y = 0; y < height; y++) {
        reach(0, y);
        reach(width - 1, y);
    }
    // Spreads to four neighbours; pixels that touch only at a corner are not joined.
    while (!open.empty()) {
        const Pixel from = open.back();
        open.pop_back();
        reach(from.x - 1, from.y);
        reach(from.x + 1, from.y);
        reach(from.x, from.y - 1);
        reach(from.x, from.y + 1);
    }
    return torn;
}

} // namespace Quillmere
