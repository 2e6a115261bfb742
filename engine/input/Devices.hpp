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

/// A key, a button, a stick. The index is the device's own; paths name them for people and settings.
struct Control {
    Device device;
    int index;

    auto operator<=>(const Control&) const = default;
};

/// A finger on the screen. Pixels, y upwards.
struct Finger {
    int id = 0;
    Vec2 position, delta;
    Vec2 aside; // from where it is on the glass: see `aimOfFinger`
};

/// What a device reports. A window feeds these, and so do tests.
struct DeviceEvent {
    enum Kind {
        Key,    // index: the key by its place, as on a USB keyboard
        Button, // of the mouse, in the order of PointerButton
        Pad,    // button of the gamepad, see Controls.hpp
        Stick,  // 0 left, 1 right; value: x and y from -1 to 1, y upwards
        Move,   // of the mouse; value: where it is now
        Wheel,  // value: notches
        Touch,  // index: the finger; value: where it is now. Down also while it moves
        Text,   // what was typed
        Lost,   // the window has lost the keyboard: everything is released
        PadLost // the gamepad has gone: its buttons are released
    } kind;
    int index = 0;
    bool down = false;
    Vec2 value;
    std::string text;
    double cameAt = 0; // Feed notes it
};

/// The player's devices, standing still for a whole frame.
///
/// A path names a control: "<Keyboard>/enter", "<Mouse>/leftButton", "<Gamepad>/dpad/up". Letter case doesn't count.
/// "<Keyboard>/#(q)" is the key that types q on the player's keyboard.
class Devices {
public:
    /// At any time. What comes counts from the next frame on.
    void Feed(DeviceEvent event);
    /// Takes what has come, up to the first press: a key, a button, a finger, or the end of a click, which does
    /// something. The rest waits for the next frame. So each press is heard after all that came before it, and by what
    /// the player has been shown since.
    void BeginFrame();
    /// While it is set, all that comes waits: what it is meant for isn't there yet.
    bool isHeldUp = false;
    /// On the frames' clock: when the latest event came that has been taken. It may have waited.
    double CameAt() const { return _cameAt; }

    std::optional<Control> Find(std::string_view path) const;
    static std::string PathOf(Control control);
    /// As the player's keyboard has it: "A", "Left Shift".
    std::string DisplayName(Control control) const;

    bool IsDown(Control control) const;
    bool WentDown(Control control) const;
    bool WentUp(Control control) const;
    /// 0 or 1 for keys and buttons, else how far: a stick to one side, notches of the wheel.
    float Amount(Control control) const;
    /// Of a stick, or of the mouse's way since the last frame. Zero for what has no two directions.
    Vec2 Way(Control control) const;
    /// Keys and buttons, in the keyboard's order.
    std::vector<Control> AllWentDown() const;

    const std::string& Typed() const { return _typed; }
    /// What the pointers did, in order, for the interface.
    std::span<const PointerInput> Pointers() const { return _pointers; }
    /// How many frames have begun.
    long Frame() const { return _frame; }

    bool hasKeyboard = true, hasMouse = true, hasTouch = false;
    bool usesPad = false;        // more lately than keys and the mouse's buttons
    Vec2 position, delta, wheel; // of the mouse: pixels, y upwards; notches
    std::vector<Finger> fingers; // those on the screen, in the order in which they came

    /// Where a finger means to press that lands there. It stays as far aside until it is lifted. Empty: just there.
    std::function<Vec2(Vec2)> aimOfFinger;

    // The player's keyboard layout. Empty ones go by the places of the keys.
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
    Modifiers HeldModifiers() const;

    std::vector<DeviceEvent> _coming;
    std::vector<Switch> _switches; // all that were ever pressed, in the keyboard's order
    Vec2 _sticks[2];
    std::string _typed;
    std::vector<PointerInput> _pointers;
    long _frame = 0;
    double _cameAt = 0;
};

} // namespace Quillmere
