#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/world/model/meshes/TerrainMeshData.hpp"

#include <map>

namespace Quillmere {

class Assets;

/// The pictures of ground, roads and rivers. Each is a strip of the zone's landscape.
namespace TerrainPenTextures {

using Textures = std::map<TerrainPen, TexturePtr>;

/// Baked once for each zone and kept for the run. All white without a landscape.
std::shared_ptr<const Textures> LoadAll(const Assets& assets, int zone);
/// After a change of mods: the next `LoadAll` bakes the pictures anew.
void Forget();

} // namespace TerrainPenTextures

} // namespace Quillmere
