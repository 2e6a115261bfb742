#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Material.hpp"

namespace Quillmere {

/// Shows a line as a ribbon that faces the camera. Its texture runs along it and once across.
class LineRenderer final : public Listed<LineRenderer> {
public:
    std::vector<Vec3> points;
    bool inWorld = false; // the points don't move with the object
    bool closed = false;
    float width = 1;
    bool inPixels = false; // the width counts old pixels of the view, 200 from top to bottom, near and far
    Rgba color = White;
    std::shared_ptr<Material> material;
};

} // namespace Quillmere
