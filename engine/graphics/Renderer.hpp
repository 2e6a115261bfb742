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

/// Draws the interface onto the screen, and views of the world into targets.
///
/// A frame is: BeginFrame, the views, the interface, readers of the finished picture; then the window shows it.
class Renderer {
public:
    /// Draws into a window. It was made with SDL_WINDOW_OPENGL after a call of PrepareWindow, and outlives the
    /// renderer.
    explicit Renderer(SDL_Window* window);
    /// No window: the screen is a target of this size. The GPU is opened when something is first drawn.
    Renderer(int width, int height);
    Renderer(const Renderer&) = delete;
    ~Renderer();

    /// Says which kind of OpenGL a window needs. Call it after SDL_Init and before SDL_CreateWindow.
    static void PrepareWindow();

    /// Compiles so many more shaders, so that none stops the game when it is first seen. False, with an error line for
    /// each, when some don't compile here.
    bool CompileShaders(std::size_t most = SIZE_MAX);

    /// The size of the screen in pixels.
    int Width() const;
    int Height() const;

    /// Starts a frame on a black screen.
    void BeginFrame();
    /// A whole frame. One that isn't new is drawn only when its picture is asked for.
    void Frame(std::function<void()> draw, bool isNew);
    /// Whether the window has to show the latest frame.
    bool IsNew() const { return _isNew; }
    /// Whether a frame would look different from the latest new one. `looks` stands for all that isn't in the scene.
    bool HasChanged(const Scene&, std::uint64_t looks);

    /// Draws what every enabled camera of a scene sees into its target, in the order in which they were switched on.
    void DrawViews(const Scene&);
    /// Draws what a camera sees, at once, into its target or another one.
    void DrawView(const WorldCamera&, Target* instead = nullptr);

    /// Draws triangles in their order, blending plain bytes, onto the screen or into a target.
    ///
    /// What is drawn into a target lies there with its colours multiplied by their alpha: show it with
    /// FlatBatch::premultiplied.
    void DrawFlat(std::span<const FlatVertex>, std::span<const std::uint32_t> indices, std::span<const FlatBatch>,
                  Target* to = nullptr);

    /// The finished frame as a texture. Stays on the GPU.
    TexturePtr GrabScreen();
    /// The finished frame, or a part of it; rows count from the bottom. Waits for the GPU: fit for a few pixels and for
    /// tests.
    Image ReadScreen(std::optional<Rect> part = {});

    /// The figures of the frame before this one.
    const FrameFigures& LastFrame() const { return _last; }

private:
    void DrawFrame();

    SDL_Window* _window = nullptr;
    std::shared_ptr<Target> _screen; // without a window
    std::function<void()> _frame;    // while it isn't drawn
    std::size_t _compiled = 0;       // shaders
    bool _isNew = false;
    std::size_t _looks = 0;     // stands for all that was seen
    std::uint64_t _changes = 0; // when a new frame was last drawn
    FrameFigures _last, _now;
    std::vector<Thing> _things; // in view; kept for its memory
};

} // namespace Quillmere
