/*
 * Keeps a touched action until it is read, decides which clicks to swallow, and times long
 * presses. PressHold and ReleaseHold set the state that TakeTouchAction reads; TouchHoldDetector
 * works apart, on its own.
 */
#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

static bool IsArrow(int actionId)
{
    constexpr int up = 72, left = 75, right = 77, down = 80;
    return actionId == up || actionId == left || actionId == right || actionId == down;
}

void TouchInputState::PressHold(int actionId, bool isArrow)
{
    _held = actionId;
    _heldIsArrow = isArrow;
    // A tap let go before the next read is still reported once. Arrows count only while held.
    _tapped = isArrow ? None : actionId;
    SpentAction = None;
    SwallowNextArrowClick = false;
}

void TouchInputState::ReleaseHold(int actionId)
{
    // After 72 and then 77 are pressed, letting go of 72 leaves 77 held.
    if (actionId != _held)
        return;
    _held = None;
    _heldIsArrow = false;
}

int TouchInputState::TakeTouchAction()
{
    const int tapped = std::exchange(_tapped, None);
    return _held != None ? _held : tapped;
}

auto TouchInputState::TakeSelectRoute(int actionId) -> Route
{
    if (SwallowNextArrowClick && IsArrow(actionId)) {
        SwallowNextArrowClick = false;
        return Route::Swallow;
    }
    // The mark is cleared even when another action comes, so it never outlasts this check.
    return std::exchange(SuppressSelectFor, std::nullopt) == actionId ? Route::Swallow : Route::Primary;
}

bool TouchInputState::LongPressApplies(int actionId)
{
    return !IsArrow(actionId);
}

void TouchInputState::ForgetCombatPreview()
{
    CombatHoverScreenPoint.reset();
    _held = _tapped = None;
    _heldIsArrow = false;
    SwallowNextArrowClick = false;
}

bool TouchHoldDetector::Tick(bool isDown, Vec2 place, double now)
{
    if (!std::exchange(_isDown, isDown) || !isDown) {
        _isOver = false;
        _began = now;
        _origin = place;
        return false;
    }
    const Vec2 way = place - _origin;
    // Once over, by slipping or by having fired, a press stays over until it is lifted, so true
    // comes at most once.
    if (_isOver || way.x * way.x + way.y * way.y > _slip * _slip) {
        _isOver = true;
        return false;
    }
    _isOver = now - _began >= _hold;
    return _isOver;
}

} // namespace Quillmere
