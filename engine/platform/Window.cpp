#include "engine/platform/Window.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Image.hpp"
#include "engine/graphics/NoOpenGl.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/PreferenceStore.hpp"

#include <SDL.h>

namespace Quillmere {

constexpr Uint32 Parts = SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER;
constexpr std::string_view CoversDisplayKey = "window covers display";

using SurfacePtr = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

/// Null when there is no memory.
static SurfacePtr ToSurface(const Image& picture)
{
    SurfacePtr surface(SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32),
                       SDL_FreeSurface);
    for (int y = 0; surface && y < picture.height; y++) { // SDL's first row is the top one
        auto* const row = static_cast<std::byte*>(surface->pixels) + std::ptrdiff_t(y) * surface->pitch;
        std::ranges::copy(
            std::as_bytes(
                std::span(picture.pixels).subspan(std::size_t(picture.height - 1 - y) * picture.width, picture.width)),
            row);
    }
    return surface;
}

Window::Window(const std::string& title, int width, int height) : _window(nullptr), _cursor(nullptr, SDL_FreeCursor)
{
    // A finger is never reported as a mouse as well, nor a mouse as a finger.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // A pad's buttons count by their places: on some makes A and B are the other way round.
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");
    // SDL would report a closed window also as the program's end.
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    // KDE would switch off shadows and other effects of the whole desktop while the game is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str()); // for a desktop that says who keeps the screen awake
    const bool isReady = SDL_InitSubSystem(Parts) == 0;
    const bool hasDisplay = isReady && (SDL_GetHint(SDL_HINT_VIDEODRIVER) || // else SDL may draw where nobody sees it
                                        SDL_GetCurrentVideoDriver() != std::string_view("offscreen"));
    if (hasDisplay) {
        Renderer::PrepareWindow();
        if (SDL_Rect room; SDL_GetDisplayUsableBounds(0, &room) == 0) {
            const float finer = std::max(1.f, room.h / 1370.f); // than the screens for which the size is meant
            const float fits = std::min({finer, 0.9f * room.w / width, 0.9f * room.h / height}); // with the frame
            width = static_cast<int>(width * fits);
            height = static_cast<int>(height * fits);
        }
        const Uint32 cover = DeviceSettings().Int(CoversDisplayKey) == 1 ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
        _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                   SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | cover);
    }
    if (!_window) {
        const std::string reason = isReady && !hasDisplay ? "there is no display" : SDL_GetError();
        SDL_QuitSubSystem(Parts);
        if (hasDisplay)
            throw NoOpenGl(reason);
        throw Errors::NotSupported("No window: " + reason);
    }
    if (const auto icon = DecodeImage(std::as_bytes(std::span(FindEmbedded("quill.png").value()))))
        SDL_SetWindowIcon(_window, ToSurface(*icon).get());
    SDL_StopTextInput();
}

Window::~Window()
{
    _pads.clear();
    _cursor.reset();
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(Parts);
}

int Window::Width() const
{
    int width = 0;
    SDL_GL_GetDrawableSize(_window, &width, nullptr);
    return width;
}

int Window::Height() const
{
    int height = 0;
    SDL_GL_GetDrawableSize(_window, nullptr, &height);
    return height;
}

Rect Window::SafeArea() const
{
    return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
}

float Window::DotsPerInch() const
{
    constexpr float usual = 96;
    float dots = 0;
    return SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &dots, nullptr, nullptr) == 0 && dots > 0 ? dots
                                                                                                           : usual;
}

void Window::ComeForward()
{
    SDL_ShowWindow(_window);
    if (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED)
        SDL_RestoreWindow(_window);
    SDL_PumpEvents(); // they tell what has become of the window
    const Uint32 flags = SDL_GetWindowFlags(_window);
    if (!(flags & SDL_WINDOW_INPUT_FOCUS)) { // many desktops only let new windows come forward
        SDL_HideWindow(_window);
        SDL_ShowWindow(_window);
        SDL_PumpEvents();
        if (flags & SDL_WINDOW_MAXIMIZED) // a new window isn't
            SDL_MaximizeWindow(_window);
    }
    SDL_RaiseWindow(_window);
}

void Window::Present()
{
    SDL_GL_SwapWindow(_window);
}

std::optional<int> Window::Exposures() const
{
    const bool isHidden = SDL_GetWindowFlags(_window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
    return isHidden ? std::nullopt : std::optional(_exposures);
}

void Window::SetCursor(const Image& picture, Vec2 hotSpot)
{
    int units = 0; // the window's width in the units of cursors, which may be larger than pixels
    SDL_GetWindowSize(_window, &units, nullptr);
    const float scale = static_cast<float>(units) / static_cast<float>(std::max(Width(), 1));
    const int width = std::max(RoundEven<int>(static_cast<float>(picture.width) * scale), 1);
    const int height = std::max(RoundEven<int>(static_cast<float>(picture.height) * scale), 1);
    const Image shown = Scaled(picture, width, height);
    const SurfacePtr surface = ToSurface(shown);
    SDL_Cursor* const cursor =
        SDL_CreateColorCursor(surface.get(), static_cast<int>(hotSpot.x * scale), static_cast<int>(hotSpot.y * scale));
    if (cursor) {
        SDL_SetCursor(cursor);
        _cursor.reset(cursor); // the old cursor isn't shown any more
    }
}

void Window::ShowCursor(bool shown)
{
    SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE);
}

