#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Ray.hpp"

namespace Quillmere {

/// Makes an object clickable.
class ClickBox final : public Listed<ClickBox> {
public:
    Box box; // counts in the object's space
    bool enabled = true;
};

/// The nearest enabled box that the ray meets, or null. One around its start is the nearest. `counts` may skip boxes.
ClickBox* FirstClickBox(const Scene&, const Ray&, float far, const std::function<bool(const ClickBox&)>& counts = {});

} // namespace Quillmere
