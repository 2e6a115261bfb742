#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

/// Tells presses, drags and long touches on an element apart. All places are in the element's own space.
class DragGesture {
public:
    struct Limits {
        float Drag = 0; // how far a press may slip
        std::chrono::milliseconds DoubleClick{500};
        std::chrono::milliseconds LongPress{0}; // of a finger: it counts as the other button. 0: never
    };
    DragGesture(Ui::ElementPtr target, Limits limits);
    DragGesture(const DragGesture&) = delete;
    ~DragGesture();

    Signal<Vec2, int> Pressed; // and how many in quick succession
    Signal<Vec2> SecondaryPressed, DragStarted, Dragged;
    Signal<Vec2, bool> Released; // and whether it was a drag
    Signal<> Lost;               // in place of that, when somebody else takes the pointer

    /// Decides in place of the limit, by the way from the press, whether a drag begins. May be empty. A finger that
    /// only slips never drags.
    std::function<bool(Vec2)> StartsDrag;

    bool IsPressed() const { return _pointer.has_value(); }
    bool LastPressWasTouch() const { return _wasTouch; }
    /// Ends what is under way. Nobody is told.
    void Cancel();
    /// For a key in place of a press: how many in quick succession.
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
    std::optional<int> _pointer; // of the press under way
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
