/*
 * Converts points of the world to places in the picture and places back to rays, both scaled by
 * HalfHeight.
 */
#include "engine/graphics/Camera.hpp"

#include <numbers>

namespace Quillmere {

float Camera::HalfHeight() const
{
    // Dividing by 360 halves the angle, too: 60 degrees give the tangent of 30, about 0.577.
    return orthographicHeight > 0 ? orthographicHeight / 2 : std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
}

Vec3 Camera::ToView(Vec3 world) const
{
    const Vec3 p = rotation.Inverse() * (world - position);
    // With perspective the view widens with distance; at z 0, 1 avoids dividing by zero.
    const float half = HalfHeight() * (orthographicHeight > 0 || p.z == 0 ? 1 : p.z);
    return {0.5f + p.x / (2 * half * aspect), 0.5f + p.y / (2 * half), p.z};
}

Ray Camera::ThroughView(Vec2 place) const
{
    const float up = (2 * place.y - 1) * HalfHeight();
    const float right = (2 * place.x - 1) * HalfHeight() * aspect;
    if (orthographicHeight > 0)
        return {position + Right() * right + Up() * up, Forward()};
    return {position, Normalized(rotation * Vec3{right, up, 1})};
}

} // namespace Quillmere
