#pragma once

#include "engine/base/Geometry.hpp"

#include <algorithm>

namespace Quillmere {

/// How a box is scaled and moved into the middle of a field: its point p goes to Scale * p + Offset.
struct FieldFit {
    float Scale = 1;
    Vec2 Offset;

    static FieldFit Fit(const Rect& box, const Rect& field)
    {
        const Vec2 corner{box.x, box.y}, place{field.x, field.y};
        if (std::min({box.width, box.height, field.width, field.height}) <= 0)
            return {1, place - corner};
        const float scale = std::min(field.width / box.width, field.height / box.height);
        const Vec2 spare = Vec2{field.width, field.height} - scale * Vec2{box.width, box.height};
        return {scale, spare * 0.5f + place - scale * corner};
    }

    bool operator==(const FieldFit&) const = default;
};

} // namespace Quillmere
