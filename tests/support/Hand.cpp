/*
 * Finds displayed elements by name, class or text and turns gestures into pointer input. Click,
 * PointAt and the plain gestures all end in Feed, which stamps the input with the current place
 * and hands it on. Without devices it goes straight to the panel; with them it becomes a device
 * event and one frame is played. The place and the pressed state last from one gesture to the
 * next.
 */
#include "tests/support/Hand.hpp"

#include "engine/base/Errors.hpp"
#include "engine/input/Devices.hpp"
#include "tests/support/TestLoop.hpp"

namespace Quillmere {

// Climbs towards the root and stops at the first element that isn't laid out as Flex. Running out
// of parents means that the whole chain is displayed.
static bool IsDisplayed(const Ui::Element* element)
{
    while (element && element->Resolved().display == Ui::Display::Flex)
        element = element->Parent();
    return !element;
}

Ui::ElementPtr Hand::First(std::string_view what) const
{
    // Layout and styles must be current, or the search would judge what is displayed by an earlier
    // state.
    _panel.Update();
    const auto named = _panel.Root().FindAll([&](const Ui::Element& element) {
        // "#quit" is compared with the name "quit"; without a prefix the whole text must match,
        // not a part of it.
        const bool fits = what.starts_with('#')   ? element.Name() == what.substr(1)
                          : what.starts_with('.') ? element.HasClass(what.substr(1))
                                                  : element.Text() == what;
        return fits && IsDisplayed(&element);
    });
    return named.empty() ? nullptr : named.front();
}

Ui::ElementPtr Hand::Find(std::string_view what) const
{
    const auto found = First(what);
    if (!found)
        throw Errors::NotFound(fmt::format("There is no \"{}\" on the screen:\n{}", what, _panel.Describe()));
    return found;
}

bool Hand::Sees(std::string_view what) const
{
    return First(what) != nullptr;
}

void Hand::PointAt(std::string_view what)
{
    Move(Find(what)->Bound().Centre());
}

void Hand::Click(std::string_view what, PointerButton button, Modifiers modifiers)
{
    const auto element = Find(what);
    // Asked before anything is sent, so a refused click leaves the pointer where it was.
    if (const std::string reason = _panel.WhyNoClick(*element); !reason.empty())
        throw Errors::InvalidOperation(reason);
    PointAt(what);
    Press(button, modifiers);
    Release(button, modifiers);
    _panel.Update();
}

void Hand::Move(Vec2 to)
{
    const Vec2 from = std::exchange(_place, to);
    // A raised finger sends nothing when it moves. Its place is still kept, and the next press
    // lands there.
    if (!_touches || _isPressed)
        Feed({.kind = PointerInput::Move, .delta = _panel.ToScreen(to) - _panel.ToScreen(from)});
}

void Hand::Press(PointerButton button, Modifiers modifiers)
{
    _isPressed = true;
    Feed({.kind = PointerInput::Down, .button = button, .modifiers = modifiers});
}

void Hand::Release(PointerButton button, Modifiers modifiers)
{
    _isPressed = false;
    Feed({.kind = PointerInput::Up, .button = button, .modifiers = modifiers});
}

void Hand::Wheel(float notches)
{
    Feed({.kind = PointerInput::Wheel, .delta = {0, -notches}});
}

void Hand::Feed(PointerInput input)
{
    input.touch = _touches;
    input.position = _panel.ToScreen(_place);
    if (!_devices)
        return _panel.Feed(input);
    // EventFor has no room for modifiers, so they would be lost on the way to the devices.
    if (input.modifiers != Modifiers())
        throw Errors::InvalidOperation("In a whole game the test holds the key.");
    _devices->Feed(EventFor(input));
    TestLoop().Frames(1);
}

DeviceEvent Hand::EventFor(const PointerInput& input) const
{
    // A touch is down while it moves as well; only Up lifts it.
    if (_touches)
        return {.kind = DeviceEvent::Touch,
                .index = _finger,
                .down = input.kind != PointerInput::Up,
                .value = input.position};
    if (input.kind == PointerInput::Move)
        return {.kind = DeviceEvent::Move, .value = input.position};
    if (input.kind == PointerInput::Wheel)
        return {.kind = DeviceEvent::Wheel, .value = input.delta};
    return {
        .kind = DeviceEvent::Button, .index = static_cast<int>(input.button), .down = input.kind == PointerInput::Down};
}

} // namespace Quillmere
