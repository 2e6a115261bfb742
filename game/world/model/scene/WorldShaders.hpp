#pragma once

#include "engine/graphics/Material.hpp"

#include <memory>

/// Materials of the world come in two looks: that of the old game, and the enhanced one. All of them change together.
namespace Quillmere::WorldShaders {

/// A sunny sprite also has versions on which the sun shines.
enum class Surface { Terrain, Polygon, Sprite, SunnySprite, TexturedPolygon, Horizon };

/// Makes a material in the current look.
std::shared_ptr<Material> Create(Surface surface);
/// Gives all materials this look. They keep their textures and other settings.
void Follow(bool isEnhanced);

} // namespace Quillmere::WorldShaders
