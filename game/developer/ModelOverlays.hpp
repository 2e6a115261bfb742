#pragma once

#include "engine/graphics/Mesh.hpp"
#include "game/records/world/ZoneTable.hpp"

/// Lines over a model: meshes in its own space. Null when there is nothing to draw.
namespace Quillmere::ModelOverlays {

/// The box that the table gives it.
std::shared_ptr<Mesh> BoundingBox(const TableDatInfo& model);
/// Each edge of its triangles once.
std::shared_ptr<Mesh> Wireframe(const Mesh& shape);
/// The ground that the party can stand on.
std::shared_ptr<Mesh> GroundOutline(const TableGidInfo& ground, const TableDatInfo& model);

} // namespace Quillmere::ModelOverlays
