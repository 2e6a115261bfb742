#pragma once

#include "engine/graphics/Mesh.hpp"
#include "game/records/world/ZoneTable.hpp"

/// Lines to be drawn over a model, in its own coordinates. Null when there is nothing to draw.
namespace Quillmere::ModelOverlays {

/// The bounding box that the zone's table gives the model.
std::shared_ptr<Mesh> BoundingBox(const TableDatInfo& model);
std::shared_ptr<Mesh> Wireframe(const Mesh& shape);
/// The ground that the party can stand on.
std::shared_ptr<Mesh> GroundOutline(const TableGidInfo& ground, const TableDatInfo& model);

} // namespace Quillmere::ModelOverlays
