#pragma once

#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuActionHandler.hpp"

namespace Quillmere {

class IMidiPlaybackManager;

/// The title.
class MainMenu final : public ScreenBase, public IActionHandler {
public:
    void Construct(std::shared_ptr<MenuActionHandler> actions, std::shared_ptr<IMidiPlaybackManager> music)
    {
        _actions = std::move(actions);
        _music = std::move(music);
    }

    void PrimaryAction(int actionId) override { _actions->Primary(actionId, *this); }
    Task<> SecondaryAction(int actionId) override { return _actions->Secondary(actionId); }

protected:
    void OnAfterShow() override;

private:
    std::shared_ptr<MenuActionHandler> _actions;
    std::shared_ptr<IMidiPlaybackManager> _music;
};

} // namespace Quillmere
