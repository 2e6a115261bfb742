#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Identity.hpp"
#include "engine/graphics/Image.hpp"

#include <memory>
#include <string>
#include <vector>

namespace Quillmere {

class GpuMesh;

struct MeshVertex {
    Vec3 place;
    Pixel color{255, 255, 255, 255};
    Vec2 uv0, uv1;
    Pixel mapColor{255, 255, 255, 255};
};
static_assert(sizeof(MeshVertex) == 36);

/// A shape, in the space of the object that shows it. Objects that share mesh and material are drawn faster.
struct Mesh {
    /// A run of indices with a material of its own.
    struct Part {
        std::uint32_t first = 0, count = 0;
    };
    enum class Kind { Triangles, Lines };

    std::string name;
    std::vector<MeshVertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Part> parts;
    Kind kind = Kind::Triangles;
    Box bounds; // parts outside it may be missing in the picture

    Box VertexBounds() const;
    void MeasureBounds() { bounds = VertexBounds(); }
    /// To be called after changes of vertices, indices or parts.
    void Changed();

    Identity id;
    mutable std::shared_ptr<GpuMesh> gpu; // for the renderer alone
};

} // namespace Quillmere
