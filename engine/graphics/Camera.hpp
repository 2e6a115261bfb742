#pragma once

#include "engine/graphics/Ray.hpp"

namespace Quillmere {

/// A point of view and its lens. Left-handed, y up, z forward.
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

    /// Where a point of the world appears: x and y from 0 to 1, from the bottom left of the picture, and z, how far
    /// ahead it lies. Below 0 it is behind the camera.
    Vec3 ToView(Vec3 world) const;
    /// The ray from the camera through a point of the picture, given from 0 to 1 as by ToView.
    Ray ThroughView(Vec2 place) const;

    /// Half the height of the view: at distance 1, or at any distance without perspective.
    float HalfHeight() const;
};

} // namespace Quillmere
