#pragma once

#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameActions.hpp"

namespace Quillmere {

class IWindow;

/// Mouse and fingers as they are in this frame. The right stick of a pad leads the pointer, and keys can click where it
/// stands.
class GamePointer final : public IPointer {
public:
    GamePointer(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
                std::shared_ptr<IWindow> window);

    /// Once a frame, after that of the actions.
    void Update();
    /// What the interface hears of them, as the player has bound buttons and keys.
    std::vector<PointerInput> Inputs() const;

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
    std::optional<Vec2> _led;   // by the stick to where, more finely than a window knows
    std::optional<Vec2> _moved; // to where, until the player's hand moves it
};

} // namespace Quillmere
