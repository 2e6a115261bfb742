#pragma once

#include <cmath>

/// Plain values for positions, rotations and boxes. Left-handed, y up, z forward.
namespace Quillmere {

struct Vec2 {
    float x = 0, y = 0;

    bool operator==(const Vec2&) const = default;
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 b) { return *this = {x + b.x, y + b.y}; }
    Vec2& operator-=(Vec2 b) { return *this = {x - b.x, y - b.y}; }
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend Vec2 operator*(Vec2 a, float by) { return {a.x * by, a.y * by}; }
    friend Vec2 operator*(float by, Vec2 a) { return a * by; }
    friend Vec2 operator/(Vec2 a, float by) { return {a.x / by, a.y / by}; }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    bool operator==(const Vec3&) const = default;
    Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3& operator+=(Vec3 b) { return *this = {x + b.x, y + b.y, z + b.z}; }
    Vec3& operator-=(Vec3 b) { return *this = {x - b.x, y - b.y, z - b.z}; }
    friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend Vec3 operator*(Vec3 a, float by) { return {a.x * by, a.y * by, a.z * by}; }
    friend Vec3 operator*(float by, Vec3 a) { return a * by; }
    friend Vec3 operator/(Vec3 a, float by) { return {a.x / by, a.y / by, a.z / by}; }
};

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;

    bool operator==(const Vec4&) const = default;
};

inline float Dot(Vec2 a, Vec2 b)
{
    return a.x * b.x + a.y * b.y;
}
inline float Dot(Vec3 a, Vec3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vec3 Cross(Vec3 a, Vec3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec2 v)
{
    return std::sqrt(Dot(v, v));
}
inline float Length(Vec3 v)
{
    return std::sqrt(Dot(v, v));
}

/// A vector of length 0 stays as it is.
Vec2 Normalized(Vec2);
Vec3 Normalized(Vec3);

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    /// Rotates around z, then x, then y, in degrees.
    static Quaternion FromDegrees(Vec3 angles);
    static Quaternion Around(Vec3 axis, float degrees);
    /// Turns the z axis to `forward` and the y axis towards `up`. When `forward` is 0, nothing turns.
    static Quaternion Looking(Vec3 forward, Vec3 up = {0, 1, 0});

    /// The angles that FromDegrees takes, each from 0 to below 360.
    Vec3 Degrees() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }

    bool operator==(const Quaternion&) const = default;
    /// Applies b first, then a.
    friend Quaternion operator*(const Quaternion& a, const Quaternion& b);
    friend Vec3 operator*(const Quaternion&, Vec3);
};

/// A transform that can rotate, scale, mirror and move. The axes are where x, y and z lead.
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, place;

    static Affine Of(Vec3 place, const Quaternion& rotation, Vec3 scale);

    Vec3 Point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + place; }
    Vec3 Direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
    /// Without an inverse, as for a scale of 0, the result leads every point to 0, 0, 0.
    Affine Inverse() const;

    bool operator==(const Affine&) const = default;
    /// Applies b first, then a.
    friend Affine operator*(const Affine& a, const Affine& b);
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float Right() const { return x + width; }
    float Bottom() const { return y + height; } // where y counts downwards
    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    /// What two rectangles share; width and height are never below 0.
    Rect Intersect(const Rect&) const;

    bool operator==(const Rect&) const = default;
};

/// A box by its centre and half its size.
struct Box {
    Vec3 centre, half;

    bool operator==(const Box&) const = default;
};

/// A colour of four floats from 0 to 1, not premultiplied.
struct Rgba {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Rgba() = default;
    constexpr Rgba(float r, float g, float b, float a) : r(r), g(g), b(b), a(a) {} // no default: alpha 0 is invisible

    bool operator==(const Rgba&) const = default;
};

inline constexpr Rgba White{1, 1, 1, 1};
inline constexpr Rgba Black{0, 0, 0, 1};

} // namespace Quillmere
