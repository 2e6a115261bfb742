#pragma once

#include "game/records/Color.hpp"

#include <array>

namespace Quillmere::CreaturePalette {

/// The colours of the pens that creatures are drawn with, to show them outside a zone. Magenta marks the pens
/// that no creature uses.
const std::array<Color, 256>& Colors();

} // namespace Quillmere::CreaturePalette
