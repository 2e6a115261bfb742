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
    Vec3 normal; // towards the ray's start, length 1
};

/// How far away the ray meets a box that lies in a thing's own space; 0 from inside. A thing that is scaled to nothing
/// is never met.
std::optional<float> HitBox(const Ray&, const Affine& thing, const Box&, float far);
/// The nearest triangle, seen from either side.
std::optional<MeshHit> HitMesh(const Ray&, const Affine& thing, const Mesh&, float far);

} // namespace Quillmere
