#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere::RotatedDraw {

struct Size {
    int Width = 0, Height = 0;

    bool operator==(const Size&) const = default;
};
/// The size of the rectangle around a turned picture.
Size Bounds(int width, int height, double angleDegrees);

/// Stretches a picture, then turns it counter-clockwise. Pixels aren't blended, since they are indexes into a palette.
Image Turn(const Image& image, Size stretched, float angleDegrees);

} // namespace Quillmere::RotatedDraw
