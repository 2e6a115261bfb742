#pragma once

#include "engine/base/Geometry.hpp"

#include <map>
#include <memory>
#include <string>

struct SDL_Cursor;
struct SDL_Window;
union SDL_Event;

namespace Quillmere {

class Devices;
struct Image;

/// The game's window, and the devices that belong to it. Sizes and places are in pixels; places count from the bottom.
class Window {
public:
    /// Throws NotSupported when there is no display.
    Window(const std::string& title, int width, int height);
    Window(const Window&) = delete;
    ~Window();

    /// Feeds what has come. False: the player closes it.
    bool Pump(Devices& devices);

    int Width() const;
    int Height() const;
    /// The part that no notch and no rounded corner covers.
    Rect SafeArea() const;
    float DotsPerInch() const;

    void SetFullScreen(bool on);
    /// Shows the finished picture, and waits for the display.
    void Present();

    /// The hot spot counts from the picture's top left.
    void SetCursor(const Image& picture, Vec2 hotSpot);
    void ShowCursor(bool shown);
    /// The display may refuse it.
    void MovePointer(Vec2 to);
    /// Off until a field wants what is typed.
    void SetTextInput(bool on);

    /// What a Renderer draws into.
    SDL_Window* Handle() const { return _window; }

private:
    void Feed(Devices& devices, const SDL_Event& event);
    void OpenGamepad(int number);
    /// From the window's own units, which count from the top.
    Vec2 ToPixels(float x, float y) const;
    int NumberOfFinger(std::int64_t id, bool isLifted);

    SDL_Window* _window;
    std::unique_ptr<SDL_Cursor, void (*)(SDL_Cursor*)> _cursor;
    void* _gamepad = nullptr;
    Vec2 _sticks[2];
    std::map<std::int64_t, int> _fingers; // small numbers for the system's ids
};

} // namespace Quillmere
