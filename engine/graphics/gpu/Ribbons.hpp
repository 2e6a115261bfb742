#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/Mesh.hpp"

namespace Quillmere {

/// Appends a line to a mesh whose places are relative to the eye, for a picture of so many pixels.
void AddRibbon(Mesh&, const LineRenderer&, const Camera&, int pictureHeight);

} // namespace Quillmere
