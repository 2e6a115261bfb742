#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere {

class Devices;
struct DeviceEvent;

/// The player's hand: finds things on a panel as a test names them, and touches them as a player would.
///
/// Things are named "#quit" by name, ".text-button" by class, or by the text on them. Of several, the first that is
/// displayed counts. What isn't there, or can't be clicked, throws with the reason.
class Hand {
public:
    /// Touches the panel itself, without frames.
    explicit Hand(Ui::Panel& panel, bool touches = false) : _panel(panel), _touches(touches) {}
    /// Plays a whole game with the mouse, or with a finger. Each movement, press and release takes a frame.
    Hand(Ui::Panel& panel, Devices& devices, std::optional<int> finger = {})
        : _panel(panel), _touches(finger), _devices(&devices), _finger(finger.value_or(0))
    {
    }

    Ui::ElementPtr Find(std::string_view what) const;
    bool Sees(std::string_view what) const;

    void Click(std::string_view what, PointerButton = PointerButton::Primary, Modifiers = {});
    /// Moves to the thing's centre.
    void PointAt(std::string_view what);

    // Places are in panel units.
    void Move(Vec2 to);
    void Press(PointerButton = PointerButton::Primary, Modifiers = {});
    void Release(PointerButton = PointerButton::Primary, Modifiers = {});
    void Wheel(float notches); // positive towards the player

private:
    Ui::ElementPtr First(std::string_view what) const;
    void Feed(PointerInput);
    DeviceEvent EventFor(const PointerInput&) const;

    Ui::Panel& _panel;
    bool _touches, _isPressed = false;
    Devices* _devices = nullptr;
    int _finger = 0;
    Vec2 _place;
};

} // namespace Quillmere
