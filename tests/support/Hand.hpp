#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// The player's hand on a panel: finds things as a test names them, and touches them as a player would.
///
/// Things are named "#quit" by name, ".text-button" by class, or by the text on them. The first one counts that is
/// displayed. What isn't there, or can't be clicked, throws with the reason.
class Hand {
public:
    explicit Hand(Ui::Panel& panel, bool touches = false) : _panel(panel), _touches(touches) {}

    Ui::ElementPtr Find(std::string_view what) const;
    bool Sees(std::string_view what) const;

    void Click(std::string_view what, PointerButton = PointerButton::Primary, Modifiers = {});
    /// Moves to the thing's centre.
    void PointAt(std::string_view what);

    // In panel units.
    void Move(Vec2 to);
    void Press(PointerButton = PointerButton::Primary, Modifiers = {});
    void Release(PointerButton = PointerButton::Primary, Modifiers = {});
    void Wheel(float notches); // positive towards the player

private:
    Ui::ElementPtr First(std::string_view what) const;
    void Feed(PointerInput);

    Ui::Panel& _panel;
    bool _touches, _isPressed = false;
    Vec2 _place;
};

} // namespace Quillmere
