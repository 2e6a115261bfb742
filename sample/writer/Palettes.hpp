#pragma once

#include "game/records/Color.hpp"

#include "engine/base/Stream.hpp"

namespace Quillmere::Sample {

/// A colour for each pen. Files keep six bits a channel; their reader makes up the other two.
using Palette = std::array<Color, 256>;

/// A .PAL file.
Data EncodePalette(const Palette&);

/// Replaces each pen by another.
using PenTable = std::array<std::uint8_t, 256>;

/// A .RMP file; with a single table also a colour set of the creatures.
Data EncodePenTables(std::span<const PenTable>);

} // namespace Quillmere::Sample
