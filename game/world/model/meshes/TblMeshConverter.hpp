#pragma once

#include "game/records/world/ZoneTable.hpp"
#include "game/world/model/meshes/TerrainMeshData.hpp"

#include <span>

/// Turns the polygons of old models into meshes: ground, roads, rivers, houses.
namespace Quillmere::TblMeshConverter {

inline constexpr float LineHalfWidth = 0.034f; // scene units

struct Colors {
    std::span<const Rgba> palette;
    std::span<const Rgba> map = {}; // the palette for maps; empty: the same as `palette`
};

/// Later faces cover earlier ones in the same plane. Broken faces are left out.
TerrainMeshData Convert(const ZoneTableEntry& entry, const Colors& colors);

bool HasPolygonGeometry(const TableDatInfo& model);
/// The picture that a model consists of; null when it has polygons.
const SpriteBMeshFace* FindSpriteBFace(const TableDatInfo& model);
TerrainPen PenFromFaceColor(std::uint8_t paletteIndex);

} // namespace Quillmere::TblMeshConverter
