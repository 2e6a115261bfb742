#include "game/ui/framework/input/GamePointer.hpp"

#include "engine/platform/IWindow.hpp"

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
    FollowFingers();
    _state.Primary.ReleasedThisFrame &= !_state.Primary.IsDown;
    _state.Secondary.ReleasedThisFrame &= !_state.Secondary.IsDown;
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
