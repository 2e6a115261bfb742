#pragma once

#include "engine/input/PointerInput.hpp"

#include <compare>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

enum class Device : std::uint8_t { Keyboard, Mouse, Gamepad };

/// A key, a button or a stick. The index is the device's own number for it; settings use paths instead.
struct Control {
    Device device;
    int index;

    auto operator<=>(const Control&) const = default;
};

/// A finger on the screen. Pixels, y upwards.
struct Finger {
    int id = 0;
    Vec2 position, delta;
    Vec2 aside; // from the point that was touched to `position`: see `aimOfFinger`
};

/// What a device reports.
struct DeviceEvent {
    enum Kind {
        Key,      // index: the key by its place, as on a USB keyboard; text: the letter on it, while text input is off
        Button,   // of the mouse, in the order of PointerButton
        Pad,      // button of the gamepad, see Controls.hpp
        Stick,    // 0 left, 1 right; value: x and y from -1 to 1, y upwards
        Move,     // of the mouse; value: where it is now
        Wheel,    // value: notches
        Touch,    // index: the finger; value: where it is now. `down` stays true while it moves
        Text,     // what was typed
        Lost,     // the window has lost the keyboard: everything is released
        PadLost,  // the gamepad has gone: its buttons are released
        MouseLost // nobody knows where the mouse points until it moves: its buttons and all fingers are released
    } kind;
    int index = 0;
    bool down = false;
    Vec2 value;
    std::string text;
    double cameAt = 0; // set by Feed, in seconds of FrameLoop::Now()
};

/// The player's keyboard, mouse, fingers and gamepad. Their state stays the same for a whole frame.
///
/// A path names a control: "<Keyboard>/enter", "<Mouse>/leftButton", "<Gamepad>/dpad/up". Letter case doesn't count.
/// "<Keyboard>/#(q)" is the key that types q on the player's keyboard.
class Devices {
public:
    /// May be called at any time. The event counts from the next frame on.
    void Feed(DeviceEvent event);
    /// Takes the events that have come, up to the first press or the end of a click. The rest waits for the next frame:
    /// so the player has seen what one press did before the next one counts.
    void BeginFrame();
    /// Tells which event waits, and with it all later ones, because the screen that it is meant for isn't there yet.
    /// May be empty.
    std::function<bool(const DeviceEvent&)> isEarly;
    /// The first event that waits for the next frame. Null when there is none.
    const DeviceEvent* Next() const { return _coming.empty() ? nullptr : &_coming.front(); }
    /// The time of the last event that BeginFrame has taken, in seconds of FrameLoop::Now().
    double CameAt() const { return _cameAt; }

    std::optional<Control> Find(std::string_view path) const;
    static std::string PathOf(Control control);
    /// The name on the player's keyboard: "A", "Left Shift".
    std::string DisplayName(Control control) const;

    bool IsDown(Control control) const;
    bool WentDown(Control control) const;
    bool WentUp(Control control) const;
    /// 0 or 1 for keys and buttons. For a side of a stick how far it leans there, up to 1; for the wheel its notches.
    float Amount(Control control) const;
    /// Where a stick points, or how far the mouse has moved since the last frame. Zero for all other controls.
    Vec2 Way(Control control) const;
    /// All keys and buttons that were pressed in this frame, sorted.
    std::vector<Control> AllWentDown() const;

    const std::string& Typed() const { return _typed; }
    /// The letters of keys that were pressed while text input was off: the field that they are meant for may have come.
    const std::string& TypedEarly() const { return _typedEarly; }
    /// What the mouse and fingers did in this frame, in order, for the interface.
    std::span<const PointerInput> Pointers() const { return _pointers; }
    long Frame() const { return _frame; }

    bool hasMouse = true, hasTouch = false;
    static constexpr Vec2 Nowhere{-1, -1}; // outside the window
    Vec2 position = Nowhere, delta, wheel; // the mouse, in pixels, y upwards; the wheel in notches
    std::vector<Finger> fingers;           // on the screen, in the order in which they came

    /// Takes the point that a new finger touches, and returns the one that the player means. The finger's position
    /// stays shifted by the difference until it is lifted. May be empty.
    std::function<Vec2(Vec2)> aimOfFinger;

    // What the player's keyboard layout says. When these are empty, keys count by their places.
    std::function<std::optional<int>(char32_t)> keyThatTypes;
    std::function<std::string(int key)> nameOfKey;

private:
    struct Switch {
        Control control;
        bool isDown = false, wentDown = false, wentUp = false;
    };

    const Switch* Known(Control control) const;
    void Press(Control control, bool down);
    bool HasPress() const;
    void Take(const DeviceEvent& event);
    void TakeMouse(PointerInput::Kind kind, PointerButton button, Vec2 by = {});
    void TakeTouch(int id, bool down, Vec2 to);
    void TakeStick(int stick, Vec2 value);
    void Release(std::initializer_list<Device> lost);
    void ReleasePad();
    void ReleaseAll();
    void ReleaseFingers();
    Modifiers HeldModifiers() const;

    std::vector<DeviceEvent> _coming;
    std::vector<Switch> _switches; // all controls that were ever pressed, sorted
    Vec2 _sticks[2];
    std::string _typed, _typedEarly;
    std::vector<PointerInput> _pointers;
    long _frame = 0;
    double _cameAt = 0;
};

} // namespace Quillmere
