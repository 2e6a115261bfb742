#pragma once

#include "engine/base/Geometry.hpp"

#include <optional>
#include <string>

namespace Quillmere {

/// What the touch buttons, walking and fights tell each other about the player's finger.
class TouchInputState {
public:
    enum class Context { None, Target, Ground };
    enum class Route { Primary, Swallow };

    // The touch buttons call these two.
    void PressHold(int actionId, bool isArrow);
    void ReleaseHold(int actionId);
    /// The action id of the button that is held, or else was tapped since the last call. -1 for none. A tap on an arrow
    /// of the old screen doesn't count.
    int TakeTouchAction();
    bool HeldIsArrow() const { return _heldIsArrow; }
    /// Where a stick, the mouse or a finger pointed when a text came up. That does nothing until it points elsewhere.
    /// -1 for nowhere.
    int SpentAction = -1;

    /// Whether lifting the finger clicks: not after a long press, nor on an arrow that has moved the party.
    Route TakeSelectRoute(int actionId);
    std::optional<int> SuppressSelectFor;
    bool SwallowNextArrowClick = false;
    /// To be called at each new press, also of the mouse.
    void OnPressStarted()
    {
        SuppressSelectFor.reset();
        SwallowNextArrowClick = false;
    }
    static bool LongPressApplies(int actionId);

    void RequestGridToggle() { _gridToggleRequested = true; }
    bool TakeGridToggle() { return std::exchange(_gridToggleRequested, false); }

    // What a fight's cursor stands on, and what one can do there
    Context CursorContext = Context::None;
    std::string ArmedAction;                    // "Cast", "Shoot"; empty when the member strikes or walks
    bool IsAccepted = false;                    // whether the cell takes that, or a step
    std::optional<Vec2> CombatHoverScreenPoint; // in pixels of the window
    void ForgetCombatPreview();

private:
    static constexpr int None = -1;

    int _held = None, _tapped = None;
    bool _heldIsArrow = false;
    bool _gridToggleRequested = false;
};

/// Tells when a finger has been held for some seconds without moving farther than `slip`.
class TouchHoldDetector {
public:
    TouchHoldDetector(double seconds, float slip) : _hold(seconds), _slip(slip) {}

    /// To be called in each frame. True once for each hold. `place` has the unit of `slip`.
    bool Tick(bool isDown, Vec2 place, double now);
    void Reset() { _isDown = false; }

private:
    const double _hold;
    const float _slip;
    bool _isDown = false, _isOver = false; // over: reported already, or the finger has slipped
    double _began = 0;
    Vec2 _origin;
};

} // namespace Quillmere
