#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/ZoneTable.hpp"

#include <memory>
#include <vector>

/// The polygons of an old model, one after the other, in the units of the scene.
namespace Quillmere::ModelFaces {

using VertexPool = std::vector<Vec3>;

struct GatheredFace {
    const PolygonFace* Face = nullptr;
    std::shared_ptr<const VertexPool> Vertices;
    std::uint8_t RuntimeFlags = MeshRecord::Static;
    std::uint8_t Frame = 0;

    /// True for a visible polygon, whose corners all exist.
    bool IsRenderable() const;
    /// True for a visible line, whose two ends exist.
    bool IsRenderableLine() const;
    /// True for a line, and for a polygon of which only the edges are drawn.
    bool IsOutline() const;
    std::vector<Vec3> Points() const;
};

/// The faces of the most detailed level. The model must outlive them.
std::vector<GatheredFace> Gather(const TableDatInfo& model);

/// A vector whose length is twice the polygon's area.
Vec3 NormalOf(const std::vector<Vec3>& corners);
Vec3 CentreOf(const std::vector<Vec3>& corners);
/// The vector with length 1; zero when it is too short to have a direction.
Vec3 DirectionOf(Vec3 v);

} // namespace Quillmere::ModelFaces
