#pragma once

#include "game/records/Color.hpp"

#include <array>

namespace Quillmere::CreaturePalette {

/// A palette to show creatures outside a zone. Entries that no creature uses are magenta.
const std::array<Color, 256>& Colors();

} // namespace Quillmere::CreaturePalette
