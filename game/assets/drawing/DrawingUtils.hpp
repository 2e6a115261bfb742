#pragma once

#include "game/assets/drawing/IDrawingSurface.hpp"
#include "game/records/Area.hpp"

namespace Quillmere {

/// How a picture is mirrored. Bit 0 swaps left and right, bit 1 top and bottom.
enum class Orientation { Normal, FlippedHorizontally, FlippedVertically, Rotated180 };

/// The arithmetic of rectangles, whose y counts from the top.
namespace DrawingUtils {

struct Rects {
    Rect source;      // in a texture from (0, 0), its bottom left, to (1, 1); mirrored when a size is below 0
    Rect destination; // empty when a size is 0 or less

    bool operator==(const Rects&) const = default;
};
/// Cuts a picture to the clip area.
Rects CalculateRects(const Rect& picture, const ClipArea&, Orientation);

struct BorderRects {
    Area Top, Bottom, Left, Right;

    bool operator==(const BorderRects&) const = default;
};
/// The edges of a scaled area, each as thick as a pixel of 320 x 200.
BorderRects GetBorderRects(const Area&, Vec2 scale);

// Scales aren't exact, so a thousandth more or less doesn't count.
int FloorScaled(int value, float scale);
int CeilScaled(int value, float scale);

} // namespace DrawingUtils

namespace AreaExtensions {

/// All pixels that the scaled area touches.
Area Scale(const Area&, Vec2 scale);
/// The area's lower edge, counted from the bottom of the image.
int InverseY(const Area&, int imageHeight);

} // namespace AreaExtensions

} // namespace Quillmere
