/*
 * Turns pointer states into view angles by way of three stages: a press on the world arms it,
 * enough movement makes that a drag, and each further move is scaled to degrees. Tick follows the
 * button when a pointer is present and a finger otherwise. ConsumeClick uses the state that Tick
 * leaves behind to tell a click from the end of a drag.
 */
#include "game/ui/travel/MouseLookDriver.hpp"

#include <algorithm>

namespace Quillmere {

void MouseLookDriver::Begin(Vec2 place, bool isOnWorld)
{
    // A press that starts off the world stays unarmed until the next press, even if it moves onto
    // the world.
    _isArmed = isOnWorld;
    _moved = {};
    _start = place;
}

void MouseLookDriver::End()
{
    // Runs in each frame without a press, but only the first one after a drag records the tick.
    if (_isDragging)
        _released = _tick;
    _isDragging = _isArmed = false;
}

Vec2 MouseLookDriver::Tick(const PointerState& pointer, bool isEnabled, const std::function<bool(Vec2)>& startsOnWorld)
{
    _tick++;
    Vec2 look;
    if (!isEnabled || !pointer.CanPoint) {
        _isDragging = _isArmed = false;
        _finger.reset();
    } else {
        look = pointer.IsPresent ? FollowButton(pointer, startsOnWorld) : FollowFinger(pointer, startsOnWorld);
    }
    // Kept up even while disabled, so a finger that was already down when looking is allowed again
    // isn't new and starts no drag.
    _fingersBefore.clear();
    for (const PointerFinger& finger : pointer.Fingers)
        _fingersBefore.push_back(finger.Id);
    return look;
}

Vec2 MouseLookDriver::FollowButton(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld)
{
    const PolledButton& button = _button == By::Primary ? pointer.Primary : pointer.Secondary;
    if (button.PressedThisFrame)
        Begin(pointer.Aim(), startsOnWorld(pointer.Aim()));
    if (!button.IsDown) {
        End();
        return {};
    }
    if (!_isArmed || button.PressedThisFrame) // earlier moves don't count
        return {};
    return Follow(pointer.Delta, pointer.FingerSlack);
}

Vec2 MouseLookDriver::FollowFinger(const PointerState& pointer, const std::function<bool(Vec2)>& startsOnWorld)
{
    for (const PointerFinger& finger : pointer.Fingers) {
        const bool isNew = std::ranges::find(_fingersBefore, finger.Id) == _fingersBefore.end();
        // One finger leads at a time; others are ignored until it has gone.
        if (!_finger && isNew && startsOnWorld(finger.Position)) {
            _finger = finger.Id;
            Begin(finger.Position, true);
        }
        if (_finger == finger.Id)
            return Follow(finger.Delta, pointer.FingerSlack);
    }
    _finger.reset();
    End();
    return {};
}

Vec2 MouseLookDriver::Follow(Vec2 way, float slack)
{
    if (!_isDragging) {
        // With a limit of 8 pixels, moves of 5 and then 4 to the right start a drag at 9. Only the
        // last 4 turn the view, so it doesn't jump.
        _moved += way;
        if (!IsFar(_moved, slack))
            return {};
        _isDragging = true;
    }
    return {way.x * Feel.DegreesPerPixel, way.y * Feel.DegreesPerPixel * Feel.PitchFraction};
}

bool MouseLookDriver::IsFar(Vec2 way, float slack) const
{
    return Length(way) >= std::max(Feel.DragThresholdPx, slack);
}

bool MouseLookDriver::ConsumeClick(const PointerState& pointer)
{
    const auto released = std::exchange(_released, std::nullopt);
    const bool isHeld = std::ranges::find(pointer.Fingers, _finger, &PointerFinger::Id) != pointer.Fingers.end();
    // With no frame between press and release, as on a slow computer. Clicks by key or pad don't count: a stick moves
    // the pointer on once a frame, however short they are.
    const bool wasQuick =
        _isArmed && !isHeld && pointer.Clicked && IsFar(*pointer.Clicked - _start, pointer.FingerSlack);
    // A drag released in tick 10 swallows a click in ticks 10 and 11, but not in 12. The exchange
    // above clears the record, so it swallows one click at most.
    return _isDragging || wasQuick || (released && _tick - *released < 2);
}

} // namespace Quillmere
