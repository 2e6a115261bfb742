#include <SDL.h>
#include <cstdlib>

/// Shows the game's window until it is closed. "--frames N" closes it after N frames, for scripts.
int main(int count, char** words)
{
    const bool limited = count == 3 && std::string_view(words[1]) == "--frames";
    int framesLeft = limited ? std::atoi(words[2]) : 0;

    SDL_Window* window = nullptr;
    if (SDL_Init(SDL_INIT_VIDEO) == 0)
        window = SDL_CreateWindow("Quillmere", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, 1280, 960,
                                  SDL_WINDOW_RESIZABLE);
    if (!window) {
        fmt::print(stderr, "No window: {}\n", SDL_GetError());
        return 1;
    }

    for (bool open = true; open;) {
        for (SDL_Event event; SDL_PollEvent(&event);)
            open = open && event.type != SDL_QUIT;
        if (SDL_Surface* picture = SDL_GetWindowSurface(window)) {
            SDL_FillRect(picture, nullptr, 0);
            SDL_UpdateWindowSurface(window);
        }
        SDL_Delay(1000 / 60);
        if (limited && --framesLeft <= 0)
            open = false;
    }
    SDL_DestroyWindow(window);
    SDL_Quit();
}
