#include "game/ui/framework/input/GamePointer.hpp"

#include "engine/input/Controls.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

GamePointer::GamePointer(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
                         std::shared_ptr<IWindow> window)
    : _actions(std::move(actions)), _devices(std::move(devices)), _window(std::move(window))
{
}

PolledButton GamePointer::Button(GameAction button, GameAction keys) const
{
    PolledButton state;
    for (const GameAction each : {button, keys}) {
        const InputAction& action = (*_actions)[each];
        state.IsDown |= action.IsPressed();
        state.PressedThisFrame |= action.WentDown();
        state.ReleasedThisFrame |= action.WentUp();
    }
    return state;
}

void GamePointer::Update()
{
    _state.IsPresent = _devices->hasMouse;
    _state.CanPoint = _devices->hasMouse || _devices->hasTouch;
    _state.Delta = _devices->delta;
    _state.Scroll = _devices->wheel;
    if (_devices->delta != Vec2())
        _state.ScreenPosition = _devices->position;
    _state.Primary = Button(GameAction::Select, GameAction::SelectKeys);
    _state.Secondary = Button(GameAction::Inspect, GameAction::InspectKeys);
    _clicksByKey.clear();
    ClickByKey(GameAction::SelectKeys, _selectsByKey, PointerButton::Primary);
    ClickByKey(GameAction::InspectKeys, _inspectsByKey, PointerButton::Secondary);
    FollowFingers();
    FollowStick();
    _state.Primary.ReleasedThisFrame &= !_state.Primary.IsDown;
    _state.Secondary.ReleasedThisFrame &= !_state.Secondary.IsDown;
}

void GamePointer::ClickByKey(GameAction keys, bool& isDown, PointerButton button)
{
    const InputAction& action = (*_actions)[keys];
    const auto feed = [&](PointerInput::Kind kind) {
        _clicksByKey.push_back({.kind = kind, .button = button, .position = _state.ScreenPosition});
    };
    if (action.WentDown() && !isDown && _devices->Typed().empty()) { // digits of a name are no clicks
        isDown = true;
        feed(PointerInput::Down);
    }
    if (isDown && !action.IsPressed()) {
        isDown = false;
        feed(PointerInput::Up);
    }
}

void GamePointer::FollowStick()
{
    constexpr float atRest = 0.15f, heightsASecond = 1;
    const Vec2 tilt = _devices->Way({Device::Gamepad, Controls::RightStick});
    const float way = std::hypot(tilt.x, tilt.y);
    if (way < atRest) {
        _led.reset();
        return;
    }
    const auto width = static_cast<float>(_window->Width()), height = static_cast<float>(_window->Height());
    const auto seconds = static_cast<float>(FrameLoop::Current().Now().step);
    const Vec2 to = _led.value_or(_devices->position) + tilt * (way * height * heightsASecond * seconds);
    _led = {std::clamp(to.x, 0.f, width - 1), std::clamp(to.y, 0.f, height - 1)};
    WarpOsPointer(*_led);
}

/// A finger on the screen is a pointer with its first button held.
void GamePointer::FollowFingers()
{
    _state.Fingers.clear();
    for (const Finger& finger : _devices->fingers)
        _state.Fingers.push_back({finger.id, finger.position, finger.delta});
    _state.Primary.IsDown |= !_state.Fingers.empty();
    for (const PointerInput& input : _devices->Pointers()) {
        if (!input.touch)
            continue;
        _state.ScreenPosition = input.position;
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
        input.button = PointerButton::Forward; // it clicks nothing
    return input;
}

void GamePointer::WarpOsPointer(Vec2 to)
{
    if (_devices->hasMouse)
        _window->MovePointer(to);
}

} // namespace Quillmere
