#pragma once

#include "engine/base/Geometry.hpp"

#include <array>
#include <vector>

namespace Quillmere {

using Triangle = std::array<int, 3>;

/// Triangles of a flat polygon, which may have dents, by the numbers of its corners.
std::vector<Triangle> TrianglesOf(const std::vector<Vec3>& corners);

} // namespace Quillmere
