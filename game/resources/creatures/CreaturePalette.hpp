#pragma once

#include "game/records/Color.hpp"

#include <array>

namespace Quillmere::CreaturePalette {

/// A palette for pictures of creatures, for tools that load no zone. Entries that no creature uses are magenta.
const std::array<Color, 256>& Colors();

} // namespace Quillmere::CreaturePalette
