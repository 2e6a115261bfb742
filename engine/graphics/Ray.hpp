#pragma once

#include "engine/base/Geometry.hpp"

#include <optional>

namespace Quillmere {

struct Mesh;

struct Ray {
    Vec3 from, along; // `along` has length 1
};

struct MeshHit {
    float distance = 0;
    Vec3 normal; // points to the side from which the ray comes; length 1
    Vec2 uv;     // the point's place in the texture
};

/// The distance at which the ray meets a box; 0 from inside. `thing` leads from the box's space to the world.
std::optional<float> HitBox(const Ray&, const Affine& thing, const Box&, float far);
/// The nearest triangle that the ray meets, from either side.
std::optional<MeshHit> HitMesh(const Ray&, const Affine& thing, const Mesh&, float far);

} // namespace Quillmere
