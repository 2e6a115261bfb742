#pragma once

#include "engine/graphics/Image.hpp"

#include <string_view>

namespace Quillmere {

/// Compares a picture with tests/support/pictures/NAME.png, a quarter as wide and high. Small differences, as between
/// two GPUs, are fine. Larger ones fail and leave NAME.png in the current folder: look at it, and let it replace the
/// old one if it is right.
void ExpectPicture(const Image&, std::string_view name, double mostDifferent = 0.005);

} // namespace Quillmere
