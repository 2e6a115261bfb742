#include "game/ui/menus/MainMenu.hpp"

#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"

namespace Quillmere {

void MainMenu::OnAfterShow()
{
    Forget(_music->PlayTrackAsync(MusicSelection::MainMenuTrack), Logger::For<MainMenu>());
}

} // namespace Quillmere
