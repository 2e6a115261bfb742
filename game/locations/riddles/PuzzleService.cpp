/*
 * Plays one riddle from its dialogue entry to the darkness that the caller gets when it is solved.
 * RunAsync keeps out a second run, swaps the music and cleans up, while PlayAsync holds the talk,
 * the question and the fade. The result is null when there is no riddle, a run is in progress, the
 * lock stays shut or the run fails.
 */
#include "game/locations/riddles/PuzzleService.hpp"

#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/riddles/PuzzleScreen.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

Task<DarknessPtr> PuzzleService::RunAsync(int puzzle)
{
    constexpr int songOfRiddles = 1003;
    if (std::exchange(_isRunning, true))
        co_return nullptr;
    const DialogEntryPtr riddle = Load(puzzle);
    if (!riddle) {
        _isRunning = false;
        co_return nullptr;
    }
    // The song has to be asked for before the riddle's own starts, or songBefore could name the
    // riddle's song.
    const int songBefore = co_await _needs.Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    Forget(_needs.Music->PlayTrackAsync(songOfRiddles), _logger);
    const Task<DarknessPtr> run = PlayAsync(riddle);
    // Waits for the end without taking the result, so that a failed or cancelled run still reaches
    // the closing, the music and the reset of _isRunning.
    co_await run.Ended();
    Forget(run, _logger); // only logs an error: the chest stays shut
    const Task<> closed = _needs.Screen->CloseAsync();
    co_await closed.Ended();
    co_await FollowSongAsync(_needs.Music, songOfRiddles, songBefore);
    _isRunning = false;
    co_return run.Status() == TaskStatus::Succeeded ? run.Result() : nullptr;
}

Task<DarknessPtr> PuzzleService::PlayAsync(DialogEntryPtr riddle)
{
    constexpr float blink = 0.05f;
    constexpr int opening = 11, leftShut = 13, solved = 14;
    const ThisGame game(*_needs.Session);
    const ScreenPtr beneath = _needs.Navigator->Current();
    co_await _needs.Dialogs->ShowById(opening);
    if (game.IsOver() || _needs.Navigator->Current() != beneath)
        co_return nullptr; // the party isn't at the chest any more
    // Without a resize action the screen gets an empty Rect, and then leaves out the riddle's
    // text.
    const ResizeDialogAction* const area = riddle->TryGetResizeAction();
    const bool isSolved = co_await _needs.Screen->AskAsync(
        CipherPuzzle::Parse(DialogTextRuns::Plain(riddle->Text)),
        area ? Rect{area->Left.Value, area->Top.Value, area->Width.Value, area->Height.Value} : Rect());
    co_await _needs.Dialogs->ShowById(isSolved ? solved : leftShut, _needs.Screen->Left());
    // The fade ends before RunAsync closes the screen, so the lock vanishes in the dark.
    co_return isSolved ? co_await _needs.Fade->FadeOutAsync(blink, blink) : nullptr;
}

DialogEntryPtr PuzzleService::Load(int puzzle)
{
    constexpr int firstRiddle = 1700001;
    // Riddles count from 1: puzzle 5 has the id 1700005.
    const int id = firstRiddle + puzzle - 1;
    const auto isRiddle = [number = static_cast<std::uint32_t>(id)](const DialogEntry& entry) {
        return entry.Id == number && !entry.Text.empty();
    };
    const DialogFilePtr file = _needs.Riddles->LoadDialog(id);
    if (!file)
        return nullptr;
    const auto& entries = file->Records()->Entries;
    const auto riddle = std::ranges::find_if(entries, isRiddle);
    // The pointer leads to the entry but holds on to all the records, which keeps the entry alive
    // after the file is let go.
    if (riddle != entries.end())
        return DialogEntryPtr(file->Records(), &*riddle);
    _logger.LogError("Puzzle {Id}: no entry {Key} in the dialog that holds it.", puzzle, id);
    return nullptr;
}

} // namespace Quillmere
