#pragma once

#include "engine/base/Geometry.hpp"

#include <functional>
#include <optional>

namespace Quillmere {

struct Mesh;
struct Drawing;

struct Ray {
    Vec3 from, along; // `along` has length 1
};

struct MeshHit {
    float distance = 0;
    Vec3 normal;           // points to the side from which the ray comes; length 1
    Vec2 uv;               // the point's place in the texture
    std::size_t first = 0; // the triangle's first index in the mesh
    bool isBack = false;   // the triangle turns its back to the ray
};

/// The distance at which the ray meets a box; 0 from inside. `thing` leads from the box's space to the world.
std::optional<float> HitBox(const Ray&, const Affine& thing, const Box&, float far);
/// The nearest triangle that the ray meets, from either side. Hits for which `counts` returns false are skipped.
std::optional<MeshHit> HitMesh(const Ray&, const Affine& thing, const Mesh&, float far,
                               const std::function<bool(const MeshHit&)>& counts = {});
/// The nearest point where something is drawn: not where a picture is clear, nor the back of a wall that has none.
std::optional<MeshHit> HitDrawn(const Ray&, const Affine& thing, const Drawing&, float far);

} // namespace Quillmere
