/*
 * Builds and combines rotations, transforms and rectangles. Angles become quaternions through
 * Around, whose products FromDegrees chains, and Degrees reads them back in the same order. An
 * Affine keeps the images of the three axes and a place, so making, joining and inverting one
 * comes down to moving those four vectors. The rotation formulas hold for quaternions of length 1.
 */
#include "engine/base/Geometry.hpp"

#include <algorithm>
#include <numbers>

namespace Quillmere {

namespace {
// Degrees to half the angle in radians, since a quaternion holds the sine and cosine of half its
// turn: 90 degrees becomes pi / 4.
constexpr float HalfRadians = std::numbers::pi_v<float> / 360;

template <class V>
V UnitOf(V v)
{
    const float length = Length(v);
    return length > 0 ? v / length : V{};
}

float Turned(float degrees)
{
    // fmod keeps the sign of its input: -450 leaves -90, which the next line lifts to 270.
    const float rest = std::fmod(degrees, 360.f);
    const float turned = rest < 0 ? rest + 360 : rest;
    return turned < 360 ? turned : 0; // a tiny turn backwards is rounded up
}
} // namespace

Vec2 Normalized(Vec2 v)
{
    return UnitOf(v);
}
Vec3 Normalized(Vec3 v)
{
    return UnitOf(v);
}

Quaternion Quaternion::Around(Vec3 axis, float degrees)
{
    const Vec3 part = Normalized(axis) * std::sin(degrees * HalfRadians);
    return {part.x, part.y, part.z, std::cos(degrees * HalfRadians)};
}

Quaternion Quaternion::FromDegrees(Vec3 angles)
{
    // The right factor acts first, so this turns around z, then x, then y. Degrees relies on this
    // order.
    return Around({0, 1, 0}, angles.y) * Around({1, 0, 0}, angles.x) * Around({0, 0, 1}, angles.z);
}

Quaternion Quaternion::Looking(Vec3 forward, Vec3 up)
{
    const Vec3 z = Normalized(forward);
    if (z == Vec3{})
        return {};
    Vec3 x = Normalized(Cross(up, z));
    if (x == Vec3{}) // straight up or down: any side will do
        x = std::abs(z.y) > 0.5f ? Vec3{1, 0, 0} : Vec3{0, 0, 1};
    const Vec3 y = Cross(z, x);

    // Turns the axes into a quaternion, by its largest part, so that nothing small is divided by.
    const float trace = x.x + y.y + z.z;
    // For a pure rotation the trace is 4 * w * w - 1. Above 0, w is over a half and s, which is 4
    // * w, is over 2. Otherwise x, y or z is at least a half, and the branches below divide by the
    // largest of them.
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

Vec3 Quaternion::Degrees() const
{
    constexpr float toDegrees = 180 / std::numbers::pi_v<float>;
    // The sine of the x angle. Rounding can push it slightly past 1, where asin would give NaN.
    const float lift = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    if (std::abs(lift) > 0.99999f) // looking straight up or down: y and z turn the same way
        return {Turned(std::copysign(90.f, lift)), Turned(2 * std::atan2(y, w) * toDegrees), 0};
    return {Turned(std::asin(lift) * toDegrees),
            Turned(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * toDegrees),
            Turned(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * toDegrees)};
}

Quaternion operator*(const Quaternion& a, const Quaternion& b)
{
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(const Quaternion& q, Vec3 v)
{
    const Vec3 axis{q.x, q.y, q.z};
    // Gives q * v * inverse(q) with two cross products, without building a matrix.
    const Vec3 twice = Cross(axis, v) * 2;
    return v + twice * q.w + Cross(axis, twice);
}

Affine Affine::Of(Vec3 place, const Quaternion& rotation, Vec3 scale)
{
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z}, place};
}

Affine Affine::Inverse() const
{
    const Vec3 yz = Cross(y, z);
    const Vec3 zx = Cross(z, x);
    const Vec3 xy = Cross(x, y);
    const float volume = Dot(x, yz);
    const float by = volume != 0 ? 1 / volume : 0;
    // The cross products are the rows of the inverse, so each new axis gathers one component from
    // all three. With a scale of 2, yz.x is 4 and volume 8, which gives 0.5.
    Affine inverse{Vec3{yz.x, zx.x, xy.x} * by, Vec3{yz.y, zx.y, xy.y} * by, Vec3{yz.z, zx.z, xy.z} * by, {}};
    // Needs the inverted axes first. With a scale of 2 and a place of 3, the new place is -1.5.
    inverse.place = -inverse.Direction(place);
    return inverse;
}

Affine operator*(const Affine& a, const Affine& b)
{
    return {a.Direction(b.x), a.Direction(b.y), a.Direction(b.z), a.Point(b.place)};
}

Rect Rect::Intersect(const Rect& b) const
{
    const float left = std::max(x, b.x);
    const float top = std::max(y, b.y);
    // From 0 to 10 and from 6 to 16 share 6 to 10, a width of 4. Rectangles apart would give a
    // negative width, which becomes 0.
    return {left, top, std::max(0.f, std::min(x + width, b.x + b.width) - left),
            std::max(0.f, std::min(y + height, b.y + b.height) - top)};
}

} // namespace Quillmere