void Window::MovePointer(Vec2 to)
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(_window, &width, &height);
    SDL_WarpMouseInWindow(_window, static_cast<int>(to.x * width / Width()),
                          static_cast<int>(height - to.y * height / Height()));
}

/// Under Wayland X programs are told that the pointer has moved, but it hasn't.
bool Window::CanMovePointer() const
{
    return !SDL_getenv("WAYLAND_DISPLAY");
}

void Window::SetTextInput(bool on)
{
    on ? SDL_StartTextInput() : SDL_StopTextInput();
}

Vec2 Window::ToPixels(Vec2 place) const
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(_window, &width, &height);
    return {place.x * Width() / std::max(width, 1), (height - place.y) * Height() / std::max(height, 1)};
}

void Window::FeedFinger(Devices& devices, const SDL_Event& event)
{
    const auto id = event.tfinger.fingerId;
    if (event.type == SDL_FINGERDOWN) {
        int free = 0;
        while (std::ranges::any_of(_fingers, [&](const auto& finger) { return finger.second == free; }))
            free++;
        _fingers.try_emplace(id, free);
    }
    const auto finger = _fingers.find(id);
    if (finger == _fingers.end()) // the finger was forgotten when the window lost the focus
        return;
    devices.Feed({.kind = DeviceEvent::Touch,
                  .index = finger->second,
                  .down = event.type != SDL_FINGERUP,
                  .value = {event.tfinger.x * Width(), (1 - event.tfinger.y) * Height()}});
    if (event.type == SDL_FINGERUP)
        _fingers.erase(finger);
}

void Window::OpenGamepad(int place)
{
    SDL_GameController* const opened = SDL_GameControllerOpen(place);
    if (!opened)
        return;
    const std::shared_ptr<void> device(
        opened, [](void* pad) { SDL_GameControllerClose(static_cast<SDL_GameController*>(pad)); });
    _pads[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(opened))].device = device;
}

/// Of several gamepads, the stick that leans farthest counts: the others may lie on a table, and tremble.
void Window::FeedStick(Devices& devices, int pad, int axis, float value)
{
    const int side = axis / 2;
    Vec2& stick = _pads[pad].sticks[side];
    (axis % 2 == 0 ? stick.x : stick.y) = axis % 2 == 0 ? value : -value;
    Vec2 farthest;
    for (const auto& [id, other] : _pads) {
        if (Length(other.sticks[side]) > Length(farthest))
            farthest = other.sticks[side];
    }
    devices.Feed({.kind = DeviceEvent::Stick, .index = side, .value = farthest});
}

bool Window::Pump(Devices& devices)
{
    if (!devices.keyThatTypes) {
        devices.keyThatTypes = [](char32_t letter) -> std::optional<int> {
            const SDL_Scancode key = SDL_GetScancodeFromKey(static_cast<SDL_Keycode>(Lower(letter)));
            return key != SDL_SCANCODE_UNKNOWN ? std::optional<int>(key) : std::nullopt;
        };
        devices.nameOfKey = [](int key) {
            return std::string(SDL_GetKeyName(SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(key))));
        };
    }
    if (!devices.hasTouch && SDL_GetNumTouchDevices() > 0) {
        devices.hasTouch = true;
        devices.hasMouse = false; // until a mouse moves, for the system can't be asked
    }

    bool goesOn = true;
    bool hasClicked = false;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        NoteWhetherPlayed(event);
        hasClicked |= event.type == SDL_MOUSEBUTTONDOWN;
        if (event.type == SDL_QUIT)
            goesOn = false;
        else
            Feed(devices, event);
    }
    if (hasClicked && SDL_IsTextInputActive()) { // an input method hands over what it composes, before the click ends
        SDL_StopTextInput();                     // drops the letters that still wait in SDL's queue
        SDL_StartTextInput();
    }
    constexpr Uint64 longFilm = 15 * 60 * 1000; // in milliseconds
    const bool isPlayed = _playedAt && SDL_GetTicks64() - *_playedAt < longFilm;
    if (isPlayed == SDL_IsScreenSaverEnabled())
        isPlayed ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    return goesOn;
}

/// The system keeps the display awake for keys and mice, but notices neither gamepads nor who watches a film.
void Window::NoteWhetherPlayed(const SDL_Event& event)
{
    constexpr Uint32 presses[] = {SDL_KEYDOWN, SDL_MOUSEBUTTONDOWN, SDL_FINGERDOWN, SDL_CONTROLLERBUTTONDOWN};
    const int change = event.type == SDL_WINDOWEVENT ? event.window.event : SDL_WINDOWEVENT_NONE;
    if (change == SDL_WINDOWEVENT_FOCUS_LOST)
        _playedAt.reset();
    else if (change == SDL_WINDOWEVENT_FOCUS_GAINED || std::ranges::find(presses, event.type) != std::end(presses))
        _playedAt = SDL_GetTicks64();
}

