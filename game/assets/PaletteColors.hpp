#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/Color.hpp"

#include <span>
#include <vector>

namespace Quillmere {

struct PaletteResource;

namespace PaletteColors {

std::vector<Rgba> ToEngineColors(std::span<const Color>);

/// The colour with the index `pen`, always opaque. `fallback` is for a missing palette or colour.
Rgba ResolvePen(const PaletteResource* palette, int pen, const Rgba& fallback);
/// A pen outside the palette gives its first or last colour. An empty palette gives black.
Rgba ResolvePen(std::span<const Rgba> palette, int pen);

} // namespace PaletteColors

} // namespace Quillmere
