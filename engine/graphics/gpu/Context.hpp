#pragma once

#include <SDL.h>

namespace Quillmere {

/// An OpenGL ES 3.0 context on a window, or on a hidden one of its own, which needs no display.
class Context {
public:
    /// Throws NoOpenGl.
    explicit Context(SDL_Window* window = nullptr);
    Context(const Context&) = delete;
    ~Context();

    /// Call this before making a window for a Context.
    static void PrepareWindow();

    SDL_Window* Window() const { return _window; }
    /// Makes this context the current one again. False: the system has taken it away.
    bool Use();

private:
    void CloseWindow();

    SDL_Window* _window;
    bool _ownsWindow;
    SDL_GLContext _context = nullptr;
};

} // namespace Quillmere
