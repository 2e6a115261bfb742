/*
 * Calculates which part of a picture is visible and which whole pixels a scaled area covers.
 * Scaled areas and borders first have their numbers limited, then their left and top are rounded
 * down and their right and bottom up. Sizes are taken as differences of rounded edges, so areas
 * that touch before scaling leave no gap after it.
 */
#include "game/assets/drawing/DrawingUtils.hpp"

#include "engine/base/Numbers.hpp"
#include "game/resources/AspectCorrection.hpp"

#include <algorithm>

namespace Quillmere {

// A picture 200 wide at x -50 loses 50 columns on the left: the destination starts at 0 and is 150
// wide, and the source starts at 0.25 and is 0.75 wide.
auto DrawingUtils::CalculateRects(const Rect& picture, const ClipArea& clip, Orientation orientation) -> Rects
{
    const float left = std::max(clip.Left, picture.x);
    const float top = std::max(clip.Top, picture.y);
    const float cutLeft = left - picture.x;
    const float cutTop = top - picture.y;
    // Right is the last column that may be drawn on, hence the 1: from 0 to 1599 there are 1600
    // columns. A picture wholly outside gets a width of 0 or less.
    const float width = std::min(picture.width - cutLeft, clip.Right + 1 - left);
    const float height = std::min(picture.height - cutTop, clip.Bottom + 1 - top);

    Rect source = {cutLeft / picture.width, 1 - (cutTop + height) / picture.height, width / picture.width,
                   height / picture.height};
    const int mirrored = static_cast<int>(orientation);
    // The start moves to the other side and the size turns negative, so a source from 0.25 to 1
    // becomes one from 0.75 to 0. Both bits may apply, which turns the picture by 180 degrees.
    if (mirrored & 1)
        source = {1 - source.x, source.y, -source.width, source.height};
    if (mirrored & 2)
        source = {source.x, 1 - source.y, source.width, -source.height};
    return {source, {left, top, width, height}};
}

static double Scaled(int value, float scale)
{
    // Rounds to thousandths. As a float, a third is slightly too large, so 3 * (1 / 3) would come
    // out just above 1 and be rounded up to 2.
    return std::nearbyint(static_cast<double>(value) * scale * 1000) / 1000;
}

int DrawingUtils::FloorScaled(int value, float scale)
{
    return Floor(Scaled(value, scale));
}

int DrawingUtils::CeilScaled(int value, float scale)
{
    return Ceiling(Scaled(value, scale));
}

/// Scripts may contain numbers that would overflow. So far outside any picture, the limit makes no difference.
static Area Limited(const Area& area)
{
    // Keeps X + Width and Y + Height within 2,000,000 either way, which an int holds easily.
    static constexpr int far = 1'000'000;
    const auto limit = [](int length) { return std::clamp(length, -far, far); };
    return {limit(area.X), limit(area.Y), limit(area.Width), limit(area.Height)};
}

auto DrawingUtils::GetBorderRects(const Area& whole, Vec2 scale) -> BorderRects
{
    const Area area = Limited(whole);
    const int left = FloorScaled(area.X, scale.x);
    const int top = FloorScaled(area.Y, scale.y);
    const int right = CeilScaled(area.X + area.Width, scale.x);
    const int bottom = CeilScaled(area.Y + area.Height, scale.y);
    // At small scales the thickness could round to 0 and the border would vanish, so it is at
    // least 1. All four edges are laid inwards from the outline.
    const int across = std::max(1, RoundEven(AspectCorrection::VgaScaleX * scale.x));
    const int down = std::max(1, RoundEven(AspectCorrection::VgaScaleY * scale.y));
    return {
        .Top = {left, top, right - left, down},
        .Bottom = {left, bottom - down, right - left, down},
        .Left = {left, top, across, bottom - top},
        .Right = {right - across, top, across, bottom - top},
    };
}

Area AreaExtensions::Scale(const Area& whole, Vec2 scale)
{
    // With X 1, Width 2 and a scale of 0.5, the edges 0.5 and 1.5 become 0 and 2, so the result is
    // 2 wide.
    const Area area = Limited(whole);
    const int left = DrawingUtils::FloorScaled(area.X, scale.x);
    const int top = DrawingUtils::FloorScaled(area.Y, scale.y);
    const int right = DrawingUtils::CeilScaled(area.X + area.Width, scale.x);
    const int bottom = DrawingUtils::CeilScaled(area.Y + area.Height, scale.y);
    return {left, top, right - left, bottom - top};
}

int AreaExtensions::InverseY(const Area& area, int imageHeight)
{
    return imageHeight - area.Y - area.Height;
}

} // namespace Quillmere
