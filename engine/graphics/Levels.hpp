#pragma once

#include "engine/graphics/Image.hpp"

/// Pictures as a filter needs them, which mixes neighbours.
namespace Quillmere {

/// Half as large, rounded down, at least 1. Each pixel is the mean of four; clear ones don't count.
Image Halved(const Image&);
/// Gives clear pixels the colour of their neighbours, so that no edge gets a rim of theirs.
Image WithoutRims(Image);
/// A picture with all its smaller levels, for a smooth texture. Of an opaque one the GPU makes them faster.
std::vector<Image> WithLevels(Image);
/// Undoes that colours were multiplied by their alpha.
Image Divided(Image);

} // namespace Quillmere
