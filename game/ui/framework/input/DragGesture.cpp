/*
 * Follows one pointer at a time from its press on the target to its end, and turns that into
 * signals. OnDown captures the pointer and keeps it in _pointer; OnMove, OnUp and Lose pass over
 * other pointers. Release, loss and long press go through Cancel, which clears the state before
 * the signal is raised, so that a listener finds the gesture idle.
 */
#include "game/ui/framework/input/DragGesture.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

DragGesture::DragGesture(Ui::ElementPtr target, Limits limits) : _target(std::move(target)), _limits(limits)
{
    using namespace Ui;
    _handlers = {
        _target->On<PointerDown>([this](PointerDown& e) { OnDown(e); }, Phase::Down),
        _target->On<PointerMove>([this](PointerMove& e) { OnMove(e); }, Phase::Down),
        _target->On<PointerUp>([this](PointerUp& e) { OnUp(e); }, Phase::Down),
        _target->On<PointerCancel>([this](PointerCancel& e) { Lose(e.pointer); }, Phase::Down),
        _target->On<CaptureLost>([this](CaptureLost& e) { Lose(e.pointer); }),
    };
}

DragGesture::~DragGesture()
{
    // The handlers hold `this`, so they have to go before the gesture does.
    for (const Ui::HandlerId handler : _handlers)
        _target->Off(handler);
    Cancel();
}

void DragGesture::Cancel()
{
    if (const auto timer = std::exchange(_longPress, nullptr))
        timer->Cancel();
    _isDragging = false;
    // _pointer is emptied before the release: if that brings a CaptureLost, Lose finds no match
    // and raises nothing.
    if (const auto pointer = std::exchange(_pointer, std::nullopt); pointer && _target->HasCapture(*pointer))
        _target->Release(*pointer);
}

void DragGesture::Lose(int pointer)
{
    if (_pointer != pointer)
        return;
    Cancel();
    Lost.Raise();
}

void DragGesture::OnDown(const Ui::PointerDown& down)
{
    const Vec2 at = down.Local(*_target);
    if (down.button == PointerButton::Secondary) {
        SecondaryPressed.Raise(at);
        return;
    }
    // A press whose capture has gone unnoticed would otherwise block new ones at the check below.
    if (_pointer && !_target->HasCapture(*_pointer))
        Cancel();
    if (down.button != PointerButton::Primary || _pointer)
        return;
    _isDragging = false;
    _pressedAt = at;
    // Has to be set before CountClicks, which allows a finger more distance.
    _wasTouch = down.kind == Ui::PointerKind::Touch;
    const int count = CountClicks(down.pointer, down.button, at);
    _target->Capture(down.pointer);
    _pointer = down.pointer;
    if (_wasTouch && _limits.LongPress.count() > 0)
        _longPress = _target->After(_limits.LongPress, [this] { OnLongPress(); });
    Pressed.Raise(at, count);
}

void DragGesture::OnLongPress()
{
    _longPress = nullptr;
    if (_isDragging || !_pointer)
        return;
    // Asked before Cancel, which gives the capture back.
    const bool isHeld = _target->HasCapture(*_pointer);
    Cancel();
    if (isHeld)
        SecondaryPressed.Raise(_pressedAt);
}

void DragGesture::OnMove(const Ui::PointerMove& move)
{
    if (_pointer != move.pointer)
        return;
    const Vec2 at = move.Local(*_target), way = at - _pressedAt;
    if (!_isDragging) {
        // A finger has to leave its slack as well, even if StartsDrag agrees. With a Drag of 4 and
        // a slack of 10, a way of 7 starts a drag for a mouse, but not for a finger.
        const bool starts = StartsDrag ? StartsDrag(way) : Length(way) > _limits.Drag;
        if (!starts || (_wasTouch && Length(way) <= _target->Host()->FingerSlack()))
            return;
        _isDragging = true;
        if (const auto timer = std::exchange(_longPress, nullptr))
            timer->Cancel();
        DragStarted.Raise(at);
    }
    Dragged.Raise(at);
}

void DragGesture::OnUp(const Ui::PointerUp& up)
{
    if (_pointer != up.pointer || up.held.Has(PointerButton::Primary)) // another button of the same mouse
        return;
    const Vec2 at = up.Local(*_target);
    const bool wasDrag = _isDragging;
    Cancel();
    Released.Raise(at, wasDrag);
}

int DragGesture::CountClicks(std::optional<int> pointer, PointerButton button, Vec2 at)
{
    constexpr float slacks = 4; // how far apart the taps of a double tap may be
    const double now = FrameLoop::Current().Now().realSeconds;
    const bool isNear = Length(at - _last.at) <= _limits.Drag ||
                        (_wasTouch && Length(_target->ToPanel(at) - _target->ToPanel(_last.at)) <=
                                          slacks * _target->Host()->FingerSlack());
    // Time counts from the latest press, not the first: with 500 ms, presses at 10.0, 10.4 and
    // 10.8 seconds give 1, 2 and 3.
    const bool goesOn = _last.count > 0 && _last.pointer == pointer && _last.button == button && isNear &&
                        now < _last.when + std::chrono::duration<double>(_limits.DoubleClick).count();
    _last = {pointer, button, at, now, goesOn ? _last.count + 1 : 1};
    return _last.count;
}

} // namespace Quillmere
