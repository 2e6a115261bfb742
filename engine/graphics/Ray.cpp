#include "engine/graphics/Ray.hpp"

#include "engine/graphics/Mesh.hpp"

#include <limits>

namespace Quillmere {

namespace {
/// The ray in the thing's own space; distances along it stay the same. None when the thing has no volume.
std::optional<Ray> IntoSpaceOf(const Affine& thing, const Ray& ray)
{
    if (Dot(thing.x, Cross(thing.y, thing.z)) == 0)
        return {};
    // The place is subtracted first: far from the world's middle floats are coarse.
    const Affine inverse = Affine{thing.x, thing.y, thing.z, {}}.Inverse();
    return Ray{inverse.Direction(ray.from - thing.place), inverse.Direction(ray.along)};
}

std::optional<float> HitBoxHere(const Ray& ray, const Box& box, float far)
{
    const Vec3 from = ray.from - box.centre;
    float enter = 0;
    float leave = far;
    const auto cut = [&](float start, float along, float half) {
        if (along == 0)
            return std::abs(start) <= half;
        const float a = (-half - start) / along;
        const float b = (half - start) / along;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
        return enter <= leave;
    };
    if (cut(from.x, ray.along.x, box.half.x) && cut(from.y, ray.along.y, box.half.y) &&
        cut(from.z, ray.along.z, box.half.z))
        return enter;
    return {};
}
} // namespace

std::optional<float> HitBox(const Ray& ray, const Affine& thing, const Box& box, float far)
{
    const auto here = IntoSpaceOf(thing, ray);
    return here ? HitBoxHere(*here, box, far) : std::nullopt;
}

std::optional<MeshHit> HitMesh(const Ray& ray, const Affine& thing, const Mesh& mesh, float far)
{
    const auto here = IntoSpaceOf(thing, ray);
    if (mesh.kind != Mesh::Kind::Triangles || !here || !HitBoxHere(*here, mesh.bounds, far))
        return {};
    float nearest = far;
    std::optional<Vec3> normal;
    Vec2 uv;
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const MeshVertex& first = mesh.vertices[mesh.indices[i]];
        const MeshVertex& second = mesh.vertices[mesh.indices[i + 1]];
        const MeshVertex& third = mesh.vertices[mesh.indices[i + 2]];
        const Vec3 a = first.place;
        const Vec3 ab = second.place - a;
        const Vec3 ac = third.place - a;
        const Vec3 across = Cross(here->along, ac);
        const float volume = Dot(ab, across);
        const Vec3 start = here->from - a;
        const float u = Dot(start, across) / volume; // not a number when the ray runs along the triangle
        if (!(u >= 0 && u <= 1))
            continue;
        const Vec3 side = Cross(start, ab);
        const float v = Dot(here->along, side) / volume;
        const float distance = Dot(ac, side) / volume;
        if (v >= 0 && u + v <= 1 && distance >= 0 && distance <= nearest) {
            nearest = distance;
            normal = Cross(thing.Direction(ab), thing.Direction(ac));
            uv = first.uv0 + (second.uv0 - first.uv0) * u + (third.uv0 - first.uv0) * v;
        }
    }
    if (!normal)
        return {};
    return MeshHit{nearest, Normalized(Dot(*normal, ray.along) > 0 ? -*normal : *normal), uv};
}

} // namespace Quillmere
