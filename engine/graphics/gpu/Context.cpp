/*
 * Opens an OpenGL ES context on a given window, or on a hidden 16 by 16 one made here. SDL reads
 * the attributes when a window is created, so PrepareWindow stands apart for callers who bring
 * their own. A failed step falls through to one exit that closes the window and throws.
 */
#include "engine/graphics/gpu/Context.hpp"

#include "engine/graphics/NoOpenGl.hpp"

namespace Quillmere {

void Context::PrepareWindow()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_RED_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // views of the world have their own depth buffer
}

Context::Context(SDL_Window* window) : _window(window), _ownsWindow(!window)
{
    if (_ownsWindow) {
        if (!SDL_WasInit(SDL_INIT_VIDEO))
            SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
            PrepareWindow();
            _window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        }
    }
    if (_window)
        _context = SDL_GL_CreateContext(_window);
    if (_context) {
        SDL_GL_SetSwapInterval(1); // showing a picture waits for the display
        return;
    }
    // The message is fetched first, since the SDL calls in CloseWindow may replace it. The
    // destructor does not run after a throw, so closing happens here.
    const std::string reason = SDL_GetError();
    CloseWindow();
    throw NoOpenGl(reason);
}

Context::~Context()
{
    SDL_GL_DeleteContext(_context);
    CloseWindow();
}

void Context::CloseWindow()
{
    if (!_ownsWindow)
        return;
    if (_window)
        SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Context::Use()
{
    return SDL_GL_GetCurrentContext() == _context || SDL_GL_MakeCurrent(_window, _context) == 0;
}

} // namespace Quillmere
