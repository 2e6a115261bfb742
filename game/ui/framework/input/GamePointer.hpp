#pragma once

#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameActions.hpp"

namespace Quillmere {

class IWindow;

/// Mouse and fingers in this frame. The right stick of a gamepad moves the pointer, too, and keys can click.
class GamePointer final : public IPointer {
public:
    GamePointer(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
                std::shared_ptr<IWindow> window);

    /// Call this once a frame, after GameActions::Update.
    void Update();
    /// Moves and clicks for the interface, with the buttons and keys that the player has chosen.
    std::vector<PointerInput> Inputs() const;

    /// Whether a gamepad's stick moves the pointer just now.
    bool IsLed() const { return _led.has_value(); }

    PointerState Now() const override { return _state; }
    void WarpOsPointer(Vec2 to) override;

private:
    PolledButton Button(GameAction button) const;
    PointerInput AsBound(PointerInput input) const;
    void ClickByKey(GameAction keys, bool& isDown, PointerButton button, PolledButton& state);
    void FollowFingers();
    void FollowStick();

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<IWindow> _window;
    PointerState _state;
    std::vector<PointerInput> _clicksByKey;
    bool _selectsByKey = false, _inspectsByKey = false;
    // Where the stick has led the pointer. Keeps fractions of a pixel, so that slow movements add up
    std::optional<Vec2> _led;
    std::optional<Vec2> _moved; // where the game has put the pointer; none once the mouse has moved
};

} // namespace Quillmere
