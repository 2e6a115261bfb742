/*
 * Measures the box around a mesh's vertices, as centre and half size, and lets go of the mesh's
 * GPU data after a change.
 */
#include "engine/graphics/Mesh.hpp"

#include "engine/graphics/Changes.hpp"
#include "engine/graphics/gpu/GpuMesh.hpp"

namespace Quillmere {

Box Mesh::VertexBounds() const
{
    if (vertices.empty())
        return {};
    // Starts at a real vertex, because the box needn't contain the origin.
    Vec3 low = vertices[0].place;
    Vec3 high = low;
    for (const MeshVertex& v : vertices) {
        low = {std::min(low.x, v.place.x), std::min(low.y, v.place.y), std::min(low.z, v.place.z)};
        high = {std::max(high.x, v.place.x), std::max(high.y, v.place.y), std::max(high.z, v.place.z)};
    }
    return {(low + high) / 2, (high - low) / 2};
}

void Mesh::Changed()
{
    gpu.reset();
    changesOfPictures++;
}

} // namespace Quillmere
