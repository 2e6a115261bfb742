/*
 * Runs the lock from the question to the answer. AskAsync stores the puzzle and pushes the screen,
 * BuildWhileHidden makes the view and the places to click, and after the show ReadAsync may swap
 * the script. Clicks reach PrimaryAction, which turns a wheel or settles the answer; a lock solved
 * by a turn is answered only after OpenBoltsAsync has shown the bolts. These steps share _rows,
 * _isOpening and _view, and OnDisable sets _view to null.
 */
#include "game/locations/riddles/PuzzleScreen.hpp"

#include "engine/base/Text.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/riddles/PuzzleView.hpp"
#include "game/locations/rules/CipherPuzzleLayout.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/GameTick.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/rules/SpellPaletteEvents.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

using namespace CipherPuzzleLayout;

Task<bool> PuzzleScreen::AskAsync(CipherPuzzle puzzle, Rect riddleArea)
{
    _puzzle = std::move(puzzle);
    _riddleArea = riddleArea;
    // One position for each letter of the answer. All start at row 0, the row that
    // BuildWhileHidden shows.
    _rows.assign(_puzzle.Target.size(), 0);
    // OpenBoltsAsync leaves this flag set, so a new riddle has to clear it before wheels can turn.
    _isOpening = false;
    // The question is opened before the push, so it already waits when the screen can first send
    // an answer or a cancel.
    const Task<bool> answer = _answer.Ask();
    co_await _needs.Navigator->PushUnfaded(Self());
    co_return co_await answer;
}

Task<> PuzzleScreen::CloseAsync()
{
    return _needs.Navigator->CloseUnfaded(*this);
}

void PuzzleScreen::BuildWhileHidden()
{
    const PuzzleFiles files{
        .Unreadable = _needs.Resources->Load<const FontResource>("ALIEN.FNT"),
        .Readable = _needs.Resources->Load<const FontResource>("PUZZLE.FNT"),
        .Palette = _needs.Resources->Load<const PaletteResource>("PUZZLE.PAL"),
    };
    if (!files.Unreadable || !files.Readable)
        throw Errors::NotFound("The letters of riddle chests are missing.");
    _view = std::make_shared<PuzzleView>(Stage(), files);
    auto& places = OldTemplate();
    for (int column = 0; column < MaxColumns; column++) {
        const int place = FirstColumnActionId + column;
        const bool isWheel = _puzzle.IsColumnInteractive(column);
        places.SetEntryState(place, isWheel, isWheel);
        if (isWheel)
            _view->AddWheel(column, _puzzle.Width(), _puzzle.LetterAt(column, 0));
    }
    PlaceWheels();
    if (_riddleArea.width > 0)
        _view->AddRiddle(_puzzle.Description, _riddleArea);
}

/// Moves the places to click to the wheels.
void PuzzleScreen::PlaceWheels()
{
    for (int column = 0; column < MaxColumns; column++) {
        if (_puzzle.IsColumnInteractive(column))
            OldTemplate().SetEntryPlace(FirstColumnActionId + column, _view->PlaceOf(column));
    }
}

void PuzzleScreen::OnAfterShow()
{
    Forget(ReadAsync(), _logger);
}

void PuzzleScreen::OnDisable()
{
    // Ends the wait in AskAsync. Clearing the view then tells a ReadAsync still in its dialogue
    // that its chest is gone.
    _answer.Cancel();
    _view = nullptr;
}

Task<> PuzzleScreen::ReadAsync()
{
    constexpr int lettersAreSeen = 12;
    const auto view = _view;
    co_await _needs.Dialogs->ShowById(lettersAreSeen, Left());
    // The screen may have closed, or opened anew with another view, while the dialogue was up.
    if (view != _view || !CanRead())
        co_return;
    const Task<> dissolve = view->BecomeReadableAsync();
    // The wheels already have their new boxes here, so clicks match them during the dissolve and
    // not just after it.
    PlaceWheels();
    co_await dissolve;
}

bool PuzzleScreen::CanRead() const
{
    constexpr int reader = 1, readingSpell = 4;
    const GameSession& game = *_needs.Session;
    return std::ranges::count(game.Marching.ActivePartyIndices, reader) > 0 ||
           (game.Spells.PaletteEventMask & SpellPaletteEvents::BitFor(readingSpell)) != 0;
}

void PuzzleScreen::PrimaryAction(int actionId)
{
    constexpr int cancelKey = 1;
    if (!_view || _isOpening || _answer.IsSet())
        return;
    const int column = actionId - FirstColumnActionId;
    // Leaving counts as solved only when the wheels spelled the answer from the start; Turn deals
    // with a lock solved by a click.
    if (actionId == ExitActionId || actionId == cancelKey)
        _answer.Set(_puzzle.IsSolved(_rows));
    else if (column < MaxColumns && _puzzle.IsColumnInteractive(column))
        Turn(column);
}

Task<> PuzzleScreen::SecondaryAction(int actionId)
{
    const int help = HelpDialogFor(actionId);
    if (help != 0 && !_isOpening)
        co_await _needs.Dialogs->ShowById(help, Left());
}

void PuzzleScreen::Turn(int column)
{
    int& row = _rows[column];
    row = NextRow(row, static_cast<int>(_puzzle.DialRows.size()));
    _view->Turn(column, _puzzle.LetterAt(column, row));
    if (!_puzzle.IsSolved(_rows))
        return;
    _logger.LogInformation("Puzzle solved: {Target}.", Utf8(_puzzle.Target));
    Forget(OpenBoltsAsync(), _logger);
}

Task<> PuzzleScreen::OpenBoltsAsync()
{
    constexpr int boltMoves = 4;
    constexpr int ticksBefore[] = {150, 60}, ticksAfter = 200;
    const CancelToken left = Left();
    // Set before the first wait, so PrimaryAction ignores clicks while the bolts move and the
    // spelled answer can't be turned away.
    _isOpening = true;
    for (std::size_t bolt = 0; bolt < std::size(LatchOrigins); bolt++) {
        // The first bolt moves after 150 ticks, the second 60 later, and the answer follows 200
        // after that: 410 ticks in all.
        co_await Delay(GameTick::Seconds(ticksBefore[bolt]), Clock::Frame, left);
        _needs.Sounds->Cue(boltMoves);
        const auto picture = Ui::Inert<ArchiveImage>(_needs.Resources, fmt::format("PUZZLE.BMX#{}", bolt));
        picture->SetName(fmt::format("puzzle_bolt_{}", bolt));
        PlaceAt(*picture, LatchOrigins[bolt].x, LatchOrigins[bolt].y);
        Stage()->Add(picture);
    }
    co_await Delay(GameTick::Seconds(ticksAfter), Clock::Frame, left);
    _answer.Set(true);
}

} // namespace Quillmere
