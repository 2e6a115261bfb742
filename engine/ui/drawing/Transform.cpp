/*
 * Finds the upright bounds of a transformed rectangle and the transform that undoes another.
 */
#include "engine/ui/drawing/Transform.hpp"

#include <algorithm>

namespace Quillmere::Ui {

Rect Transform::Bound(Rect r) const
{
    // After a turn, any corner can be the outermost, so all four are compared.
    const Vec2 corners[] = {Point({r.x, r.y}), Point({r.Right(), r.y}), Point({r.x, r.Bottom()}),
                            Point({r.Right(), r.Bottom()})};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::Inverse() const
{
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0)
        return {{}, {}, {-1e9f, -1e9f}};
    const Transform turned{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
    // Undoes the move in turned units: for scale 2 and place (10, 0), the new place is (-5, 0).
    return {turned.x, turned.y, -turned.Direction(place)};
}

} // namespace Quillmere::Ui
