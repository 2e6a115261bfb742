/*
 * Draws textured triangles into one flat target through OpenGL and copies pixels from textures
 * into targets. The simpler Draw overloads lead to the one that takes vertices and indices: a
 * rectangle becomes four corners, and four corners become two triangles. That one picks the
 * program, then sets target, geometry, values and blending, in this order, before the draw call.
 * The Copy functions need no canvas; they use a shader of their own and no blending.
 */
#include "engine/graphics/Canvas.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

// Both triangles share the diagonal from corner 0 to corner 2, so the four corners must be given
// in turn around the picture.
static constexpr std::array<std::uint32_t, 6> Quad{0, 1, 2, 0, 2, 3};

// Places run downwards and texture parts upwards, so the upper corners take part.Bottom() and the
// lower ones part.y. With the part {0, 0, 1, 1} the top left corner reads uv (0, 1).
static std::array<FlatVertex, 4> Corners(const Rect& to, const Rect& part)
{
    const Pixel white{255, 255, 255, 255};
    return {{{{to.x, to.y}, {part.x, part.Bottom()}, white},
             {{to.Right(), to.y}, {part.Right(), part.Bottom()}, white},
             {{to.Right(), to.Bottom()}, {part.Right(), part.y}, white},
             {{to.x, to.Bottom()}, {part.x, part.y}, white}}};
}

void Canvas::Draw(const TexturePtr& texture, const Rect& to, const Rect& part, const Material* material)
{
    Draw(texture, Corners(to, part), material);
}

void Canvas::Draw(const TexturePtr& texture, const std::array<FlatVertex, 4>& corners, const Material* material)
{
    Draw(texture, corners, Quad, material);
}

void Canvas::Draw(const TexturePtr& texture, std::span<const FlatVertex> vertices,
                  std::span<const std::uint32_t> triangles, const Material* material)
{
    static const NameId mainTexture = Name("_MainTex"), multiplies = Name("multiplies");
    static const Material plain(FindShader("Engine/Picture"));

    // OpenGL leaves the result undefined when a texture is read while it is drawn into.
    if (texture.get() == &_target)
        throw Errors::Argument("texture", fmt::format("'{}' can't be drawn into itself.", _target.Name()));
    const auto* target = dynamic_cast<const Target*>(texture.get());
    if (target && target->Use() == Target::For::World) { // such a target holds light, but bytes are wanted
        const auto bytes = std::make_shared<Target>(target->Name(), target->Width(), target->Height());
        Copy(*target, *bytes);
        return Draw(bytes, vertices, triangles, material);
    }
    // The values are set on a copy, so the caller's material keeps its own _MainTex.
    Material drawn = material ? *material : plain;
    drawn.Set(mainTexture, texture);
    Gpu& gpu = Gpu::Current();
    const Program* program = drawn.GetShader() ? gpu.Use(*drawn.GetShader()) : nullptr;
    if (!program)
        return;
    gpu.BeginFlat(*program, &_target);
    gpu.StreamFlat(vertices, triangles);
    gpu.SetValues(*program, drawn, Gpu::As::Bytes);
    // Is 1 only for a plain texture that holds colours. A target's colours are multiplied by alpha
    // already, and doing it twice would darken soft edges.
    glUniform1f(program->Location(multiplies), texture && !target && texture->Kind().holds == Holds::Color);
    Gpu::SetBlend(drawn);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(triangles.size()), GL_UNSIGNED_INT, nullptr);
}

void Canvas::Fill(const TexturePtr& source, const Material& material)
{
    Draw(source, {0, 0, static_cast<float>(_target.Width()), static_cast<float>(_target.Height())}, {0, 0, 1, 1},
         &material);
}

void Canvas::Clear(const Rgba& color, std::optional<Rect> part)
{
    // The target must be bound first, for glClear acts on whatever is bound at that moment.
    Gpu::Current().DrawInto(&_target);
    if (part)
        Gpu::Clip(*part, _target.Height());
    // glClear writes without a shader, so the colour is multiplied by its alpha here: red at half
    // alpha is stored as (0.5, 0, 0, 0.5).
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

long DrawingsInto(const Target& target)
{
    return Gpu::DrawingsInto(target);
}

void Copy(const Texture& from, Target& to)
{
    Copy(from, {0, 0, static_cast<float>(from.Width()), static_cast<float>(from.Height())}, to, 0, 0);
}

void Copy(const Texture& from, const Rect& part, Target& to, int x, int y)
{
    static const Shader* const shader = FindShader("Engine/Copy");
    static const NameId isLight = Name("isLight"), shift = Name("shift");
    if (&from == &to)
        throw Errors::Argument("to", fmt::format("'{}' can't be copied into itself.", from.Name()));

    // Where the part would lie in the target, cut to what both have.
    const float byX = static_cast<float>(x) - part.x;
    const float byY = static_cast<float>(y) - part.y;
    const Rect place = Rect{part.x + byX, part.y + byY, part.width, part.height}
                           .Intersect({byX, byY, static_cast<float>(from.Width()), static_cast<float>(from.Height())})
                           .Intersect({0, 0, static_cast<float>(to.Width()), static_cast<float>(to.Height())});
    Gpu& gpu = Gpu::Current();
    const Program* program = gpu.Use(*shader);
    if (!program || place.width < 1 || place.height < 1)
        return;
    // Corners wants places from the top, but this one counts from the bottom. In a target 100
    // high, a place from 10 to 30 starts 70 below the top.
    const float height = static_cast<float>(gpu.BeginFlat(*program, &to).height);
    gpu.StreamFlat(Corners({place.x, height - place.Bottom(), place.width, place.height}, {}), Quad);
    glUniform1f(program->Location(isLight), gpu.Bind(0, &from, Gpu::As::Bytes) == Gpu::As::Light);
    glUniform2f(program->Location(shift), -byX, -byY);
    // With blending on, clear source pixels would leave the old ones standing instead of replacing
    // them.
    glDisable(GL_BLEND);
    glDrawElements(GL_TRIANGLES, Quad.size(), GL_UNSIGNED_INT, nullptr);
}

} // namespace Quillmere
