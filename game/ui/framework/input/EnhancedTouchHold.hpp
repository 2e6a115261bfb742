#pragma once

#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

struct TouchPress {
    int Serial = 0; // differs from press to press
    bool IsDown = false;
    Vec2 Position; // in units of Ui::Panel
};
/// Tells when a press has become a long one.
class EnhancedTouchHold {
public:
    /// `slip` is how far the finger may move.
    EnhancedTouchHold(double seconds, float slip) : _hold(seconds, slip) {}

    /// Call this once a frame. It is true once for each long press.
    bool Tick(const TouchPress& press, double now)
    {
        if (std::exchange(_watched, press.Serial) != press.Serial)
            _hold.Reset();
        return _hold.Tick(press.IsDown, press.Position, now);
    }
    void Reset() { _hold.Reset(); }

private:
    TouchHoldDetector _hold;
    std::optional<int> _watched;
};

} // namespace Quillmere
