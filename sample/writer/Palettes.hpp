#pragma once

#include "game/records/Color.hpp"

#include "engine/base/Stream.hpp"

namespace Quillmere::Sample {

/// A colour for each pen. Files keep six bits a channel: the others are made up from them when they are read.
using Palette = std::array<Color, 256>;

/// A .PAL file.
Data EncodePalette(const Palette&);

/// The pen that takes the place of each pen.
using PenTable = std::array<std::uint8_t, 256>;

/// A .RMP file, or with a single table a colour set of the creatures.
Data EncodePenTables(std::span<const PenTable>);

} // namespace Quillmere::Sample
