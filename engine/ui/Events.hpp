#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/input/PointerInput.hpp"

#include <bit>

/// Events of elements. A handler takes the event it wants: `element->On<PointerDown>([](PointerDown& e) { … })`.
namespace Quillmere::Ui {

class Element;

/// An event goes down from the panel's root to its target, then up again. At the target, handlers of both phases run.
enum class Phase : std::uint8_t { Down, Up };

struct Event {
    Element* target = nullptr;

    /// No further element hears of the event; this one's other handlers still run.
    void Stop() { _stopped = true; }
    bool Stopped() const { return _stopped; }

private:
    bool _stopped = false;
};

enum class PointerKind : std::uint8_t { Mouse, Touch };

class PointerButtons {
public:
    bool Has(PointerButton button) const { return _bits >> static_cast<int>(button) & 1; }
    bool Any() const { return _bits != 0; }
    PointerButton First() const { return static_cast<PointerButton>(std::countr_zero(_bits)); }
    void Set(PointerButton button, bool on)
    {
        const int bit = 1 << static_cast<int>(button);
        _bits = static_cast<std::uint8_t>(on ? _bits | bit : _bits & ~bit);
    }
    bool operator==(const PointerButtons&) const = default;

private:
    std::uint8_t _bits = 0;
};

struct PointerEvent : Event {
    int pointer = 0;
    PointerKind kind = PointerKind::Mouse;
    PointerButton button = PointerButton::Primary; // the button that went down or up
    PointerButtons held;                           // the buttons that are down after this event
    Modifiers modifiers;
    int clicks = 0;       // presses of this button in quick succession, this one included
    Vec2 position, delta; // panel units, y downwards

    /// The position in an element's own space, from the top left of its border box.
    Vec2 Local(const Element&) const;
};

// These go from the root down to the element under the pointer, or to the one that has captured it, and up again.
struct PointerDown : PointerEvent {};
struct PointerMove : PointerEvent {};
struct PointerUp : PointerEvent {};
struct PointerCancel : PointerEvent {};
struct Wheel : PointerEvent {
    float dy = 0; // notches, positive towards the player
};
struct FocusIn : Event {
    bool isPress = false; // by a pointer, which still lies on the element
};

// These go to each element that is entered or left, to no other.
struct PointerEnter : PointerEvent {};
struct PointerLeave : PointerEvent {};

// These go to one element.
struct CaptureLost : PointerEvent {};
struct Click : PointerEvent {};
struct GeometryChanged : Event {
    Rect before, after; // the element's box in its parent; `before` is all 0 the first time
};

// These go to each element of a subtree that comes onto a panel or leaves it.
struct Attached : Event {};
struct Detached : Event {};

} // namespace Quillmere::Ui
