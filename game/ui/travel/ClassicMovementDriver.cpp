/*
 * Turns whatever the player holds into one action a frame and has the party carry it out. Resolve
 * asks the keys first, then touch, then the pointer. Tick drops an action that is left over from a
 * dialogue, then offers the rest to TurnSmoothly, WalkSmoothly and Repeat, in this order. They
 * share `_held`, which tells a new press from one that goes on. Tap serves single clicks and, in
 * smooth mode, leaves most of the movement to later Ticks.
 */
#include "game/ui/travel/ClassicMovementDriver.hpp"

#include "engine/ui/Panel.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/world/play/PartyMovement.hpp"

namespace Quillmere {

// The first two are in seconds. NextRepeat is 1 / StepsASecond, so both ways of walking get the
// same rate.
constexpr double FirstRepeat = 0.38023537, NextRepeat = 0.11312217, StepsASecond = 8.84;

static int TurnOf(int action)
{
    return action == ClassicMovementDriver::Left ? 1 : action == ClassicMovementDriver::Right ? -1 : 0;
}

static int DirectionOf(int action)
{
    return action == ClassicMovementDriver::Forward ? 1 : action == ClassicMovementDriver::Backward ? -1 : 0;
}

auto ClassicMovementDriver::Resolve() const -> Held
{
    constexpr float held = 0.5f;
    const Vec2 way = _needs.Keys->LatestWay(GameAction::Move);
    // Forward and backward win over the turns when a stick or two keys point diagonally.
    if (std::abs(way.y) > held)
        return {way.y > 0 ? Forward : Backward};
    if (std::abs(way.x) > held)
        return {way.x < 0 ? Left : Right};
    const int touched = _needs.Touch->TakeTouchAction();
    if (TurnOf(touched) != 0 || DirectionOf(touched) != 0)
        return {touched, _needs.Touch->HeldIsArrow()};
    return UnderPointer();
}

auto ClassicMovementDriver::UnderPointer() const -> Held
{
    const PointerState pointer = _needs.Pointer->Now();
    if (!pointer.CanPoint || !pointer.Primary.IsDown)
        return {};
    const Ui::ElementPtr picked = _needs.Panel->Pick(_needs.Panel->FromScreen(pointer.ScreenPosition));
    // The picked element may lie inside a button, so its parents are searched too. Only an
    // `imagebutton_` counts as a screen arrow, whose click also arrives through Tap.
    for (const Ui::Element* element = picked.get(); element; element = element->Parent()) {
        for (const int action : {Forward, Backward, Left, Right}) {
            if (element->Name() == fmt::format("imagebutton_{}", action))
                return {action, true};
            if (element->Name() == fmt::format("touchpad_{}", action))
                return {action};
        }
    }
    return {};
}

void ClassicMovementDriver::Apply(PartyMovement& party, int action)
{
    switch (action) {
    case Forward:
        party.MoveForward();
        break;
    case Backward:
        party.MoveBackward();
        break;
    case Left:
        party.TurnLeft();
        break;
    case Right:
        party.TurnRight();
        break;
    }
}

void ClassicMovementDriver::Stop()
{
    // Whatever is held next counts as a new press, which also sets `_untilRepeat` again.
    _held = -1;
    _tapSteps = 0;
}

void ClassicMovementDriver::StopToRead()
{
    Stop();
    _needs.Keys->ForgetHeld(GameAction::Move);
    _needs.Touch->SpentAction = WhateverIsHeld; // of sticks and fingers
}

void ClassicMovementDriver::Tick(PartyMovement& party, bool isActive, double seconds)
{
    Held held = Resolve();
    int& spent = _needs.Touch->SpentAction;
    // The first Tick after a dialogue learns here which action is spent. If that is 72, then 72
    // does nothing until another action, or none, is held in some frame. That clears the mark, and
    // 72 works again.
    if (spent == WhateverIsHeld)
        spent = held.action;
    if (held.action != spent)
        spent = -1;
    else
        held = {};
    // This comes after the update of the spent action, so letting go while the party stands still
    // isn't missed.
    if (!isActive)
        return Stop();
    if (!_needs.IsSmooth()) {
        if (party.IsGliding()) // the player has just switched smooth walking off
            party.StopGlide();
    } else if (TurnSmoothly(party, held, seconds) || WalkSmoothly(party, held, seconds)) {
        return;
    }
    Repeat(party, held, seconds);
}

// Steps at once for a new press, then after FirstRepeat, then every NextRepeat. Smooth mode gets
// here only when nothing is held and no glide is left, which resets `_held` and runs the hotspot
// pass.
void ClassicMovementDriver::Repeat(PartyMovement& party, const Held& held, double seconds)
{
    const bool isNew = std::exchange(_held, held.action) != held.action;
    if (held.action < 0) {
        party.RunRequestedHotspotPass();
        return;
    }
    if (isNew) {
        _untilRepeat = FirstRepeat;
        // A screen arrow takes its first step by its click, so stepping here too would move the
        // party twice.
        if (!held.isScreenArrow)
            Apply(party, held.action);
        return;
    }
    _untilRepeat -= seconds;
    if (_untilRepeat > 0)
        return;
    Apply(party, held.action);
    // The arrow has already moved the party while held. The click that comes when it is let go
    // must not add a step.
    _needs.Touch->SwallowNextArrowClick |= held.isScreenArrow;
    // Missed repeats aren't made up for. With 0.05 seconds to wait, a frame of 0.3 seconds takes
    // one step, and the sum of about -0.14 becomes 0, so the next step comes in the next frame.
    _untilRepeat = std::max(0.0, _untilRepeat + NextRepeat);
}

bool ClassicMovementDriver::TurnSmoothly(PartyMovement& party, const Held& held, double seconds)
{
    const int turn = TurnOf(held.action);
    if (turn != 0) {
        _held = held.action;
        _needs.Touch->SwallowNextArrowClick |= held.isScreenArrow;
        party.GlideTurn(turn, seconds, StepsASecond);
        return true;
    }
    if (!party.IsTurnGliding())
        return false;
    // Nobody holds a turn now, but the one under way has to finish. If a walking key is held, the
    // result is false, so that WalkSmoothly runs in the same frame.
    party.GlideTurn(0, seconds, StepsASecond);
    return held.action < 0;
}

bool ClassicMovementDriver::WalkSmoothly(PartyMovement& party, const Held& held, double seconds)
{
    int direction = DirectionOf(held.action);
    if (direction != 0) {
        if (std::exchange(_held, held.action) != held.action) {
            _tapDirection = direction;
            // A new press owes a whole step, so even a short tap carries the party that far. The
            // steps still owed are walked after the key is let go.
            _tapSteps = party.GlideStepsPerStep();
        }
        _needs.Touch->SwallowNextArrowClick |= held.isScreenArrow;
    } else if (held.action >= 0 || _tapSteps == 0) {
        _tapSteps = 0;
        if (!party.IsGliding())
            return false;
        party.Glide(0, seconds, StepsASecond);
        return held.action < 0;
    } else {
        direction = _tapDirection;
    }
    const int steps = party.Glide(direction, seconds, StepsASecond);
    const bool goesOn = direction == _tapDirection && (steps > 0 || party.IsGliding());
    // With 8 steps owed and 3 just walked, 5 remain. When the party neither moved nor glides any
    // more, the rest is dropped, or a blocked party would push on forever.
    _tapSteps = goesOn ? std::max(0, _tapSteps - steps) : 0;
    return true;
}

void ClassicMovementDriver::Tap(PartyMovement& party, int action)
{
    if (!_needs.IsSmooth()) {
        Apply(party, action);
    } else if (const int turn = TurnOf(action)) {
        // Zero seconds only start the turn. The following Ticks finish it, as they do with the
        // steps owed below.
        party.GlideTurn(turn, 0, StepsASecond);
    } else {
        _tapDirection = DirectionOf(action);
        _tapSteps = party.GlideStepsPerStep();
    }
}

} // namespace Quillmere
