#pragma once

#include "engine/platform/IWindow.hpp"

#include <map>
#include <memory>
#include <optional>
#include <string>

struct SDL_Cursor;
struct SDL_KeyboardEvent;
struct SDL_Window;
union SDL_Event;

namespace Quillmere {

class Window final : public IWindow {
public:
    /// Throws NotSupported when there is no display, and NoOpenGl when nothing can be drawn on it.
    Window(const std::string& title, int width, int height);
    Window(const Window&) = delete;
    ~Window() override;

    bool Pump(Devices& devices) override;
    void ComeForward() override;
    void Present() override;
    std::optional<int> Exposures() const override;

    int Width() const override;
    int Height() const override;
    Rect SafeArea() const override;
    float DotsPerInch() const override;

    void SetCursor(const Image& picture, Vec2 hotSpot) override;
    void ShowCursor(bool shown) override;
    void MovePointer(Vec2 to) override;
    bool CanMovePointer() const override;
    void SetTextInput(bool on) override;

    /// What a Renderer draws into.
    SDL_Window* Handle() const { return _window; }

private:
    void NoteWhetherPlayed(const SDL_Event& event);
    void Feed(Devices& devices, const SDL_Event& event);
    bool TakesKey(const SDL_KeyboardEvent& key);
    void CoverDisplay(bool covers);
    void OpenGamepad(int place);
    void FeedStick(Devices& devices, int pad, int axis, float value);
    /// Converts a place in the window's own units, from the top left, to pixels from the bottom left.
    Vec2 ToPixels(Vec2 place) const;
    void FeedFinger(Devices& devices, const SDL_Event& event);

    struct Pad {
        std::shared_ptr<void> device; // closes when it is released
        Vec2 sticks[2];
    };

    SDL_Window* _window;
    std::unique_ptr<SDL_Cursor, void (*)(SDL_Cursor*)> _cursor;
    std::map<int, Pad> _pads;             // connected gamepads, by the system's ids
    std::map<std::int64_t, int> _fingers; // the fingers on the screen: the system's id and our own small number
    int _exposures = 0;
    /// When anything was pressed last, in milliseconds. None while the window is left.
    std::optional<std::uint64_t> _playedAt;
    bool _isHeldKey = false; // whether the latest key was pressed before, and is still held
};

} // namespace Quillmere
