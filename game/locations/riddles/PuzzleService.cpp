#include "game/locations/riddles/PuzzleService.hpp"

#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicPlayback.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/riddles/PuzzleScreen.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"

namespace Quillmere {

Task<bool> PuzzleService::RunAsync(int puzzle, std::function<Task<>()> beforeClose)
{
    constexpr int songOfRiddles = 1003;
    if (std::exchange(_isRunning, true))
        co_return false;
    const DialogEntryPtr riddle = co_await LoadAsync(puzzle);
    if (!riddle) {
        _isRunning = false;
        co_return false;
    }
    const int songBefore = co_await _needs.Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    Forget(_needs.Music->PlayTrackAsync(songOfRiddles), _logger);
    const Task<bool> run = PlayAsync(riddle, std::move(beforeClose));
    co_await run.Ended();
    Forget(run, _logger); // an error leaves the chest shut
    const Task<> closed = _needs.Screen->CloseAsync();
    co_await closed.Ended();
    if (co_await _needs.Music->PlayTrackAsync(MusicPlayback::QueryOnly) == songOfRiddles)
        Forget(_needs.Music->PlayTrackAsync(songBefore), _logger);
    _isRunning = false;
    co_return run.Status() == TaskStatus::Succeeded&& run.Result();
}

Task<bool> PuzzleService::PlayAsync(DialogEntryPtr riddle, std::function<Task<>()> beforeClose)
{
    constexpr int opening = 11, leftShut = 13, solved = 14;
    const ThisGame game(*_needs.Session);
    const ScreenPtr beneath = _needs.Navigator->Current();
    co_await _needs.Dialogs->ShowById(opening);
    if (game.IsOver() || _needs.Navigator->Current() != beneath)
        co_return false; // the chest is gone
    const ResizeDialogAction* const area = riddle->TryGetResizeAction();
    const bool isSolved = co_await _needs.Screen->AskAsync(
        CipherPuzzle::Parse(riddle->Text),
        area ? Rect{area->Left.Value, area->Top.Value, area->Width.Value, area->Height.Value} : Rect());
    co_await _needs.Dialogs->ShowById(isSolved ? solved : leftShut, _needs.Screen->Left());
    if (isSolved && beforeClose)
        co_await beforeClose();
    co_return isSolved;
}

Task<DialogEntryPtr> PuzzleService::LoadAsync(int puzzle)
{
    constexpr int firstRiddle = 1700001;
    const int id = firstRiddle + puzzle - 1;
    const DialogFilePtr file = co_await _needs.Riddles->LoadDialogAsync(id);
    const DialogEntryPtr riddle = file ? file->ById(id) : nullptr;
    if (riddle && !riddle->Text.empty())
        co_return riddle;
    if (file)
        _logger.LogError("Puzzle {Id}: no entry {Key} in the dialog that holds it.", puzzle, id);
    co_return nullptr;
}

} // namespace Quillmere
