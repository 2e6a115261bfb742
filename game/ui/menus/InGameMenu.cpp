/*
 * Plays the menu's song while the menu is open and brings the earlier one back when the game goes
 * on. Construct ties the save and preferences screens to ResumeFrom, which restores the music and
 * closes the screen that has finished. For this, PlaySongAsync has to note the earlier track
 * before it starts the menu's own.
 */
#include "game/ui/menus/InGameMenu.hpp"

#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/menus/VersionBannerView.hpp"

namespace Quillmere {

void InGameMenu::Construct(Needs needs)
{
    _needs = std::move(needs);
    _saved = _needs.Save->Saved.Connect([this] { ResumeFrom(*_needs.Save); });
    _needs.Preferences->Applied = [this] {
        // Clearing the flag makes one opening count once. False tells the preferences screen that
        // this menu didn't open it.
        if (!std::exchange(_openedPreferences, false))
            return false;
        ResumeFrom(*_needs.Preferences);
        return true;
    };
}

void InGameMenu::OnAfterShow()
{
    Forget(PlaySongAsync(), Logger::For<InGameMenu>());
}

Task<> InGameMenu::PlaySongAsync()
{
    // While a dialogue's song still lingers, this gives the song that played before.
    const int track = co_await _needs.Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    // Without this test, showing the menu again while its own song plays would overwrite the
    // remembered track.
    if (track != MusicSelection::MainMenuTrack)
        _trackBeforeMenu = track;
    co_await _needs.Music->PlayTrackAsync(MusicSelection::MainMenuTrack);
}

void InGameMenu::RestoreWorldTrack()
{
    Forget(_needs.Music->PlayTrackAsync(_trackBeforeMenu), Logger::For<InGameMenu>());
}

void InGameMenu::PrimaryAction(int actionId)
{
    // Set at each action, so any other choice clears it.
    _openedPreferences = actionId == MenuActionHandler::Preferences;
    if (actionId == MenuActionHandler::Cancel || actionId == MenuActionHandler::Escape)
        RestoreWorldTrack();
    _needs.Actions->Primary(actionId, *this);
}

bool InGameMenu::OnUnmatchedScancode(int key)
{
    return _needs.Banner->OnKey(key, Root());
}

void InGameMenu::ResumeFrom(IScreen& opened)
{
    if (_needs.Navigator->Current().get() != &opened) // the disk was slow, and the player has gone on
        return;
    RestoreWorldTrack();
    Forget(_needs.Navigator->Close(opened, 1), Logger::For<InGameMenu>());
}

} // namespace Quillmere
