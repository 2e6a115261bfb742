/*
 * Starts the menu's music and a check for a newer release side by side when the screen is shown,
 * and adds a notice if there is one.
 */
#include "game/ui/menus/MainMenu.hpp"

#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/core/IUpdateCheck.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/menus/UpdateNoticeView.hpp"
#include "game/ui/menus/VersionBannerView.hpp"

namespace Quillmere {

void MainMenu::OnAfterShow()
{
    Forget(_needs.Music->PlayTrackAsync(MusicSelection::MainMenuTrack), Logger::For<MainMenu>());
    Forget(ShowUpdateNoticeAsync(), Logger::For<MainMenu>());
}

bool MainMenu::OnUnmatchedScancode(int key)
{
    return _needs.Banner->OnKey(key, Root());
}

Task<> MainMenu::ShowUpdateNoticeAsync()
{
    const auto version = co_await _needs.Updates->NewerReleaseAsync();
    // The menu may have closed while the check was running, so its state is tested after the wait.
    if (!version || !IsActiveAndEnabled())
        co_return;
    // The notice takes its place from this entry, and without the entry none is added.
    const auto newGame = OldTemplate().TryGetEntryRect(MenuActionHandler::NewGame);
    if (newGame)
        UpdateNoticeView::Add(Root(), *_needs.Art,
                              {*newGame, *version, [updates = _needs.Updates] { updates->OpenDownload(); }});
}

} // namespace Quillmere
