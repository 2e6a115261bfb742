#include "game/ui/framework/input/GamePointer.hpp"

#include "engine/input/Controls.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

static constexpr float Near = 4; // pixels by which a window may round a position

GamePointer::GamePointer(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
                         std::shared_ptr<IWindow> window)
    : _actions(std::move(actions)), _devices(std::move(devices)), _window(std::move(window))
{
}

PolledButton GamePointer::Button(GameAction button) const
{
    const InputAction& action = (*_actions)[button];
    return {.IsDown = action.IsPressed(), .PressedThisFrame = action.WentDown(), .ReleasedThisFrame = action.WentUp()};
}

void GamePointer::Update()
{
    if (_moved && Length(*_moved - _devices->position) > Near)
        _moved.reset();
    _state.IsElsewhere = _moved && !_window->CanMovePointer();
    _state.CanPoint = _devices->hasMouse || _devices->hasTouch;
    _state.Delta = _devices->delta;
    _state.Scroll = _devices->wheel;
    _state.Clicked.reset();
    _state.Primary = Button(GameAction::Select);
    _state.Secondary = Button(GameAction::Inspect);
    _clicksByKey.clear();
    const auto isLost = [](const PointerInput& input) { return !input.touch && input.kind == PointerInput::Cancel; };
    if (std::ranges::any_of(_devices->Pointers(), isLost))
        _selectsByKey = _inspectsByKey = false; // the click is broken off, without an Up
    ClickByKey(GameAction::SelectKeys, _selectsByKey, PointerButton::Primary, _state.Primary);
    ClickByKey(GameAction::InspectKeys, _inspectsByKey, PointerButton::Secondary, _state.Secondary);
    FollowFingers();
    _state.IsPresent = _devices->hasMouse; // false once a finger has touched the screen
    FollowStick();
    _state.Primary.ReleasedThisFrame &= !_state.Primary.IsDown;
    _state.Secondary.ReleasedThisFrame &= !_state.Secondary.IsDown;
}

void GamePointer::ClickByKey(GameAction keys, bool& isDown, PointerButton button, PolledButton& state)
{
    const InputAction& action = (*_actions)[keys];
    const auto feed = [&](PointerInput::Kind kind) {
        isDown = kind == PointerInput::Down;
        (isDown ? state.PressedThisFrame : state.ReleasedThisFrame) = true;
        if (_devices->hasMouse) // a finger may have been elsewhere since
            _state.ScreenPosition = _devices->position;
        _clicksByKey.push_back({.kind = kind, .button = button, .position = _state.ScreenPosition});
    };

    // Digits of a name are no clicks, and what the mouse holds already can't be pressed again.
    const bool isMeant = action.WentDown() && _devices->Typed().empty() && !state.IsDown;
    if (isDown && (isMeant || !action.IsPressed()))
        feed(PointerInput::Up);
    if (isMeant)
        feed(PointerInput::Down);
    state.IsDown |= isDown;
}

void GamePointer::FollowStick()
{
    constexpr float atRest = 0.25f;     // worn sticks rest beside their middle
    constexpr float screensASecond = 1; // measured by the window's shorter side
    const Vec2 tilt = _devices->Way({Device::Gamepad, Controls::RightStick});
    const float way = Length(tilt);
    if (way < atRest) {
        _led.reset();
        return;
    }
    if (_led && Length(*_led - _devices->position) > Near) // a hand or a key has moved it
        _led.reset();
    const auto width = static_cast<float>(_window->Width()), height = static_cast<float>(_window->Height());
    const auto seconds = static_cast<float>(FrameLoop::Current().Now().step);
    const Vec2 from = _devices->position != Devices::Nowhere ? _devices->position : Vec2{width, height} / 2;
    const Vec2 to = _led.value_or(from) + tilt * (way * std::min(width, height) * screensASecond * seconds);
    _led = {std::clamp(to.x, 0.f, width - 1), std::clamp(to.y, 1.f, height)};
    WarpOsPointer(*_led);
}

/// A finger on the screen is a pointer with its first button held.
void GamePointer::FollowFingers()
{
    _state.Fingers.clear();
    _state.FingerSlack = FingerSlackInches * _window->DotsPerInch();
    for (const Finger& finger : _devices->fingers)
        _state.Fingers.push_back({finger.id, finger.position, finger.delta});
    _state.Primary.IsDown |= !_state.Fingers.empty();
    if (!_state.Fingers.empty())
        _state.ScreenPosition = _state.Fingers.back().Position; // another finger may have been lifted
    for (const PointerInput& input : _devices->Pointers()) {
        _state.ScreenPosition = input.position;
        if (input.kind == PointerInput::Down || input.kind == PointerInput::Up)
            _state.Clicked = input.position;
        if (!input.touch)
            continue;
        if (_devices->hasTouch)
            _devices->hasMouse = false; // true again when a mouse moves
        _state.Delta = input.delta;
        _state.Primary.PressedThisFrame |= input.kind == PointerInput::Down;
        _state.Primary.ReleasedThisFrame |= input.kind == PointerInput::Up || input.kind == PointerInput::Cancel;
    }
}

std::vector<PointerInput> GamePointer::Inputs() const
{
    std::vector<PointerInput> inputs;
    for (const PointerInput& input : _devices->Pointers())
        inputs.push_back(AsBound(input));
    inputs.insert(inputs.end(), _clicksByKey.begin(), _clicksByKey.end());
    return inputs;
}

PointerInput GamePointer::AsBound(PointerInput input) const
{
    if (input.touch || (input.kind != PointerInput::Down && input.kind != PointerInput::Up))
        return input;
    const auto isBoundTo = [&](GameAction action) {
        return (*_actions)[action].Binds({Device::Mouse, static_cast<int>(input.button)});
    };
    if (isBoundTo(GameAction::Select))
        input.button = PointerButton::Primary;
    else if (isBoundTo(GameAction::Inspect))
        input.button = PointerButton::Secondary;
    else if (input.button == PointerButton::Primary || input.button == PointerButton::Secondary)
        input.button = PointerButton::Forward; // a button that clicks nothing
    return input;
}

void GamePointer::WarpOsPointer(Vec2 to)
{
    _devices->hasMouse = true; // a tablet has a pointer from now on, too
    _window->MovePointer(to);
    _devices->Feed({.kind = DeviceEvent::Move, .value = to}); // some displays don't report the move
    _moved = to;
}

} // namespace Quillmere
