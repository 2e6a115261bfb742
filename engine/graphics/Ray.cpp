/*
 * Tests rays against boxes, triangle meshes and drawn objects. The ray is first moved into the
 * thing's own space, where the box is upright and the vertices serve as they are. HitDrawn runs
 * HitMesh with a filter that lets the ray pass whatever isn't visible. Distances count in lengths
 * of the ray's direction, so hits on different things can be compared.
 */
#include "engine/graphics/Ray.hpp"

#include "engine/graphics/MeshRenderer.hpp"

#include <algorithm>

namespace Quillmere {

namespace {
/// The ray in the thing's own space; distances along it stay the same. None when the thing has no volume.
std::optional<Ray> IntoSpaceOf(const Affine& thing, const Ray& ray)
{
    // Axes that lie in one plane, or one of length zero, can't be inverted.
    if (Dot(thing.x, Cross(thing.y, thing.z)) == 0)
        return {};
    // The place is subtracted first: far from the world's middle floats are coarse.
    const Affine inverse = Affine{thing.x, thing.y, thing.z, {}}.Inverse();
    // The direction must not be normalized: in a thing scaled by 2 it has half its length, and so
    // 10 steps along it stay 10.
    return Ray{inverse.Direction(ray.from - thing.place), inverse.Direction(ray.along)};
}

std::optional<float> HitBoxHere(const Ray& ray, const Box& box, float far)
{
    const Vec3 from = ray.from - box.centre;
    // Starting at 0 leaves out what lies behind the ray, and a ray that starts inside the box hits
    // at 0.
    float enter = 0;
    float leave = far;
    // Narrows the stretch to what lies between two opposite sides. From -5 with direction 1 and
    // half size 1 it runs from 4 to 6. A ray parallel to the sides either lies between them all
    // along or misses.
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

std::optional<MeshHit> HitMesh(const Ray& ray, const Affine& thing, const Mesh& mesh, float far,
                               const std::function<bool(const MeshHit&)>& counts)
{
    const auto here = IntoSpaceOf(thing, ray);
    // The bounds spare most misses the loop over the triangles, but they must enclose the
    // vertices, or hits outside them are lost.
    if (mesh.kind != Mesh::Kind::Triangles || !here || !HitBoxHere(*here, mesh.bounds, far))
        return {};
    std::optional<MeshHit> nearest;
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const MeshVertex& first = mesh.vertices[mesh.indices[i]];
        const MeshVertex& second = mesh.vertices[mesh.indices[i + 1]];
        const MeshVertex& third = mesh.vertices[mesh.indices[i + 2]];
        const Vec3 a = first.place;
        const Vec3 ab = second.place - a;
        const Vec3 ac = third.place - a;
        // From here on, u and v say how far the hit lies along the edges ab and ac; inside the
        // triangle neither is negative and their sum is at most 1.
        const Vec3 across = Cross(here->along, ac);
        const float volume = Dot(ab, across);
        const Vec3 start = here->from - a;
        const float u = Dot(start, across) / volume; // not a number when the ray runs along the triangle
        // Put as a negation because comparisons with not-a-number are false, so such a triangle is
        // skipped too.
        if (!(u >= 0 && u <= 1))
            continue;
        const Vec3 side = Cross(start, ab);
        const float v = Dot(here->along, side) / volume;
        const float distance = Dot(ac, side) / volume;
        if (v < 0 || u + v > 1 || distance < 0 || distance > far)
            continue;
        // The edges are transformed before the cross product, which keeps the normal upright on
        // the surface under uneven scaling.
        const Vec3 normal = Normalized(Cross(thing.Direction(ab), thing.Direction(ac)));
        const bool isBack = Dot(normal, ray.along) > 0;
        const Vec2 uv = first.uv0 + (second.uv0 - first.uv0) * u + (third.uv0 - first.uv0) * v;
        const MeshHit hit{distance, isBack ? -normal : normal, uv, i, isBack};
        // A refused hit leaves far as it was, so triangles behind it can still be found.
        if (counts && !counts(hit))
            continue;
        nearest = hit;
        far = distance;
    }
    return nearest;
}

static bool IsClear(const Material& material, Vec2 uv)
{
    static const NameId mainTexture = Name("_MainTex");
    const Value* const value = material.Find(mainTexture);
    const TexturePtr* const texture = value ? std::get_if<TexturePtr>(value) : nullptr;
    if (!texture || !*texture)
        return false;
    const Image& image = (*texture)->Pixels();
    const auto at = [](float share, int size) {
        // A uv of 1 would give one pixel too many: 64 in a picture 64 wide becomes 63. Values
        // beyond the picture read its edge.
        return std::clamp(static_cast<int>(share * static_cast<float>(size)), 0, size - 1);
    };
    return image.pixels[at(uv.y, image.height) * image.width + at(uv.x, image.width)].a < 128;
}

std::optional<MeshHit> HitDrawn(const Ray& ray, const Affine& thing, const Drawing& drawn, float far)
{
    if (!drawn.shown || !drawn.mesh)
        return {};
    return HitMesh(ray, thing, *drawn.mesh, far, [&](const MeshHit& hit) {
        // Finds the part by the position of the triangle's first index. If none holds it, the
        // number is parts.size(), past the last material when there is one for each part.
        const auto part = std::ranges::find_if(drawn.mesh->parts, [&](const Mesh::Part& each) {
            return hit.first >= each.first && hit.first < each.first + each.count;
        });
        const auto number = static_cast<std::size_t>(part - drawn.mesh->parts.begin());
        const Material* const material = number < drawn.materials.size() ? drawn.materials[number].get() : nullptr;
        if (!material || !material->GetShader())
            return false;
        // The ray goes on through back sides that the shader culls and through pixels of less than
        // half alpha.
        return !(hit.isBack && material->GetShader()->cull) && !IsClear(*material, hit.uv);
    });
}

} // namespace Quillmere
