#pragma once

#include "engine/graphics/MeshRenderer.hpp"

namespace Quillmere {

/// Makes an object clickable.
class ClickBox final : public Listed<ClickBox> {
public:
    Box box; // in the object's coordinates
    bool enabled = true;
    std::vector<Drawing> also; // counts as drawn, though it shows only now and then, such as wings that are spread
};

} // namespace Quillmere
