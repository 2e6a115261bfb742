/*
 * Declares the menu and the services that it works with. Construct must run before the menu is
 * shown or receives an action, because the methods use those services without a test. The
 * remembered track and the preferences flag carry state from one call to the next.
 */
#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuActionHandler.hpp"

namespace Quillmere {

class IMidiPlaybackManager;
class ScreenNavigator;
class PreferencesMenu;
class SaveGameMenu;
class VersionBannerView;

/// The old options menu, opened from the game. When the player has saved or has changed preferences, the game goes on.
class InGameMenu final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<MenuActionHandler> Actions;
        std::shared_ptr<IMidiPlaybackManager> Music;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<PreferencesMenu> Preferences;
        std::shared_ptr<SaveGameMenu> Save;
        std::shared_ptr<VersionBannerView> Banner;
    };
    void Construct(Needs needs);

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override { return _needs.Actions->Secondary(actionId); }
    bool OnUnmatchedScancode(int key) override;
    char32_t LetterByHeart() const override { return U's'; } // saves

protected:
    void OnAfterShow() override;

private:
    Task<> PlaySongAsync();
    void RestoreWorldTrack();
    void ResumeFrom(IScreen& opened);

    Needs _needs;
    // Holds the link to the save screen's signal, whose handler uses this menu.
    Connection _saved;
    // Stays -1 until a track other than the menu's has been seen.
    int _trackBeforeMenu = -1;
    // Tells this menu's visit to the preferences from one that began elsewhere.
    bool _openedPreferences = false;
};

} // namespace Quillmere
