#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/Mesh.hpp"

namespace Quillmere {

/// Adds the ribbon of a line to a mesh. The mesh's points are relative to the camera.
void AddRibbon(Mesh&, const LineRenderer&, const Camera&, int pictureHeight);

} // namespace Quillmere
