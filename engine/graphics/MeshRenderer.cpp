/*
 * Finds the upright world box around a mesh's turned and scaled bounds, or a mere point without a
 * mesh.
 */
#include "engine/graphics/MeshRenderer.hpp"

namespace Quillmere {

Box MeshRenderer::WorldBounds() const
{
    const Affine& world = Object().World();
    if (!mesh)
        return {world.place, {}};
    const auto [centre, half] = mesh->bounds;
    // Absolute values add up to the farthest corner, also when an axis is mirrored.
    const auto reach = [&](float x, float y, float z) {
        return std::abs(x) * half.x + std::abs(y) * half.y + std::abs(z) * half.z;
    };
    return {world.Point(centre),
            {reach(world.x.x, world.y.x, world.z.x), reach(world.x.y, world.y.y, world.z.y),
             reach(world.x.z, world.y.z, world.z.z)}};
}

} // namespace Quillmere
