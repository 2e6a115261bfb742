#pragma once

#include "engine/graphics/Flat.hpp"
#include "engine/graphics/Texture.hpp"

#include <functional>
#include <span>

struct SDL_Window;

namespace Quillmere {

class Scene;
struct Thing;
class WorldCamera;

/// What a frame cost.
struct FrameFigures {
    int things = 0, draws = 0, materials = 0;
    double milliseconds = 0;
};

/// Draws views of the world into targets, then the interface onto the screen.
class Renderer {
public:
    /// The window must be made with SDL_WINDOW_OPENGL after a call of PrepareWindow, and outlive the renderer.
    explicit Renderer(SDL_Window* window);
    /// Works without a window: the screen is a target of this size. The GPU is opened when something is first drawn.
    Renderer(int width, int height);
    Renderer(const Renderer&) = delete;
    ~Renderer();

    /// Says which kind of OpenGL a window needs. Call it after SDL_Init and before SDL_CreateWindow.
    static void PrepareWindow();

    /// Compiles up to `most` more shaders, so that none stops the game at its first use. False when one doesn't compile
    /// on this computer; the log says which.
    bool CompileShaders(std::size_t most = SIZE_MAX);

    int Width() const;
    int Height() const;

    /// Starts a frame on a black screen.
    void BeginFrame();
    /// Draws a whole frame. If it isn't new, `draw` runs only when GrabScreen or ReadScreen needs the picture.
    void Frame(std::function<void()> draw, bool isNew);
    /// Whether the window has to show the latest frame.
    bool IsNew() const { return _isNew; }
    /// Whether the picture has changed since the last call. Pass another number as `looks` when something outside the
    /// scene has changed.
    bool HasChanged(const Scene&, std::uint64_t looks);

    /// Draws what every enabled camera of a scene sees into its target, in the order in which they were switched on.
    /// In a frame that only differs in its `looks`, the targets keep their pictures.
    void DrawViews(const Scene&);
    /// Draws at once what a camera sees, into its own target or `instead`.
    void DrawView(const WorldCamera&, Target* instead = nullptr);

    /// Draws triangles in their order, onto the screen or into a target. Blends colours without gamma correction.
    ///
    /// A target then holds colours multiplied by their alpha: show it with FlatBatch::premultiplied.
    void DrawFlat(std::span<const FlatVertex>, std::span<const std::uint32_t> indices, std::span<const FlatBatch>,
                  Target* to = nullptr);

    /// The finished frame as a texture, which stays on the GPU.
    TexturePtr GrabScreen();
    /// The finished frame, or a part of it; rows count from the bottom. Waits for the GPU: fit for a few pixels and for
    /// tests.
    Image ReadScreen(std::optional<Rect> part = {});

    /// The figures of the frame before this one.
    const FrameFigures& LastFrame() const { return _last; }

private:
    void DrawFrame();

    SDL_Window* _window = nullptr;
    std::shared_ptr<Target> _screen; // null with a window
    std::function<void()> _frame;    // draws the latest frame; empty once it has run
    std::size_t _compiled = 0;
    bool _isNew = false;
    std::size_t _seen = 0; // a hash of all that cameras may see
    std::uint64_t _looks = 0;
    std::uint64_t _changes = ~std::uint64_t{0};
    bool _keepsViews = false; // in this frame, only something before the views has changed
    FrameFigures _last, _now;
    std::vector<Thing> _things; // the things in the present view; kept for its memory
};

} // namespace Quillmere
