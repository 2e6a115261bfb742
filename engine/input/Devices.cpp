/*
 * Turns device events, which may come at any time, into a state that holds still for a frame. Feed
 * stamps and queues them; BeginFrame clears what belonged to the last frame and takes events in
 * order until a press or click has to be seen first. Take sorts them into switches, stick
 * positions, fingers and a list of pointer inputs, and the queries only read these. Pressed
 * controls live in one sorted list shared by keys, buttons and the sides of sticks. Paths and
 * names are looked up in fixed tables, with the player's keyboard layout asked first where it is
 * known.
 */
#include "engine/input/Devices.hpp"

#include "engine/base/Text.hpp"
#include "engine/input/Controls.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

using Controls::Named;

namespace {

// Find and PathOf share these prefixes, so a path that one writes can be read by the other.
constexpr struct {
    Device device;
    std::string_view name;
    std::span<const Named> controls;
} AllDevices[] = {
    {Device::Keyboard, "<Keyboard>/", Controls::Keyboard},
    {Device::Mouse, "<Mouse>/", Controls::MouseControls},
    {Device::Gamepad, "<Gamepad>/", Controls::Gamepad},
};

// As many as PointerButton has values, since a button's index is cast to it.
constexpr int MouseButtons = 5;
constexpr float HalfWay = 0.5f; // from here on a side of a stick counts as pressed,
constexpr float LetGo = 0.4f;   // and until here: a hand trembles

// The result points into the fixed tables, so it stays valid. Null means that the tables don't
// list the control.
const Named* NameOf(Control control)
{
    for (const auto& known : AllDevices) {
        if (known.device != control.device)
            continue;
        const auto found = std::ranges::find(known.controls, control.index, &Named::index);
        return found != known.controls.end() ? &*found : nullptr;
    }
    return nullptr;
}

/// The letter of "#(q)", or 0.
char32_t LetterOf(std::string_view path)
{
    if (!path.starts_with("#(") || !path.ends_with(")"))
        return 0;
    // "#(q)" has 4 bytes, so one byte from place 2 is taken. Letters are counted as code points,
    // so one of several bytes still passes, while "#()" and "#(ab)" give 0.
    const std::u32string letter = CodePoints(path.substr(2, path.size() - 3));
    return letter.size() == 1 ? letter[0] : 0;
}

/// How far a stick leans to a side: up, down, left, right.
float Lean(Vec2 way, int side)
{
    // A stick at (-0.7, 0.2) leans 0.2 up, 0 down, 0.7 left and 0 right: opposite sides are never
    // both above 0.
    return std::max(0.f, side < 2 ? (side == 0 ? way.y : -way.y) : (side == 2 ? -way.x : way.x));
}

} // namespace

void Devices::Feed(DeviceEvent event)
{
    event.cameAt = FrameLoop::Current().Now().handSeconds;
    _coming.push_back(std::move(event));
}

void Devices::BeginFrame()
{
    _frame++;
    // Only the changes are forgotten. What is held down stays so until its release comes.
    for (Switch& known : _switches)
        known.wentDown = known.wentUp = false;
    _pointers.clear();
    _typed.clear();
    _typedEarly.clear();
    delta = wheel = {};
    for (Finger& finger : fingers)
        finger.delta = {};

    auto next = _coming.begin();
    // What the wheel has turned to is seen before the next press, too.
    const auto turns = [](const PointerInput& input) { return input.kind == PointerInput::Wheel; };
    // Reads *next, so it may only be asked after the check for the end. A press waits behind a
    // turn of the wheel, but further turns and releases don't.
    const auto waits = [&] { return HasPress() || (next->down && std::ranges::any_of(_pointers, turns)); };
    const auto isHeldUp = [&] { return isEarly && isEarly(*next); };
    // Text passes a press, so a letter comes in the same frame as its key. Of A down, "a", A up, B
    // down, the first two are taken now and the other two in the next frame. Nothing overtakes an
    // event that waits, and isEarly stops even text.
    for (; next != _coming.end() && !isHeldUp() && (next->kind == DeviceEvent::Text || !waits()); next++) {
        Take(*next);
        _cameAt = next->cameAt;
    }
    _coming.erase(_coming.begin(), next);
}

// The release of a key doesn't count here, but that of a mouse button or finger does, as it ends a
// click.
bool Devices::HasPress() const
{
    const auto clicks = [](const PointerInput& input) {
        return input.kind == PointerInput::Down || input.kind == PointerInput::Up;
    };
    return std::ranges::any_of(_switches, &Switch::wentDown) || std::ranges::any_of(_pointers, clicks);
}