/// Covers the display, or gives the window back. The next start is as the last one ended.
void Window::CoverDisplay(bool covers)
{
    if (SDL_SetWindowFullscreen(_window, covers ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        return;
    DeviceSettings().Set(CoversDisplayKey, covers ? 1 : 0);
    DeviceSettings().Flush();
}

/// F11, and the left Alt with Enter, are for the window: the game doesn't hear of them. Whoever types "@" may still
/// hold AltGr at Enter.
bool Window::TakesKey(const SDL_KeyboardEvent& key)
{
    const bool hasAlt = (key.keysym.mod & (KMOD_LALT | KMOD_RALT | KMOD_MODE)) == KMOD_LALT;
    const bool covers =
        key.keysym.scancode == SDL_SCANCODE_F11 || (key.keysym.scancode == SDL_SCANCODE_RETURN && hasAlt);
    if (key.type != SDL_KEYDOWN || !covers)
        return false;
    CoverDisplay(!(SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN));
    return true;
}

/// Empty while text input is on: then the system tells what is typed.
static std::string LetterOf(const SDL_KeyboardEvent& key)
{
    const auto held = key.keysym.mod;
    const bool isLetter = !(key.keysym.sym & SDLK_SCANCODE_MASK) && !(held & (KMOD_CTRL | KMOD_ALT | KMOD_GUI));
    if (key.type != SDL_KEYDOWN || !isLetter || SDL_IsTextInputActive())
        return {};
    const bool isLarge = !(held & KMOD_SHIFT) != !(held & KMOD_CAPS);
    const auto small = static_cast<char32_t>(key.keysym.sym);
    const char32_t letter = isLarge ? Upper(small) : small;
    return Utf8({&letter, 1});
}

void Window::Feed(Devices& devices, const SDL_Event& event)
{
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        _isHeldKey = event.key.repeat != 0; // it does and types nothing more
        if (!_isHeldKey && !TakesKey(event.key))
            devices.Feed({.kind = DeviceEvent::Key,
                          .index = event.key.keysym.scancode,
                          .down = event.type == SDL_KEYDOWN,
                          .text = LetterOf(event.key)});
        break;
    case SDL_TEXTINPUT:
        if (!_isHeldKey)
            devices.Feed({.kind = DeviceEvent::Text, .text = event.text.text});
        break;
    case SDL_MOUSEMOTION:
        devices.hasMouse |= event.motion.which != SDL_TOUCH_MOUSEID;
        devices.Feed({.kind = DeviceEvent::Move,
                      .value = ToPixels({static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)})});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        constexpr std::pair<int, PointerButton> buttons[] = {{SDL_BUTTON_LEFT, PointerButton::Primary},
                                                             {SDL_BUTTON_RIGHT, PointerButton::Secondary},
                                                             {SDL_BUTTON_MIDDLE, PointerButton::Middle},
                                                             {SDL_BUTTON_X1, PointerButton::Back},
                                                             {SDL_BUTTON_X2, PointerButton::Forward}};
        for (const auto& [button, meaning] : buttons) {
            if (button == event.button.button)
                devices.Feed({.kind = DeviceEvent::Button,
                              .index = static_cast<int>(meaning),
                              .down = event.type == SDL_MOUSEBUTTONDOWN});
        }
        break;
    }
    case SDL_MOUSEWHEEL:
        if (event.wheel.y != 0) // whole notches: a touchpad reports many small parts of one
            devices.Feed({.kind = DeviceEvent::Wheel,
                          .value = {static_cast<float>(event.wheel.x), static_cast<float>(event.wheel.y)}});
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        FeedFinger(devices, event);
        break;
    case SDL_CONTROLLERDEVICEADDED:
        OpenGamepad(event.cdevice.which);
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        if (_pads.erase(event.cdevice.which) > 0)
            devices.Feed({.kind = DeviceEvent::PadLost});
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP: // numbered as Controls::Pad
        devices.Feed(
            {.kind = DeviceEvent::Pad, .index = event.cbutton.button, .down = event.type == SDL_CONTROLLERBUTTONDOWN});
        break;
    case SDL_CONTROLLERAXISMOTION:
        if (event.caxis.axis <= SDL_CONTROLLER_AXIS_RIGHTY)
            FeedStick(devices, event.caxis.which, event.caxis.axis, static_cast<float>(event.caxis.value) / 32767);
        break;
    case SDL_WINDOWEVENT:
        _exposures++; // after most window events the picture must be drawn again; after the others it does no harm
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            devices.Feed({.kind = DeviceEvent::Lost});
            _fingers.clear();
        } else if (event.window.event == SDL_WINDOWEVENT_CLOSE) {
            Closed.Raise();
        } else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
            // Another place lies under the pointer now. Some desktops say which only when it moves: till then, none.
            devices.Feed({.kind = DeviceEvent::MouseLost});
            _fingers.clear();
        }
        break;
    default:
        break;
    }
}

} // namespace Quillmere
