#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/Color.hpp"

#include <span>
#include <vector>

namespace Quillmere {

struct PaletteResource;

namespace PaletteColors {

std::vector<Rgba> ToEngineColors(std::span<const Color>);

/// The colour of a pen, always opaque. `fallback` is for a missing palette, or a pen that the palette lacks.
Rgba ResolvePen(const PaletteResource* palette, int pen, const Rgba& fallback);
/// A pen beyond the palette has its first or last colour. An empty palette gives black.
Rgba ResolvePen(std::span<const Rgba> palette, int pen);

} // namespace PaletteColors

} // namespace Quillmere
