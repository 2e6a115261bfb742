#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Ray.hpp"

namespace Quillmere {

/// Makes an object clickable.
class ClickBox final : public Listed<ClickBox> {
public:
    Box box; // in the object's coordinates
    bool enabled = true;
};

/// The nearest enabled box that the ray meets, or null. A box in which the ray starts is the nearest. Boxes for which
/// `counts` returns false are skipped.
ClickBox* FirstClickBox(const Scene&, const Ray&, float far, const std::function<bool(const ClickBox&)>& counts = {});

} // namespace Quillmere
