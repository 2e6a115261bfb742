#pragma once

#include "engine/graphics/Image.hpp"

/// Pictures that are turned round their middle.
namespace Quillmere::RotatedDraw {

struct Size {
    int Width = 0, Height = 0;

    bool operator==(const Size&) const = default;
};
/// The room that a turned picture takes.
Size Bounds(int width, int height, double angleDegrees);

/// Stretches a picture and turns it. Each pixel stays as it is, since pens can't be mixed.
Image Turn(const Image& image, Size stretched, float angleDegrees);

} // namespace Quillmere::RotatedDraw
