/*
 * Draws a view into half floats, passes it through two layers of a quarter of its width and
 * height, and joins the result with the view in the real target. Begin makes the layers and leaves
 * the view's frame bound; the view is drawn next, and End does the rest with the size that Begin
 * stored. _bright and _spread take turns as source and destination, since GL gives no defined
 * result for reading a texture while drawing into it.
 */
#include "engine/graphics/gpu/Glow.hpp"

namespace Quillmere {

Glow::Glow(Gpu& gpu)
    : _gpu(gpu), _isPossible(gpu.Has("GL_EXT_color_buffer_half_float") || gpu.Has("GL_EXT_color_buffer_float"))
{
}

Glow::Layer Glow::MakeLayer(Gpu::Size size, bool hasDepth)
{
    Layer layer{.texture = _gpu.NewTexture({.filter = Filter::Smooth}, false)};
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA16F, size.width, size.height);
    layer.frame = _gpu.NewFrame(layer.texture, size, hasDepth ? &layer.depth : nullptr);
    return layer;
}

void Glow::Begin(Gpu::Size size)
{
    // Layers are replaced only when the size changes, and the old GL names then go to the
    // leftovers. A side below 4 pixels still gets a quarter of 1, as storage cannot have size 0.
    if (size != _size) {
        const Gpu::Size quarter{std::max(1, size.width / 4), std::max(1, size.height / 4)};
        _view = MakeLayer(size, true);
        _bright = MakeLayer(quarter, false);
        _spread = MakeLayer(quarter, false);
        _size = size;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, _view.frame);
    glViewport(0, 0, size.width, size.height);
    glDisable(GL_SCISSOR_TEST);
}

void Glow::End(const Target& to, float strength)
{
    static const Shader* const taking = FindShader("Engine/GlowTaken");
    static const Shader* const spreading = FindShader("Engine/GlowSpread");
    static const Shader* const adding = FindShader("Engine/GlowAdded");
    static const NameId screen = Name("screen"), view = Name("view"), spread = Name("spread"), along = Name("along"),
                        share = Name("strength");
    const std::array<FlatVertex, 4> corners{
        {{{-1, -1}, {0, 0}, {}}, {{1, -1}, {1, 0}, {}}, {{1, 1}, {1, 1}, {}}, {{-1, 1}, {0, 1}, {}}}};
    const std::array<std::uint32_t, 6> indices{0, 1, 2, 0, 2, 3};
    _gpu.StreamFlat(corners, indices);
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    const auto pass = [&](const Shader& step, const Layer& source, Vec2 direction) {
        const Program* program = _gpu.Use(step);
        if (!program)
            return;
        program->Bind(view, _view.texture);
        program->Bind(spread, source.texture);
        glUniform4f(program->Location(screen), 1, 1, 0, 0);
        glUniform2f(program->Location(along), direction.x, direction.y);
        glUniform1f(program->Location(share), strength);
        glDrawElements(GL_TRIANGLES, indices.size(), GL_UNSIGNED_INT, nullptr);
    };
    const Vec2 pixel{1 / static_cast<float>(_size.width), 1 / static_cast<float>(_size.height)};
    glViewport(0, 0, std::max(1, _size.width / 4), std::max(1, _size.height / 4));
    glBindFramebuffer(GL_FRAMEBUFFER, _bright.frame);
    pass(*taking, _spread, pixel);
    // Each round goes sideways into _spread and upright back into _bright, so the result ends in
    // _bright. The first step of 4 pixels of the view is one pixel of these smaller layers.
    for (const float wide : {4.f, 10.f}) { // pixels of the view: two rounds make a soft edge
        glBindFramebuffer(GL_FRAMEBUFFER, _spread.frame);
        pass(*spreading, _bright, {pixel.x * wide, 0});
        glBindFramebuffer(GL_FRAMEBUFFER, _bright.frame);
        pass(*spreading, _spread, {0, pixel.y * wide});
    }
    // Also sets the viewport back to the full target. Blending is still off, so this last pass
    // replaces what the target held.
    _gpu.DrawInto(&to);
    pass(*adding, _bright, {});
}

} // namespace Quillmere
