#pragma once

#include "game/ui/framework/input/GameActions.hpp"

namespace Quillmere {

/// What the player does in this frame, for those who ask by themselves: `Keys->WentDown(GameAction::MapNorthUp)`.
class GameKeys {
public:
    GameKeys(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices)
        : _actions(std::move(actions)), _devices(std::move(devices))
    {
    }

    bool IsPressed(GameAction action) const { return (*_actions)[action].IsPressed(); }
    bool WentDown(GameAction action) const { return (*_actions)[action].WentDown(); }
    /// One of its keys, even if another one is held.
    bool AnyKeyWentDown(GameAction action) const;
    Vec2 Value(GameAction action) const { return (*_actions)[action].Value(); }
    /// Held, or let go in this frame.
    bool Shift() const { return RightShift() || IsHeldOrLetGo(GameAction::LeftShift); }
    bool RightShift() const { return IsHeldOrLetGo(GameAction::RightShift); }
    /// Right Shift and an Alt key, and none of the others.
    bool CheatChord() const;

private:
    bool IsHeldOrLetGo(GameAction action) const { return IsPressed(action) || (*_actions)[action].WentUp(); }

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
};

} // namespace Quillmere
