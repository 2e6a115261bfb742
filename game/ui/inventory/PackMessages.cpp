/*
 * Shows the screen's dialogues, alone, with a sound or over a song. Each one sets the
 * DialogSubject value just before its dialogue starts, and _speaking counts those under way.
 */
#include "game/ui/inventory/PackMessages.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

Task<> PackMessages::SayAsync(int dialog, int argument)
{
    _speaking++;
    co_await Finally(
        [&]() -> Task<> {
            _tools.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, argument);
            co_await _tools.Dialogs->ShowById(dialog, _life);
        },
        [this] { StopSpeaking(); });
}

Task<> PackMessages::SayBeforeSoundAsync(int dialog, int argument, int sound, int repeat)
{
    _speaking++;
    // If a later call takes a turn before this one ends, page is no longer current and the later
    // page stays up.
    const Turn page = _pages.Next();
    co_await Finally(
        [&]() -> Task<> {
            _tools.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, argument);
            const Task<int> read = _tools.Dialogs->ShowByIdLeavingLastPage(dialog, _life);
            // The sound waits for the last words. The check on read ends the wait even if the
            // dialogue finishes without them.
            co_await Until([&] { return read.IsDone() || _tools.Session->Talk.LastWords > 0; }, _life);
            // For sound 0 an empty task stands in, so there is no sound to wait for.
            const Task<> heard = sound == 0 ? Task<>() : _tools.Old.Sound->CueAndWaitAsync(sound, repeat);
            co_await Until([&] { return read.IsDone() && heard.IsDone(); }, _life);
            co_await read;
        },
        [&] {
            if (page.IsCurrent())
                ClearPage();
            StopSpeaking();
        });
}

void PackMessages::ClearPage()
{
    // Taking a turn makes earlier ones out of date, so a call still under way won't clear the page
    // again.
    _pages.Next();
    if (_tools.Session->Talk.DialogsPlaying == 0) // another dialogue takes the page away by itself
        _tools.Dialogs->ClearDialog();
}

Task<> PackMessages::SayOverSongAsync(int dialog, int argument, int song)
{
    // The track must be asked for before the new song starts, since FollowSongAsync needs the
    // earlier one at the end.
    const int before = co_await _tools.Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    co_await Finally(
        [&]() -> Task<> {
            const Task<int> begun = _tools.Music->PlayTrackAsync(song);
            co_await Until([&] { return begun.IsDone(); }, _life);
            co_await SayAsync(dialog, argument);
        },
        [&] { return FollowSongAsync(_tools.Music, song, before); });
}

void PackMessages::StopSpeaking()
{
    // With two overlapping dialogues the count goes 1, 2, 1, 0, and Ended is raised once, at 0.
    if (--_speaking == 0)
        Ended.Raise();
}

} // namespace Quillmere
