#pragma once

#include <vector>

namespace Quillmere {

/// Where the spine of the book lies on the picture of a page.
enum class SpineSide { NotAPage, Left, Right };

/// How the open book around a page's picture is drawn. Sizes are fractions of the page's height.
struct BookSpreadLayout {
    float FacingPageDrop = 0.012f; // how much lower the facing page lies when the book gives no picture for it
    float ShadeWidth = 0.12f;      // the shade lies over the spine
    float ShadeOpacity = 0.85f;
    float SheetShadowWidth = 0.03f; // beyond each edge of the page
    float SheetShadowDrop = 0.008f;
    float SheetShadowOpacity = 0.6f;
};

/// Finds the spine in a page's picture: the paper is cut straight there, and torn at the other side.
namespace PageSpine {

inline constexpr float StraightShare = 0.9f; // the least share of paper along a straight edge

/// The columns are the picture's first and last: true where there is paper.
SpineSide Of(const std::vector<bool>& leftColumnOpaque, const std::vector<bool>& rightColumnOpaque);

/// Marks what lies beyond the torn edge: dark pixels that are joined to the picture's border. Pixels go row by row.
std::vector<bool> TornAway(const std::vector<bool>& dark, int width, int height);

} // namespace PageSpine

} // namespace Quillmere
