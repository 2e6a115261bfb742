#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

/// Tells presses, drags and long touches on an element apart. Positions are in the element's own space.
class DragGesture {
public:
    struct Limits {
        float Drag = 0; // how far the pointer moves before a drag begins
        std::chrono::milliseconds DoubleClick{500};
        std::chrono::milliseconds LongPress{0}; // after this a finger counts as a right click; 0: never
    };
    DragGesture(Ui::ElementPtr target, Limits limits);
    DragGesture(const DragGesture&) = delete;
    ~DragGesture();

    Signal<Vec2, int> Pressed; // position, and the count of quick presses: 2 for a double click
    Signal<Vec2> SecondaryPressed, DragStarted, Dragged;
    Signal<Vec2, bool> Released; // position, and whether it was a drag
    Signal<> Lost;               // instead of Released, when something else takes over the pointer

    /// Takes the way from the press to the pointer, and decides whether a drag begins. Empty: Limits::Drag decides.
    std::function<bool(Vec2)> StartsDrag;

    bool IsPressed() const { return _pointer.has_value(); }
    bool LastPressWasTouch() const { return _wasTouch; }
    /// Ends a press or drag without a signal.
    void Cancel();
    /// Counts a key as a press, and gives the count that Pressed would give.
    int CountActivation(Vec2 at)
    {
        _wasTouch = false;
        return CountClicks({}, PointerButton::Primary, at);
    }

private:
    void OnDown(const Ui::PointerDown& down);
    void OnMove(const Ui::PointerMove& move);
    void OnUp(const Ui::PointerUp& up);
    void OnLongPress();
    void Lose(int pointer);
    int CountClicks(std::optional<int> pointer, PointerButton button, Vec2 at);

    const Ui::ElementPtr _target;
    const Limits _limits;
    std::vector<Ui::HandlerId> _handlers;
    std::optional<int> _pointer; // none while nothing is pressed
    Vec2 _pressedAt;
    bool _isDragging = false, _wasTouch = false;
    Ui::TimerPtr _longPress;

    struct Press {
        std::optional<int> pointer; // none: a key
        PointerButton button{};
        Vec2 at;
        double when = 0;
        int count = 0;
    } _last;
};

} // namespace Quillmere
