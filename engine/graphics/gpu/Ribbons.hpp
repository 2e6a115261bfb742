#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/Mesh.hpp"

namespace Quillmere {

/// Adds a line's ribbon to a mesh whose places count from the eye.
void AddRibbon(Mesh&, const LineRenderer&, const Camera&, int pictureHeight);

} // namespace Quillmere
