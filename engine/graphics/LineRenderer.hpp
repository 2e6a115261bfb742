#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Material.hpp"

namespace Quillmere {

/// Shows a line as a ribbon that faces the camera. The texture's x runs along the line, its y across.
class LineRenderer final : public Listed<LineRenderer> {
public:
    std::vector<Vec3> points;
    bool inWorld = false; // the points don't move with the object
    bool closed = false;
    float width = 1;
    bool inPixels = false; // `width` counts pixels of a view that is 200 high, near and far alike
    Rgba color = White;
    std::shared_ptr<Material> material;
};

} // namespace Quillmere
