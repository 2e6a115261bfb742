#pragma once

#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

/// A press of a finger, wherever it was.
struct TouchPress {
    int Serial = 0; // another one for each press
    bool IsDown = false;
    Vec2 Position; // on the panel
};
/// Tells when a press has become a long one, and which tap belongs to it and means nothing more.
class EnhancedTouchHold {
public:
    EnhancedTouchHold(double seconds, float slip) : _hold(seconds, slip) {}

    /// Once a frame. True once for each long press.
    bool Tick(const TouchPress& press, double now)
    {
        if (std::exchange(_watched, press.Serial) != press.Serial)
            _hold.Reset();
        const bool fires = _hold.Tick(press.IsDown, press.Position, now);
        if (fires)
            _fired = press.Serial;
        return fires;
    }
    /// Whether the tap that ends this press is that of a long one. It is asked once.
    bool TakeTap(int serial) { return std::exchange(_fired, std::nullopt) == serial; }
    void Reset() { _hold.Reset(); }

private:
    TouchHoldDetector _hold;
    std::optional<int> _watched, _fired;
};

} // namespace Quillmere
