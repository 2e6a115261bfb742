#pragma once

#include "engine/graphics/Texture.hpp"

#include <span>
#include <string_view>

namespace Quillmere {

class Assets;
class Random;

/// Makes seamless tiles, such as grass or parchment, from parts of the old game's large pictures.
namespace ScxTileBaker {

inline constexpr int ScxWidth = 320, ScxHeight = 200;

/// A picture in old pixels, row by row from the top. Empty, with a warning, when the picture or its palette is missing.
std::vector<Rgba> LoadPixels(const Assets&, std::string_view scxKey, std::string_view paletteKey);

struct Region {
    int x = 0, y = 0, width = 0, height = 0; // old pixels from the top left
};
/// Makes a square tile as wide as the region. Its rows are shifted at random and equally bright, so that no pattern
/// shows. Throws ArgumentOutOfRange for a region beyond the picture.
TexturePtr Bake(std::span<const Rgba> scx, const Region&, float noiseAmplitude, Random&);

} // namespace ScxTileBaker

} // namespace Quillmere