void Devices::Take(const DeviceEvent& event)
{
    switch (event.kind) {
    case DeviceEvent::Key:
        if (const Control key{Device::Keyboard, event.index}; NameOf(key)) // the system's turn no page: sleep, volume
            Press(key, event.down);
        // Kept whether or not the tables list the key, and for its repeats too.
        _typedEarly += event.text;
        break;
    case DeviceEvent::Button:
        // A report that changes nothing is dropped here, because TakeMouse would otherwise list a
        // second Down or Up that Press ignores.
        if (event.index >= 0 && event.index < MouseButtons && IsDown({Device::Mouse, event.index}) != event.down) {
            Press({Device::Mouse, event.index}, event.down);
            TakeMouse(event.down ? PointerInput::Down : PointerInput::Up, static_cast<PointerButton>(event.index));
        }
        break;
    case DeviceEvent::Pad:
        Press({Device::Gamepad, event.index}, event.down);
        break;
    case DeviceEvent::Stick:
        TakeStick(event.index, event.value);
        break;
    case DeviceEvent::Move: {
        const Vec2 by = event.value - position;
        delta += by;
        position = event.value;
        TakeMouse(PointerInput::Move, PointerButton::Primary, by);
        break;
    }
    case DeviceEvent::Wheel:
        wheel += event.value;
        TakeMouse(PointerInput::Wheel, PointerButton::Primary, event.value);
        break;
    case DeviceEvent::Touch:
        TakeTouch(event.index, event.down, event.value);
        break;
    case DeviceEvent::Text:
        _typed += event.text;
        break;
    case DeviceEvent::Lost:
        ReleaseAll();
        break;
    case DeviceEvent::PadLost:
        ReleasePad();
        break;
    case DeviceEvent::MouseLost:
        ReleaseFingers();
        for (int button = 0; button < MouseButtons; button++)
            Press({Device::Mouse, button}, false);
        // Comes before the position is lost, so the Cancel still tells where the mouse was. It
        // also keeps the following Move from being merged into an earlier one.
        TakeMouse(PointerInput::Cancel, PointerButton::Primary); // a key may hold the click, too
        position = Nowhere;
        TakeMouse(PointerInput::Move, PointerButton::Primary);
        break;
    }
}

void Devices::TakeMouse(PointerInput::Kind kind, PointerButton button, Vec2 by)
{
    PointerInput* const last = _pointers.empty() ? nullptr : &_pointers.back();
    // Only the very last input is extended, so moves before and after a click stay apart. Moves by
    // (2, 0) and (3, 0) become one by (5, 0) at the newest position. A changed modifier starts a
    // new entry.
    if (last && kind == PointerInput::Move && last->kind == kind && !last->touch &&
        last->modifiers == HeldModifiers()) { // a quick mouse sends hundreds a frame
        last->position = position;
        last->delta += by;
        return;
    }
    _pointers.push_back(
        {.kind = kind, .button = button, .modifiers = HeldModifiers(), .position = position, .delta = by});
}

void Devices::TakeTouch(int id, bool down, Vec2 to)
{
    auto finger = std::ranges::find(fingers, id, &Finger::id);
    const bool isNew = finger == fingers.end();
    // The lifting of a finger that isn't known, for instance after ReleaseFingers, is ignored.
    if (isNew && !down)
        return;
    if (isNew) {
        // A touch at (100, 50) aimed at (104, 50) gets the aside (4, 0). When the finger slides to
        // (110, 50), it counts as (114, 50), moved by (10, 0).
        const Vec2 aim = aimOfFinger ? aimOfFinger(to) : to;
        finger = fingers.insert(finger, {id, aim, {}, aim - to});
    }
    // For a new finger this gives the aim itself, so its Down has no delta.
    to += finger->aside;
    const Vec2 by = to - finger->position;
    finger->position = to;
    finger->delta += by;
    _pointers.push_back({.kind = isNew  ? PointerInput::Down
                                 : down ? PointerInput::Move
                                        : PointerInput::Up,
                         .pointer = id + 1, // 0 is the mouse
                         .touch = true,
                         .modifiers = HeldModifiers(),
                         .position = to,
                         .delta = by});
    if (!down)
        fingers.erase(finger);
}

void Devices::TakeStick(int stick, Vec2 value)
{
    if (stick < 0 || stick > 1)
        return;
    _sticks[stick] = value;
    for (int side = 0; side < 4; side++) {
        // The eight sides must be numbered in a row, the left stick's first, each in the order of
        // Lean: down on the right stick is LeftStickUp + 5. Amount counts back the same way.
        const Control control{Device::Gamepad, Controls::LeftStickUp + 4 * stick + side};
        // At a lean of 0.45 a side that is down stays down, and one that is up stays up. So a
        // stick that rests near the limit doesn't press again and again.
        Press(control, Lean(value, side) >= (IsDown(control) ? LetGo : HalfWay));
    }
}

/// What they press, keys and pads too, clicks nothing. Some let go by themselves just before they are lost.
void Devices::Release(std::initializer_list<Device> lost)
{
    bool mayPress = false;
    for (const Switch& known : std::vector(_switches)) {
        if (std::ranges::find(lost, known.control.device) == lost.end())
            continue;
        // A control that went up in this same frame counts as well. One Cancel then stands for the
        // whole group.
        mayPress |= known.isDown || known.wentUp;
        Press(known.control, false);
    }
    if (mayPress)
        TakeMouse(PointerInput::Cancel, PointerButton::Primary);
}

