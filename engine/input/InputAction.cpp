/*
 * Turns bound paths into one action with a pressed state and a direction. Update looks each path
 * up anew every frame, so a changed override or keyboard layout counts at once, and merges what
 * the devices say about all bound controls. Controls that were already down when they were bound
 * or enabled are kept in a list and passed over until they change. NextControl stands apart: it
 * waits over several frames for a control to bind and gives a path that Override can take.
 */
#include "engine/input/InputAction.hpp"

#include "engine/input/Controls.hpp"

namespace Quillmere {

InputAction::InputAction(Devices& devices, std::initializer_list<std::string_view> paths) : _devices(devices)
{
    for (const std::string_view path : paths)
        Bind(path);
}

void InputAction::Bind(std::string_view path)
{
    _bindings.push_back({.path = std::string(path)});
    HoldBack(path);
}

void InputAction::BindKeys(std::string_view up, std::string_view down, std::string_view left, std::string_view right)
{
    // The group's own entry has an empty path, which Find never resolves. It only takes up a
    // number, so the keys follow at 1 to 4 after it.
    _bindings.push_back({});
    _bindings.push_back({.path = std::string(up), .direction = Vec2{0, 1}});
    _bindings.push_back({.path = std::string(down), .direction = Vec2{0, -1}});
    _bindings.push_back({.path = std::string(left), .direction = Vec2{-1, 0}});
    _bindings.push_back({.path = std::string(right), .direction = Vec2{1, 0}});
    for (const std::string_view path : {up, down, left, right})
        HoldBack(path);
}

/// The press that has led here isn't meant for the action.
void InputAction::HoldBack(std::string_view path)
{
    // One frame number serves the whole list, so holding back another control makes the earlier
    // ones wait out this frame too.
    _heldSince = _devices.Frame();
    const auto control = _devices.Find(path);
    if (control && (_devices.IsDown(*control) || _devices.WentDown(*control)))
        _heldBefore.push_back(*control);
}

const std::string& InputAction::Path(int binding) const
{
    const Binding& bound = _bindings.at(binding);
    return bound.own ? *bound.own : bound.path;
}

void InputAction::Override(int binding, std::string path)
{
    // Comes first, since the path is moved away below.
    HoldBack(path);
    _bindings.at(binding).own = std::move(path);
}

void InputAction::ClearOverride(int binding)
{
    HoldBack(Default(binding));
    _bindings.at(binding).own.reset();
}

bool InputAction::Binds(Control control) const
{
    for (int i = 0; i < Count(); i++) {
        if (_devices.Find(Path(i)) == control)
            return true;
    }
    return false;
}

void InputAction::Enable(bool enabled)
{
    // Enabling twice changes nothing and holds no key back again.
    if (_isEnabled == enabled)
        return;
    _isEnabled = enabled;
    // Switching off an action that is pressed doesn't report WentUp.
    _isPressed = _wentDown = _wentUp = false;
    _value = _latestWay = {};
    _heldBefore.clear();
    for (int i = 0; i < Count(); i++)
        HoldBack(Path(i));
}

void InputAction::Update()
{
    if (!_isEnabled)
        return;
    // In the frame of the note itself WentDown may still tell of the old press, so nothing is
    // dropped yet. Later a release frees the control, and if it is pressed anew in that same
    // frame, this press already counts.
    std::erase_if(_heldBefore, [&](Control control) {
        const bool hasChanged = _devices.WentUp(control) || _devices.WentDown(control);
        return _devices.Frame() != _heldSince && (hasChanged || !_devices.IsDown(control));
    });

    const bool wasPressed = std::exchange(_isPressed, false);
    bool anyWentDown = false, anyStayed = false;
    _value = {};
    Vec2 ofKeys;
    const Binding* latest = nullptr;
    for (int i = 0; i < Count(); i++) {
        const auto control = _devices.Find(Path(i));
        if (!control || std::ranges::find(_heldBefore, *control) != _heldBefore.end())
            continue;
        _isPressed = _isPressed || _devices.IsDown(*control);
        anyWentDown = anyWentDown || _devices.WentDown(*control);
        anyStayed = anyStayed || (_devices.IsDown(*control) && !_devices.WentDown(*control));
        const float amount = _devices.Amount(*control);
        Binding& bound = _bindings[i];
        if (_devices.WentDown(*control))
            bound.wentDown = _devices.Frame();
        // With left held since frame 20 and up since frame 25, up wins; once up is released, left
        // does again. Of keys pressed in the same frame the first bound one wins.
        if (bound.direction && amount > 0 && (!latest || bound.wentDown > latest->wentDown))
            latest = &bound;
        if (bound.direction)
            ofKeys += *bound.direction * amount;
        else if (const Vec2 way = _devices.Way(*control); Length(way) > Length(_value))
            _value = way;
    }
    // Up on two groups adds up to 2 and is cut to 1, and left with right gives 0. Up with right
    // stays (1, 1), which is longer than 1.
    ofKeys = {std::clamp(ofKeys.x, -1.f, 1.f), std::clamp(ofKeys.y, -1.f, 1.f)};
    if (Length(ofKeys) > Length(_value))
        _value = ofKeys;
    _latestWay = latest ? *latest->direction : _value;

    // One key released and pressed within a frame looks held in both frames, so the press is
    // reported as an end and a beginning. Another bound key that stayed down throughout prevents
    // this.
    const bool endsFirst = wasPressed && anyWentDown && !anyStayed; // and begins anew
    _wentDown = endsFirst || (!wasPressed && _isPressed);
    _wentUp = endsFirst || (wasPressed && !_isPressed);
}

// Controls that give up the choice instead of being bound. The two main mouse buttons can be
// chosen only when a mouse button was asked for.
static bool Keeps(Control control, std::optional<Device> asked)
{
    const bool isClick = control == Control{Device::Mouse, static_cast<int>(PointerButton::Primary)} ||
                         control == Control{Device::Mouse, static_cast<int>(PointerButton::Secondary)};
    return control == Control{Device::Keyboard, Controls::EscapeKey} ||
           control == Control{Device::Gamepad, Controls::East} || (isClick && asked != Device::Mouse);
}

// The devices are shared so that they live as long as the wait does.
Task<std::optional<std::string>> NextControl(std::optional<Device> only, std::shared_ptr<Devices> devices,
                                             CancelToken token)
{
    const long begun = devices->Frame(); // what is going on in this frame has asked for the key
    try {
        while (true) {
            co_await NextUpdate(token);
            if (devices->Frame() == begun)
                continue;
            if (std::ranges::any_of(devices->Pointers(), &PointerInput::touch))
                co_return std::nullopt;
            for (const Control control : devices->AllWentDown()) {
                if (Keeps(control, only))
                    co_return std::nullopt;
                // Other buttons of the gamepad, and devices that weren't asked for, are passed
                // over and the wait goes on.
                if (control.device != Device::Gamepad && (!only || control.device == *only))
                    co_return Devices::PathOf(control);
            }
        }
    } catch (const Errors::Cancelled&) {
        co_return std::nullopt;
    }
}

} // namespace Quillmere
