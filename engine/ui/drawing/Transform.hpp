#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere::Ui {

/// Two axes and a place: what turns, scales, mirrors and moves something flat.
struct Transform {
    Vec2 x{1, 0}, y{0, 1}, place;

    Vec2 Point(Vec2 p) const { return x * p.x + y * p.y + place; }
    Vec2 Direction(Vec2 d) const { return x * d.x + y * d.y; }
    /// The smallest upright rectangle around the transformed one.
    Rect Bound(Rect) const;
    /// Without an inverse, as for a scale of 0, everything lands far outside: nothing there can be hit.
    Transform Inverse() const;
    /// Neither turned nor skewed. Mirrored is upright.
    bool IsUpright() const { return x.y == 0 && y.x == 0; }

    bool operator==(const Transform&) const = default;
    /// First b, then a.
    friend Transform operator*(const Transform& a, const Transform& b)
    {
        return {a.Direction(b.x), a.Direction(b.y), a.Point(b.place)};
    }
};

} // namespace Quillmere::Ui
