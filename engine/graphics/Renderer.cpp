#include "engine/graphics/Renderer.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

Renderer::Renderer(SDL_Window* window) : _window(window)
{
    Gpu::OpenOn(window);
}

Renderer::Renderer(int width, int height)
    : _screen(
          std::make_shared<Target>("screen", width, height, Target::For::Flat, TextureKind{.filter = Filter::Smooth}))
{
}

Renderer::~Renderer()
{
    if (_window)
        Gpu::Close();
}

void Renderer::PrepareWindow()
{
    Context::PrepareWindow();
}

int Renderer::Width() const
{
    int width = 0;
    if (_window)
        SDL_GL_GetDrawableSize(_window, &width, nullptr);
    return _window ? width : _screen->Width();
}

int Renderer::Height() const
{
    int height = 0;
    if (_window)
        SDL_GL_GetDrawableSize(_window, nullptr, &height);
    return _window ? height : _screen->Height();
}

void Renderer::BeginFrame()
{
    _last = std::exchange(_now, {});
    Gpu::Current().DrawInto(_screen.get());
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::DrawFlat(std::span<const FlatVertex> vertices, std::span<const std::uint32_t> indices,
                        std::span<const FlatBatch> batches, Target* to)
{
    static const Shader* const shader = FindShader("Engine/Flat");
    static const NameId screen = Name("_Screen"), isLight = Name("_IsLight"), premultiplied = Name("_Premultiplied");

    Gpu& gpu = Gpu::Current();
    const Program* program = gpu.Use(*shader);
    if (!program || indices.empty())
        return;
    gpu.DrawInto(to ? to : _screen.get());
    gpu.StreamFlat(vertices, indices);
    const float width = static_cast<float>(to ? to->Width() : Width());
    const float height = static_cast<float>(to ? to->Height() : Height());
    glUniform4f(program->Location(screen), 2 / width, -2 / height, -1, 1);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    for (const FlatBatch& batch : batches) {
        if (batch.clip) {
            const int left = Floor(batch.clip->x + 0.5);
            const int top = Floor(batch.clip->y + 0.5);
            const int right = std::max(left, Floor(batch.clip->Right() + 0.5));
            const int bottom = std::max(top, Floor(batch.clip->Bottom() + 0.5));
            glEnable(GL_SCISSOR_TEST);
            glScissor(left, static_cast<int>(height) - bottom, right - left, bottom - top);
        } else {
            glDisable(GL_SCISSOR_TEST);
        }
        const Gpu::As as = gpu.Bind(0, batch.texture, Gpu::As::Bytes);
        glUniform1f(program->Location(isLight), as == Gpu::As::Light);
        glUniform1f(program->Location(premultiplied), batch.premultiplied);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t{batch.first} * sizeof(std::uint32_t)));
        _now.draws++;
    }
}

TexturePtr Renderer::GrabScreen()
{
    Gpu& gpu = Gpu::Current();
    const auto grabbed = std::make_shared<Target>("grabbed screen", Width(), Height(), Target::For::Flat,
                                                  TextureKind{.filter = Filter::Smooth});
    gpu.Copy(_screen.get(), *grabbed);
    return grabbed;
}

Image Renderer::ReadScreen(std::optional<Rect> part)
{
    const Rect whole{0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
    return Gpu::Current().Read(_screen.get(), part ? whole.Intersect(*part) : whole);
}

} // namespace Quillmere
