#pragma once

#include <vector>

namespace Quillmere {

/// Where the spine of the book lies on the picture of a page.
enum class SpineSide { NotAPage, Left, Right };

/// The open book around a page's picture, in parts of the page's height.
struct BookSpreadLayout {
    float FacingPageDrop = 0.012f; // of a facing page that shows the same picture
    float ShadeWidth = 0.12f;      // over the spine
    float ShadeOpacity = 0.85f;
    float SheetShadowWidth = 0.03f; // beyond each edge
    float SheetShadowDrop = 0.008f;
    float SheetShadowOpacity = 0.6f;
};

/// Reads a page's picture: it is cut straight at the spine and torn at the other side.
namespace PageSpine {

inline constexpr float StraightShare = 0.9f; // so much of a straight edge is paper

/// Takes for each row whether the pixel at the edge is paper.
SpineSide Of(const std::vector<bool>& leftColumnOpaque, const std::vector<bool>& rightColumnOpaque);

/// Marks the dark pixels that touch the border or others that do: what lies beyond the torn edge. Pixels go row by row.
std::vector<bool> TornAway(const std::vector<bool>& dark, int width, int height);

} // namespace PageSpine

} // namespace Quillmere