void Devices::ReleasePad()
{
    Release({Device::Gamepad});
    // Release only lifts the switches of the sides. Without this, Way and Amount would go on
    // reporting the last lean.
    _sticks[0] = _sticks[1] = {};
}

void Devices::ReleaseAll()
{
    ReleasePad();
    Release({Device::Keyboard, Device::Mouse});
    ReleaseFingers();
}

// Each finger gets its own Cancel, at its shifted position, and no Up, so that no tap comes of it.
void Devices::ReleaseFingers()
{
    for (const Finger& finger : fingers)
        _pointers.push_back(
            {.kind = PointerInput::Cancel, .pointer = finger.id + 1, .touch = true, .position = finger.position});
    fingers.clear();
}

Modifiers Devices::HeldModifiers() const
{
    const auto held = [&](Controls::Key left, Controls::Key right) {
        return IsDown({Device::Keyboard, left}) || IsDown({Device::Keyboard, right});
    };
    return {.shift = held(Controls::LeftShift, Controls::RightShift),
            .control = held(Controls::LeftCtrl, Controls::RightCtrl),
            .alt = held(Controls::LeftAlt, Controls::RightAlt)};
}

// Keeps the list sorted by control, as Known and AllWentDown rely on it. Both changes can be set
// in one frame by a release and a new press, but not the other way round, for BeginFrame stops
// after a press.
void Devices::Press(Control control, bool down)
{
    auto found = std::ranges::lower_bound(_switches, control, {}, &Switch::control);
    if (found == _switches.end() || found->control != control) {
        // The release of something never pressed leaves no entry.
        if (!down)
            return;
        found = _switches.insert(found, {control});
    }
    if (found->isDown == down) // key repeat
        return;
    found->isDown = down;
    (down ? found->wentDown : found->wentUp) = true;
}

// The pointer is good only until Press inserts another control.
auto Devices::Known(Control control) const -> const Switch*
{
    const auto found = std::ranges::lower_bound(_switches, control, {}, &Switch::control);
    return found != _switches.end() && found->control == control ? &*found : nullptr;
}

bool Devices::IsDown(Control control) const
{
    const Switch* const known = Known(control);
    return known && known->isDown;
}

bool Devices::WentDown(Control control) const
{
    const Switch* const known = Known(control);
    return known && known->wentDown;
}

bool Devices::WentUp(Control control) const
{
    const Switch* const known = Known(control);
    return known && known->wentUp;
}

Vec2 Devices::Way(Control control) const
{
    if (control == Control{Device::Mouse, Controls::MouseDelta})
        return delta;
    if (control.device == Device::Gamepad &&
        (control.index == Controls::LeftStick || control.index == Controls::RightStick))
        return _sticks[control.index - Controls::LeftStick];
    return {};
}

float Devices::Amount(Control control) const
{
    if (control == Control{Device::Mouse, Controls::WheelY})
        return wheel.y;
    // Side 6 is stick 1, side 2: the right stick to the left. The lean is given as it is, so 0.3
    // counts here although IsDown is still false.
    if (const int side = control.index - Controls::LeftStickUp;
        control.device == Device::Gamepad && side >= 0 && side < 8)
        return Lean(_sticks[side / 4], side % 4);
    return IsDown(control) ? 1.f : 0.f;
}

std::vector<Control> Devices::AllWentDown() const
{
    std::vector<Control> controls;
    for (const Switch& known : _switches) {
        if (known.wentDown)
            controls.push_back(known.control);
    }
    return controls;
}

std::optional<Control> Devices::Find(std::string_view path) const
{
    for (const auto& [device, name, controls] : AllDevices) {
        // A bare "<Keyboard>/" names nothing.
        if (path.size() <= name.size() || !SameIgnoringCase(path.substr(0, name.size()), name))
            continue;
        std::string control(path.substr(name.size()));
        if (const char32_t letter = device == Device::Keyboard ? LetterOf(control) : 0) {
            // The layout decides first. When it has no key for the letter, the key whose path is
            // that letter is taken, by its place.
            if (const auto key = keyThatTypes ? keyThatTypes(letter) : std::nullopt)
                return Control{device, *key};
            control = Utf8({&letter, 1});
        }
        for (const Named& named : controls) {
            if (SameIgnoringCase(named.path, control))
                return Control{device, named.index};
        }
    }
    return {};
}

std::string Devices::PathOf(Control control)
{
    const Named* const named = NameOf(control);
    const auto device = std::ranges::find(AllDevices, control.device, [](const auto& known) { return known.device; });
    // A name is found only for a listed device, so `device` isn't the end of the table when it is
    // read. An unlisted control gives an empty path.
    return named ? fmt::format("{}{}", device->name, named->path) : std::string();
}

std::string Devices::DisplayName(Control control) const
{
    if (control.device == Device::Keyboard && nameOfKey) {
        // An empty name from the layout falls back to the table, and a key missing there as well
        // gets an empty one.
        if (std::string name = nameOfKey(control.index); !name.empty())
            return name;
    }
    const Named* const named = NameOf(control);
    return std::string(named ? named->displayName : std::string_view());
}

} // namespace Quillmere
