#pragma once

#include "engine/graphics/Image.hpp"

/// Prepares pictures for smooth filters, which mix neighbouring pixels.
namespace Quillmere {

/// Makes a picture half as large, rounded down, at least 1. Each pixel is the mean of four; clear ones don't count.
Image Halved(const Image&);
/// Gives clear pixels the colour of their neighbours, because a filter mixes it into the edges.
Image WithoutRims(Image);
/// A picture and its mipmaps. An opaque picture comes without mipmaps: the GPU makes them.
std::vector<Image> WithLevels(Image);
/// Turns colours that were multiplied by their alpha back into plain ones.
Image Divided(Image);

} // namespace Quillmere
