#pragma once

#include "engine/base/Geometry.hpp"

#include <array>
#include <vector>

namespace Quillmere {

using Triangle = std::array<int, 3>;

/// Splits a flat polygon, convex or not, into triangles, which name its corners by index.
std::vector<Triangle> TrianglesOf(const std::vector<Vec3>& corners);

} // namespace Quillmere
