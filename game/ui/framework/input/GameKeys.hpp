#pragma once

#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/input/GameActions.hpp"

namespace Quillmere {

/// What the keys of walking, fighting and cheating do in this frame.
class GameKeys final : public IGameplayInput {
public:
    GameKeys(std::shared_ptr<GameActions> actions, std::shared_ptr<Devices> devices)
        : _actions(std::move(actions)), _devices(std::move(devices))
    {
    }

    GameplayInput Now() const override;

private:
    bool IsCheatChordHeld() const;

    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<Devices> _devices;
};

} // namespace Quillmere
