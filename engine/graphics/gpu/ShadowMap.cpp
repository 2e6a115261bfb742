/*
 * Renders the depth of things as seen from the sun, for shaders to compare against. Aim computes
 * the rows that lead from places relative to the eye to places on the map, and keeps them. Draw
 * uses the kept rows to leave out things beside the map, so it needs the same eye as the last Aim.
 * Bind hands the finished texture to a program.
 */
#include "engine/graphics/gpu/ShadowMap.hpp"

namespace Quillmere {

static constexpr float Reach = 200; // width of the map in the world
static constexpr float Ahead = 70;  // distance from the eye to the map's middle
static constexpr float Deep = 500;  // depth of the map, along the sun's light

ShadowMap::ShadowMap(Gpu& gpu) : _gpu(gpu), _texture(gpu.NewTexture({.filter = Filter::Smooth}, false))
{
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, Pixels, Pixels);
    // Sampling now returns the result of comparing a reference depth with the map, not the stored
    // depth itself.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);

    glGenFramebuffers(1, &_frame);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _texture, 0);
    // The frame holds depth only, so writing and reading of colours are switched off.
    const GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
}

std::array<Vec4, 3> ShadowMap::Aim(Vec3 eye, Vec3 forward, Vec3 towardsSun)
{
    const Quaternion turned = Quaternion::Looking(-towardsSun);
    // Flattened to the ground, so looking up or down doesn't move the map.
    const Vec3 middle = Normalized(Vec3{forward.x, 0, forward.z}) * Ahead;
    // Puts the map's middle at 0.5 and its borders at 0 and 1. With the middle at 70 and a size of
    // 200, a place at 70 gives 0.35 + 0.15 = 0.5 and one at 170 gives 1.
    const auto row = [&](Vec3 axis, float size, bool onPixels) {
        // Moves by whole pixels: else the edges of shadows would crawl when the eye moves.
        double at = Dot(middle, axis);
        if (onPixels) {
            // Rounds the middle's place in the world, not the one relative to the eye, to steps of
            // 200 / 2048, about 0.1 units. Doubles keep that step exact enough far from the
            // world's middle.
            const double fromWorld = double{eye.x} * axis.x + double{eye.y} * axis.y + double{eye.z} * axis.z;
            const double pixel = double{size} / Pixels;
            at = std::round((fromWorld + at) / pixel) * pixel - fromWorld;
        }
        return Vec4{axis.x / size, axis.y / size, axis.z / size, 0.5f - static_cast<float>(at) / size};
    };
    return _rows = {row(turned * Vec3{1, 0, 0}, Reach, true), row(turned * Vec3{0, 1, 0}, Reach, true),
                    row(turned * Vec3{0, 0, 1}, Deep, false)};
}

void ShadowMap::Draw(Crowd& crowd, Vec3 eye, std::span<const Thing> things)
{
    static const Shader* const surface = FindShader("Engine/Shadow");
    static const Shader* const sprite = FindShader("Engine/SpriteShadow");

    crowd.Clear();
    for (const Thing& thing : things) {
        if (!thing.castsShadow)
            continue;
        Affine fromEye = thing.world;
        fromEye.place -= eye;
        const Vec3 middle = fromEye.Point(thing.mesh->bounds.centre);
        // The radius of a ball around the bounds, as a part of the map's width: 20 units give 0.1.
        // The thing then counts as near while its middle is between -0.1 and 1.1 on the map.
        const float radius = Length(fromEye.Direction(thing.mesh->bounds.half)) / Reach;
        const auto isNear = [&](const Vec4& row) {
            return std::abs(row.x * middle.x + row.y * middle.y + row.z * middle.z + row.w - 0.5f) < 0.5f + radius;
        };
        // The depth row isn't tested, so things far towards the sun are still drawn.
        if (isNear(_rows[0]) && isNear(_rows[1]))
            crowd.Add(thing, fromEye, 0);
    }

    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glViewport(0, 0, Pixels, Pixels);
    // The scissor test and the depth mask also limit glClear, so both are set before it.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the stored depths away from the sun, more on steep slopes; else lit surfaces would
    // cast shadows on themselves.
    glPolygonOffset(2, 4);
    // Answers false for materials that don't write depth, and when the shader doesn't compile.
    crowd.Draw([&](const Material& material) {
        if (material.GetShader()->depth != Shader::Depth::Write)
            return false;
        const Program* program = _gpu.Use(material.GetShader()->turns ? *sprite : *surface);
        if (program)
            _gpu.SetValues(*program, material, Gpu::As::Light);
        return program != nullptr;
    });
    // Left on, it would shift the depths of the world drawn next.
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void ShadowMap::Bind(const Program& program) const
{
    static const NameId name = Name("shadowMap");
    program.Bind(name, _texture);
}

} // namespace Quillmere
