#pragma once

#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/GameActions.hpp"

namespace Quillmere {

class IWindow;

/// Mouse and fingers as they are in this frame.
class GamePointer final : public IPointer {
public:
    GamePointer(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
                std::shared_ptr<IWindow> window);

    /// Once a frame, after that of the actions.
    void Update();
    /// A click, as the player has bound the mouse's buttons.
    PointerInput AsBound(PointerInput input) const;

    PointerState Now() const override { return _state; }
    void WarpOsPointer(Vec2 to) override;

private:
    PolledButton Button(GameAction button, GameAction keys) const;
    void FollowFingers();

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<IWindow> _window;
    PointerState _state;
};

} // namespace Quillmere
