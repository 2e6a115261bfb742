#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/Color.hpp"

#include <span>
#include <vector>

namespace Quillmere {

struct PaletteResource;

/// Old palettes as colours to draw with.
namespace PaletteColors {

std::vector<Rgba> ToEngineColors(std::span<const Color>);

/// An opaque colour. `fallback` stands for a pen that the palette lacks, and for a missing palette.
Rgba ResolvePen(const PaletteResource* palette, int pen, const Rgba& fallback);
/// The first or last colour for a pen beyond them; black without colours.
Rgba ResolvePen(std::span<const Rgba> palette, int pen);

} // namespace PaletteColors

} // namespace Quillmere
