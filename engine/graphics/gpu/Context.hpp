#pragma once

#include "engine/base/Errors.hpp"

#include <SDL.h>

namespace Quillmere {

/// An OpenGL ES 3.0 context on a window, or on a hidden one of its own, which needs no display.
class Context {
public:
    explicit Context(SDL_Window* window = nullptr);
    Context(const Context&) = delete;
    ~Context();

    /// Call this before making a window for a Context.
    static void PrepareWindow();
    /// Tells the player why there is none, and what helps.
    static Errors::NotSupported Refusal(const std::string& reason);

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
