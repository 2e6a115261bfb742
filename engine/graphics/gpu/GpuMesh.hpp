#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

class GpuMesh {
public:
    GpuMesh(const Mesh&, const Gpu&);

    /// False for a copied mesh and for a new GPU: those need buffers of their own.
    bool IsOf(const Mesh& mesh, const Gpu& gpu) const { return _mesh == mesh.id && _gpu == gpu.Rest(); }

    GlArray array;

private:
    std::uint64_t _mesh;
    std::shared_ptr<Leftovers> _gpu;
    GlBuffer _vertices, _indices;
};

} // namespace Quillmere
