/*
 * Turns the raw input of mouse and fingers into events for elements. Feed brings a pointer's
 * record up to date, sends enter and leave through Hover, and then handles the press, move,
 * release or wheel. A press gives the pointer to the nearest clickable element, which gets its
 * moves and releases until the button is up; a Click follows if the pointer is then still over it.
 * Each entry in a list of hovered elements stands for one count in the element's _hovers, so lists
 * and counts must change together. After a layout, Update looks again at what lies under resting
 * pointers.
 */
#include "engine/ui/Pointers.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/Timers.hpp"

namespace Quillmere::Ui {

namespace {

constexpr double ClickSeconds = 0.5; // between presses that count as one series
constexpr float ClickRange = 10;     // how far a mouse may move between them

// Copies the part that all pointer events share; fields of E's own, such as the wheel's dy, keep
// their defaults until the caller sets them.
template <class E>
E As(const PointerEvent& pointer)
{
    E event;
    static_cast<PointerEvent&>(event) = pointer;
    return event;
}

bool Holds(const std::vector<ElementPtr>& elements, const ElementPtr& one)
{
    return std::find(elements.begin(), elements.end(), one) != elements.end();
}

/// The element and all its parents, the root first.
std::vector<ElementPtr> PathTo(const ElementPtr& element)
{
    std::vector<ElementPtr> path;
    for (Element* one = element.get(); one; one = one->Parent())
        path.push_back(one->shared_from_this());
    std::reverse(path.begin(), path.end());
    return path;
}

// An element also stands in itself.
bool StandsIn(const Element& element, const Element& ancestor)
{
    const Element* one = &element;
    while (one && one != &ancestor)
        one = one->Parent();
    return one;
}

// Shift with the primary button still clicks, while other modifiers, or shift with another button,
// prevent it. The event keeps its shift, as only a copy is changed here.
bool AllowsClick(PointerButton button, Modifiers modifiers)
{
    if (button == PointerButton::Primary)
        modifiers.shift = false;
    return modifiers == Modifiers();
}

} // namespace

void Pointers::Feed(const PointerInput& input)
{
    // Something may have opened, moved or gone since the last event, though no frame has shown it.
    if ((input.kind == PointerInput::Down || input.kind == PointerInput::Up) && !_panel.IsCalm())
        _panel.Update();
    if (input.touch && input.kind == PointerInput::Down)
        LoseMouse();
    Pointer& pointer = _pointers[input.pointer];
    const Vec2 position = _panel.FromScreen(input.position);
    // A press may arrive at a new place without a move before it, and a mouse that a touch has
    // sent away comes back with its next input.
    const bool hasMoved = input.kind == PointerInput::Move || !pointer.isOver || pointer.now.position != position;
    PointerEvent& now = pointer.now;
    now.pointer = input.pointer;
    now.kind = input.touch ? PointerKind::Touch : PointerKind::Mouse;
    now.modifiers = input.modifiers;
    now.position = position;
    // Screen y counts upwards, the panel's downwards: at 2 pixels per unit, (4, 6) becomes (2,
    // -3). A wheel's delta is no movement.
    now.delta =
        input.kind == PointerInput::Wheel ? Vec2() : Vec2{input.delta.x, -input.delta.y} / _panel.PixelsPerUnit();
    pointer.isOver = true;
    if (hasMoved) {
        // Has to come before Hover, which can only leave elements that are in the pointer's own
        // list.
        TakeOver(pointer);
        Hover(pointer);
    }

    switch (input.kind) {
    case PointerInput::Down:
        now.button = input.button;
        Down(pointer);
        break;
    case PointerInput::Move:
        if (const ElementPtr target = Target(pointer)) {
            auto move = As<PointerMove>(now);
            target->Walk(move);
        }
        break;
    case PointerInput::Up:
        now.button = input.button;
        Up(pointer);
        break;
    case PointerInput::Cancel:
        Cancel(pointer);
        break;
    case PointerInput::Wheel:
        // Goes to what lies under the pointer, even while another element holds it.
        if (const ElementPtr target = _panel.Pick(position)) {
            auto wheel = As<Wheel>(now);
            wheel.dy = -input.delta.y;
            target->Walk(wheel);
        }
        break;
    }

    // A lifted finger is over nothing. Its holder and hovered elements must be released before the
    // record goes, or their pressed state and counts would stay; `now` is part of that record, so
    // the erase comes last.
    if (input.touch && (input.kind == PointerInput::Up || input.kind == PointerInput::Cancel)) {
        EndCapture(pointer);
        LeaveAll(pointer.hovered, now);
        _pointers.erase(input.pointer);
    }
}

ElementPtr Pointers::Target(const Pointer& pointer) const
{
    return pointer.holder ? pointer.holder : _panel.Pick(pointer.now.position);
}

void Pointers::CountClicks(PointerEvent& now)
{
    const double time = _panel._timers->Now();
    const float range = now.kind == PointerKind::Touch ? 4 * _panel.FingerSlack() : ClickRange;
    // Compared with the press just before, not with the first of the series: presses at 0, 0.4 and
    // 0.8 seconds in one place count 1, 2, 3. The last press is shared by all pointers, so a
    // second tap counts on even if the finger has a new number.
    const bool isNext = _lastPress.count > 0 && _lastPress.button == now.button &&
                        time - _lastPress.time <= ClickSeconds &&
                        Quillmere::Length(now.position - _lastPress.position) <= range;
    now.clicks = isNext ? _lastPress.count + 1 : 1;
    _lastPress = {now.button, now.position, time, now.clicks};
}

void Pointers::Down(Pointer& pointer)
{
    pointer.now.held.Set(pointer.now.button, true);
    CountClicks(pointer.now);
    const ElementPtr target = _panel.Pick(pointer.now.position);
    if (!target)
        return;
    auto down = As<PointerDown>(pointer.now);
    target->Walk(down);
    // A handler may stop the press or remove the target; then there is neither capture nor focus.
    if (down.Stopped() || target->Host() != &_panel)
        return;

    if (AllowsClick(down.button, down.modifiers)) {
        Element* clickable = target.get();
        while (clickable && !clickable->HasClick(down.button))
            clickable = clickable->Parent();
        // A child that has taken the pointer keeps it, such as a slider in a row that can be clicked.
        const bool isTaken =
            clickable && pointer.holder && pointer.holder.get() != clickable && StandsIn(*pointer.holder, *clickable);
        if (clickable && !isTaken) {
            // A disabled element captures too, so the press doesn't reach a clickable parent, but
            // it is never marked as pressed and gets no Click. SetPressed must follow, for Capture
            // clears the pressed element when the holder changes.
            Capture(down.pointer, clickable->shared_from_this());
            if (clickable->Enabled())
                SetPressed(pointer, pointer.holder);
        }
    }
    _panel.FocusNearest(*target);
}

void Pointers::Up(Pointer& pointer)
{
    pointer.now.held.Set(pointer.now.button, false);
    const auto up = pointer.now;
    if (const ElementPtr target = Target(pointer)) {
        auto event = As<PointerUp>(up);
        target->Walk(event);
    }
    // The holder keeps the pointer until the button that it was captured with is released,
    // whatever other buttons do.
    if (!pointer.holder || pointer.now.held.Has(pointer.holding))
        return;
    // Read before EndCapture, which clears it.
    const ElementPtr pressed = pointer.pressed;
    EndCapture(pointer);
    const ElementPtr under = _panel.Pick(up.position); // an element that has come between swallows the click
    // What lies under the pointer may be a child, such as the label of a button. Enabled is asked
    // again, since a handler may have changed it after the press.
    if (pressed && under && pressed->Enabled() && StandsIn(*under, *pressed))
        pressed->Tell(As<Click>(up));
    // Without a holder, other elements can be entered again at once. A finger needs no look, as
    // Feed drops it next; after SendEnter or SendLeave the next movement decides.
    if (!_isHoverSent && pointer.now.kind == PointerKind::Mouse)
        Hover(pointer);
}

void Pointers::Cancel(Pointer& pointer)
{
    pointer.now.held = {};
    if (const ElementPtr target = Target(pointer)) {
        auto cancel = As<PointerCancel>(pointer.now);
        target->Walk(cancel);
    }
    EndCapture(pointer);
}

// ---- Capture

ElementPtr Pointers::Holder(int pointer) const
{
    const auto found = _pointers.find(pointer);
    return found == _pointers.end() ? nullptr : found->second.holder;
}

void Pointers::Capture(int id, ElementPtr holder)
{
    Pointer& pointer = _pointers[id];
    // Keeps the pressed element and the holding button when the same holder captures again.
    if (pointer.holder == holder)
        return;
    EndCapture(pointer);
    pointer.now.pointer = id;
    pointer.holder = std::move(holder);
    const auto& [button, held] = std::tie(pointer.now.button, pointer.now.held);
    // The latest button may already be up. If the secondary one was pressed and released while the
    // primary one is held, the capture belongs to the primary one. Without any held button the
    // latest counts.
    pointer.holding = held.Has(button) || !held.Any() ? button : held.First();
}

void Pointers::SetPressed(Pointer& pointer, ElementPtr element)
{
    const ElementPtr before = std::exchange(pointer.pressed, std::move(element));
    // The shift at the time of the press, from which IsInHolder measures how far the element has
    // moved since.
    pointer.pressedAt = pointer.pressed ? pointer.pressed->Movement() : Vec2();
    // The old element comes first, so that one which is pressed again ends up pressed.
    for (const auto& [one, isPressed] : {std::pair(before, false), {pointer.pressed, true}}) {
        if (!one)
            continue;
        one->_isPressed = isPressed;
        one->SheetStyleChanged();
    }
}

void Pointers::EndCapture(Pointer& pointer)
{
    SetPressed(pointer, nullptr);
    // The holder is cleared before it is told, so its handler sees a free pointer and a second
    // call sends nothing.
    if (const ElementPtr holder = std::exchange(pointer.holder, nullptr))
        holder->Tell(As<CaptureLost>(pointer.now));
}

// ---- Enter and leave

/// Sends enter and leave for what lies under the pointer now. While an element holds the pointer, only that one and its
/// parents can be entered or left.
void Pointers::Hover(Pointer& pointer)
{
    if (!pointer.isOver)
        return;
    const PointerEvent now = pointer.now;
    Elements next;
    if (const ElementPtr holder = pointer.holder) {
        const Elements path = PathTo(holder);
        // Inside the holder, it and its parents count as entered; outside, they are all left
        // together. Hovered elements that aren't on this path stay as they are until the capture
        // ends.
        if (IsInHolder(pointer))
            next = path;
        std::copy_if(pointer.hovered.begin(), pointer.hovered.end(), std::back_inserter(next),
                     [&](const ElementPtr& element) { return !Holds(path, element); });
    } else {
        next = PathTo(_panel.Pick(now.position));
    }

    LeaveAllBut(next, pointer);
    for (const ElementPtr& element : next)
        Enter(pointer.hovered, element, now);
}

void Pointers::LeaveAllBut(const Elements& those, Pointer& pointer)
{
    const PointerEvent now = pointer.now;
    // A copy, because Leave erases from the list and handlers may change it as well. Going
    // backwards lets children leave before their parents.
    const Elements before = pointer.hovered;
    for (auto element = before.rbegin(); element != before.rend(); ++element) {
        if (!Holds(those, *element))
            Leave(pointer.hovered, *element, now);
    }
}

/// A button may move while it is pressed. Its old place still counts then, or it would flicker when the pointer is at
/// its edge.
bool Pointers::IsInHolder(const Pointer& pointer) const
{
    const Element& holder = *pointer.holder;
    if (_panel.IsInside(holder, pointer.now.position))
        return true;
    if (pointer.pressed != pointer.holder || !holder.Parent())
        return false;
    // Shifts the point along with the element, which amounts to testing the old place. If a button
    // has moved from 100 down to 102, a pointer at 100 is tested at 102 and still counts as
    // inside.
    const Vec2 moved = holder.Parent()->OnPanel().Direction(holder.Movement() - pointer.pressedAt);
    return _panel.IsInside(holder, pointer.now.position + moved);
}

/// An element only hears of the first of several pointers that enter it, and of the last that leaves.
void Pointers::Enter(Elements& hovered, const ElementPtr& element, const PointerEvent& now)
{
    // The host is checked because a handler called for a parent may have removed this element.
    if (Holds(hovered, element) || element->Host() != &_panel)
        return;
    hovered.push_back(element);
    if (element->_hovers++ > 0)
        return;
    element->SheetStyleChanged();
    element->Tell(As<PointerEnter>(now));
}

void Pointers::Leave(Elements& hovered, const ElementPtr& element, const PointerEvent& now)
{
    // If the element wasn't in this list, its count stays untouched. With a mouse and a finger on
    // one button the count is 2, and the first to go only lowers it to 1.
    if (std::erase(hovered, element) == 0 || --element->_hovers > 0)
        return;
    element->SheetStyleChanged();
    element->Tell(As<PointerLeave>(now));
}

void Pointers::LeaveAll(Elements& hovered, const PointerEvent& now)
{
    // Passes a copy of the pointer, as the original lies in the very list that Leave erases from.
    while (!hovered.empty())
        Leave(hovered, ElementPtr(hovered.back()), now);
}

/// Whoever touches the screen sees no mouse pointer. It lies over nothing until the mouse is used again.
void Pointers::LoseMouse()
{
    if (const auto mouse = _pointers.find(0); mouse != _pointers.end()) {
        mouse->second.isOver = false;
        LeaveAll(mouse->second.hovered, mouse->second.now);
    }
}

/// Elements entered by SendEnter count as this pointer's from now on, so that they are left before others are entered.
void Pointers::TakeOver(Pointer& pointer)
{
    _isHoverSent = false;
    for (const ElementPtr& element : std::exchange(_hoveredByCode, {})) {
        // Entered by both code and pointer, the element has two counts but keeps one entry, so one
        // count goes, without an event. Otherwise the entry moves over together with its count.
        if (Holds(pointer.hovered, element))
            --element->_hovers;
        else
            pointer.hovered.push_back(element);
    }
}

void Pointers::SendEnter(const ElementPtr& element)
{
    if (!element || element->Host() != &_panel)
        return;
    // Until the pointer moves, this stops Up and Update from entering what really lies under it.
    _isHoverSent = true;
    for (const ElementPtr& one : PathTo(element))
        Enter(_hoveredByCode, one, {});
}

void Pointers::SendLeave(const ElementPtr& element)
{
    if (!element || element->Host() != &_panel)
        return;
    _isHoverSent = true;
    // Takes everything inside the element along, but its parents stay entered.
    LeaveIf([&](const Element& one) { return StandsIn(one, *element); });
}

void Pointers::LeaveIf(const std::function<bool(const Element&)>& test)
{
    const auto leave = [&](Elements& hovered) {
        const Elements before = hovered;
        for (auto one = before.rbegin(); one != before.rend(); ++one) {
            if (test(**one))
                Leave(hovered, *one, {});
        }
    };
    leave(_hoveredByCode);
    // Goes through all lists, since an element hears of leaving only when its last count is gone.
    for (auto& [id, pointer] : _pointers)
        leave(pointer.hovered);
}

void Pointers::Forget(const std::vector<ElementPtr>& gone)
{
    const auto leave = [&](Elements& hovered, const PointerEvent& now) {
        for (auto element = gone.rbegin(); element != gone.rend(); ++element)
            Leave(hovered, *element, now);
    };
    leave(_hoveredByCode, {});
    for (auto& [id, pointer] : _pointers) {
        leave(pointer.hovered, pointer.now);
        if (pointer.holder && Holds(gone, pointer.holder))
            EndCapture(pointer);
    }
    if (_panel._focused && Holds(gone, _panel._focused))
        _panel.Focus(nullptr);
}

void Pointers::Update()
{
    // Cleared before events are sent, so that a layout caused by their handlers is looked at in a
    // later call.
    if (!std::exchange(_moved, false))
        return;
    if (_isHoverSent) { // only elements that are still shown stay entered
        LeaveIf([this](const Element& element) { return !_panel.IsShown(element); });
        for (auto& [id, pointer] : _pointers) {
            // Only leaves elements here and enters none, so that what code has entered isn't
            // joined by what the pointer happens to rest on.
            if (pointer.isOver && !pointer.holder) // the element under the pointer may be covered now
                LeaveAllBut(PathTo(_panel.Pick(pointer.now.position)), pointer);
        }
        return;
    }
    for (auto& [id, pointer] : _pointers)
        Hover(pointer);
}

} // namespace Quillmere::Ui
