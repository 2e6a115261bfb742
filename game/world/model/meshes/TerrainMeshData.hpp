#pragma once

#include "engine/graphics/Mesh.hpp"

#include <cstdint>
#include <optional>

namespace Quillmere {

/// What a polygon's colour stands for: the first colours of a palette are kinds of ground, all others a flat fill.
enum class TerrainPen { FlatFill = -1, Ground, Road, Path, River, Dirt, Waterfall, Horizon1, Horizon2, GroundLod };

/// Faces with the same key share a material.
struct MaterialKey {
    static constexpr std::uint8_t NoRuntimeFlags = 255;

    TerrainPen Pen = TerrainPen::FlatFill;
    std::optional<std::string> TextureKey;      // "Z05SLOT2.BMX#7"
    std::uint8_t RuntimeFlags = NoRuntimeFlags; // the number of the animation
    std::uint8_t Frame = 0;                     // animated models show one frame at a time

    bool IsAnimated() const { return RuntimeFlags != NoRuntimeFlags; }

    bool operator==(const MaterialKey&) const = default;
};

/// A model's polygons, ready to be drawn: a part of the mesh for each key.
struct TerrainMeshData {
    std::shared_ptr<Mesh> Shape;
    std::vector<MaterialKey> Keys;
};

} // namespace Quillmere
