#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere::Ui {

/// A flat transform that can turn, scale, mirror and move. x and y are what the directions (1, 0) and (0, 1) become.
struct Transform {
    Vec2 x{1, 0}, y{0, 1}, place;

    Vec2 Point(Vec2 p) const { return x * p.x + y * p.y + place; }
    Vec2 Direction(Vec2 d) const { return x * d.x + y * d.y; }
    /// The smallest upright rectangle around the transformed one.
    Rect Bound(Rect) const;
    /// For a scale of 0, the result moves every point far outside, where nothing is hit.
    Transform Inverse() const;
    /// True when neither turned nor skewed. A mirrored transform is upright.
    bool IsUpright() const { return x.y == 0 && y.x == 0; }

    bool operator==(const Transform&) const = default;
    /// Applies b first, then a.
    friend Transform operator*(const Transform& a, const Transform& b)
    {
        return {a.Direction(b.x), a.Direction(b.y), a.Point(b.place)};
    }
};

} // namespace Quillmere::Ui
