/*
 * A menu screen that leaves the meaning of its buttons to a `MenuActionHandler`. Primary actions
 * pass the screen itself along, so that the handler can close it; secondary ones need the id
 * alone. `Construct` must come before the first action, since both forwarders use `_needs.Actions`
 * without a check.
 */
#pragma once

#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuActionHandler.hpp"

namespace Quillmere {

class EnhancedArt;
class IMidiPlaybackManager;
class IUpdateCheck;
class VersionBannerView;

class MainMenu final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<MenuActionHandler> Actions;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<VersionBannerView> Banner;
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<IUpdateCheck> Updates;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    void PrimaryAction(int actionId) override { _needs.Actions->Primary(actionId, *this); }
    Task<> SecondaryAction(int actionId) override { return _needs.Actions->Secondary(actionId); }
    bool OnUnmatchedScancode(int key) override;

protected:
    void OnAfterShow() override;

private:
    Task<> ShowUpdateNoticeAsync();

    Needs _needs;
};

} // namespace Quillmere
