#pragma once

#include "game/ui/framework/input/GameActions.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

/// Tells what the player presses in this frame: `Keys->WentDown(GameAction::MapNorthUp)`.
class GameKeys {
public:
    GameKeys(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices,
             std::shared_ptr<InputLayerStack> layers)
        : _actions(std::move(actions)), _devices(std::move(devices)), _layers(std::move(layers))
    {
    }

    bool IsPressed(GameAction action) const { return (*_actions)[action].IsPressed(); }
    /// False for a key that has just answered a question: it does nothing else.
    bool WentDown(GameAction action) const { return (*_actions)[action].WentDown() && !_layers->HasAnswered(); }
    /// True when one of the action's keys went down, even if another one was held already.
    bool AnyKeyWentDown(GameAction action) const;
    Vec2 Value(GameAction action) const { return (*_actions)[action].Value(); }
    Vec2 LatestWay(GameAction action) const { return (*_actions)[action].LatestWay(); }
    /// True when a key that walks went down.
    bool Walks() const { return AnyKeyWentDown(GameAction::Move); }
    /// From now on, a key that is held has to be pressed anew.
    void ForgetHeld(GameAction action) const
    {
        (*_actions)[action].Enable(false);
        (*_actions)[action].Enable(true);
    }
    /// True while a Shift key is held, and in the frame in which it is let go.
    bool Shift() const { return RightShift() || IsHeldOrLetGo(GameAction::LeftShift); }
    bool RightShift() const { return IsHeldOrLetGo(GameAction::RightShift); }
    /// True while Right Shift and an Alt key are held, without Ctrl or Left Shift.
    bool CheatChord() const;

private:
    bool IsHeldOrLetGo(GameAction action) const { return IsPressed(action) || (*_actions)[action].WentUp(); }

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<InputLayerStack> _layers;
};

} // namespace Quillmere
