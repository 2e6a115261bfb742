#pragma once

#include "engine/graphics/Ray.hpp"

namespace Quillmere {

/// How the world is looked at. Left-handed, y up, z forward.
struct Camera {
    Vec3 position;
    Quaternion rotation;
    float fieldOfView = 60; // vertical, in degrees
    float aspect = 4.f / 3;
    float nearClip = 0.1f, farClip = 2000;
    float orthographicHeight = 0; // above 0: no perspective

    Vec3 Right() const { return rotation * Vec3{1, 0, 0}; }
    Vec3 Up() const { return rotation * Vec3{0, 1, 0}; }
    Vec3 Forward() const { return rotation * Vec3{0, 0, 1}; }

    /// Where a place is seen: x and y from 0 to 1, from the bottom left, and how deep it lies. A depth below 0 is
    /// behind.
    Vec3 ToView(Vec3 world) const;
    /// The ray on which lie all places that are seen there.
    Ray ThroughView(Vec2 place) const;

    /// Half of what is seen upwards: at distance 1, or anywhere without perspective.
    float HalfHeight() const;
};

} // namespace Quillmere
