#pragma once

#include "engine/base/Geometry.hpp"

#include <optional>

namespace Quillmere {

/// What touch buttons, walking and fights tell each other of a finger.
class TouchInputState {
public:
    enum class Context { None, Target, Ground };
    enum class Route { Primary, Swallow };

    // Of the touch buttons. An arrow counts as long as it is held, any other at least once
    void PressHold(int actionId, bool isArrow);
    void ReleaseHold(int actionId);
    /// -1 for none.
    int TakeTouchAction();
    bool HeldIsArrow() const { return _heldIsArrow; }
    /// Of keys and the pointer, too: what was held when a page went walks nobody until it is let go. -1: none
    int SpentAction = -1;

    /// What the release of a long press, or of an arrow that has walked, may still do.
    Route TakeSelectRoute(int actionId);
    std::optional<int> SuppressSelectFor;
    bool SwallowNextArrowClick = false;
    /// A press, also with the mouse: what the last one left is over, even if it was let go elsewhere.
    void OnPressStarted()
    {
        SuppressSelectFor.reset();
        SwallowNextArrowClick = false;
    }
    static bool LongPressApplies(int actionId);

    void RequestGridToggle() { _gridToggleRequested = true; }
    bool TakeGridToggle() { return std::exchange(_gridToggleRequested, false); }

    // What a fight would do where the finger points
    Context CursorContext = Context::None;
    bool AwaitingTarget = false, CastAccepted = false, MoveAccepted = false;
    std::optional<Vec2> CombatHoverScreenPoint; // pixels
    void ForgetCombatPreview();

private:
    static constexpr int None = -1;

    int _held = None, _tapped = None;
    bool _heldIsArrow = false;
    bool _gridToggleRequested = false;
};

/// Tells, frame by frame, when a finger has been held still long enough.
class TouchHoldDetector {
public:
    TouchHoldDetector(double seconds, float slip) : _hold(seconds), _slip(slip) {}

    /// True once for each hold. The place is in pixels.
    bool Tick(bool isDown, Vec2 place, double now);
    void Reset() { _isDown = false; }

private:
    const double _hold;
    const float _slip;
    bool _isDown = false, _isOver = false; // over: it has fired, or the finger has slipped
    double _began = 0;
    Vec2 _origin;
};

} // namespace Quillmere
