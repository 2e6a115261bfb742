#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/world/model/meshes/TerrainMeshData.hpp"

#include <map>

namespace Quillmere {

class Assets;

/// The pictures of ground, roads and rivers. Each is a strip of the zone's landscape picture.
namespace TerrainPenTextures {

using Textures = std::map<TerrainPen, TexturePtr>;

/// Makes a zone's pictures once, and keeps them. All are white when the zone has no landscape picture.
std::shared_ptr<const Textures> LoadAll(const Assets& assets, int zone);

} // namespace TerrainPenTextures

} // namespace Quillmere
