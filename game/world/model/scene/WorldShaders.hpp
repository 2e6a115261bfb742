#pragma once

#include "engine/graphics/Material.hpp"

#include <memory>

/// Materials of the world come in two looks: as in the old game, and with the enhanced presentation. All that live
/// change together.
namespace Quillmere::WorldShaders {

enum class Surface { Terrain, Polygon, Sprite, TexturedPolygon, Horizon };

/// A material in the look of the moment.
std::shared_ptr<Material> Create(Surface surface);
/// Gives all materials this look. Their textures and numbers stay.
void Follow(bool isEnhanced);

} // namespace Quillmere::WorldShaders
