#include "game/ui/inventory/PackMessages.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"

namespace Quillmere {

Task<bool> PackMessages::SayAsync(int dialog, int argument)
{
    return SayAsync(dialog, argument, LastPage::Goes);
}

Task<bool> PackMessages::SayAsync(int dialog, int argument, LastPage page)
{
    constexpr int argumentKey = 30000;
    _speaking++;
    co_return co_await Finally(
        [&]() -> Task<bool> {
            _tools.Session->Story.SetGlobalValue(argumentKey, argument);
            const DialogPlayPtr play = co_await _tools.Dialogs->ResolveById(dialog);
            if (!play || !play->Entry || play->Entry->Text.empty())
                co_return false;
            if (page == LastPage::Stays)
                co_await _tools.Dialogs->ShowEntryLeavingLastPage(play, _life);
            else
                co_await _tools.Dialogs->ShowEntry(play, _life);
            co_return true;
        },
        [this] { StopSpeaking(); });
}

Task<> PackMessages::SayBeforeSoundAsync(int dialog, int argument, int sound, int repeat)
{
    _speaking++;
    co_await Finally(
        [&]() -> Task<> {
            co_await SayAsync(dialog, argument, LastPage::Stays);
            if (sound != 0)
                co_await _tools.Old.Sound->CueAndWaitAsync(sound, repeat);
        },
        [this] {
            _tools.Dialogs->ClearDialog();
            StopSpeaking();
        });
}

Task<> PackMessages::SayOverSongAsync(int dialog, int argument, int song)
{
    const int before = co_await _tools.Music->PlayTrackAsync(song);
    co_await Finally([&] { return SayAsync(dialog, argument); }, [&] { Forget(_tools.Music->PlayTrackAsync(before)); });
}

void PackMessages::StopSpeaking()
{
    if (--_speaking == 0)
        Ended.Raise();
}

} // namespace Quillmere
