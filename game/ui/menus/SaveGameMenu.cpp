/*
 * Lets the player name a folder and a game, then saves there, or removes either. Choosing in a
 * list fills the text field beside it, and typing a game's name moves the mark in the list by way
 * of `_target`, which holds what a save is aimed at. `_isFolderTyped` tells whether the folder
 * field was edited since a folder was last selected. Saving and removing run as tasks; lists and
 * disk may change while a question is open, so these copy what they need and compare listings
 * afterwards.
 */
#include "game/ui/menus/SaveGameMenu.hpp"

#include "engine/base/Text.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

namespace {
enum SaveAction { CancelSave = 192, Save = 193, RemoveGame = 194, RemoveFolder = 195 }; // places of the old template

std::string Trimmed(std::string_view text)
{
    // Blanks and tabs go from both ends and stay inside the text. A text of nothing else gives an
    // empty string, which `SaveAsync` takes as a missing name.
    constexpr std::string_view blanks = " \t";
    const auto first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos)
        return {};
    return std::string(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}
} // namespace

// ---- The fields

void SaveGameMenu::Show(Field field)
{
    // The template holds its own text, selection and active mark, so a change to a field isn't
    // seen until it has passed through here.
    auto& places = OldTemplate();
    const TextField& text = _fields[field];
    places.SetInputText(field, text.Text());
    places.SetInputSelection(field, text.Start(), text.End());
    places.SetInputActive(field, field == _active);
}

void SaveGameMenu::SetText(Field field, const std::string& text)
{
    _fields[field].SetText(text);
    Show(field);
}

void SaveGameMenu::Enter(Field field)
{
    _active = field;
    _fields[field].SelectAll();
    // Shows both fields, so that the one left behind loses its active mark.
    Show(FolderField);
    Show(GameField);
}

void SaveGameMenu::Edit(const std::function<void(TextField&)>& edit)
{
    TextField& field = _fields[_active];
    // A caret move changes no text, and must not count as typing. The field is still shown before
    // the early return, for its selection may have moved.
    const std::string before = field.Text();
    edit(field);
    Show(_active);
    if (field.Text() == before)
        return;
    if (_active == FolderField) {
        _isFolderTyped = true;
        return;
    }
    _target.Type(field.Text());
    MarkGame(_target.Slot()); // what "Save" replaces and "Remove" takes away
}

void SaveGameMenu::OnText(char32_t letter)
{
    Edit([=](TextField& field) { field.Type(letter); });
}

void SaveGameMenu::OnEdit(EditKey key)
{
    Edit([=](TextField& field) { field.Edit(key); });
}

bool SaveGameMenu::OnTab(bool)
{
    // With two fields, both directions of Tab lead to the other one.
    Enter(_active == GameField ? FolderField : GameField);
    return true;
}

bool SaveGameMenu::OnDirection(NavDirection direction, bool ctrl)
{
    // Left and right move the caret in the active field, so the lists get just the remaining
    // directions.
    if (direction == NavDirection::Left || direction == NavDirection::Right) {
        OnEdit(direction == NavDirection::Left ? EditKey::Left : EditKey::Right);
        return true;
    }
    return SaveLoadMenuBase::OnDirection(direction, ctrl);
}

void SaveGameMenu::BuildWhileHidden()
{
    Root()->On<Ui::PointerDown>([this](Ui::PointerDown& press) {
        // Climbs from the pressed element, so that a press on something inside a box counts for
        // the box.
        for (const Ui::Element* element = press.target; element; element = element->Parent()) {
            for (const Field field : {FolderField, GameField}) {
                if (element->Name() != fmt::format("in-field-{}", static_cast<int>(field)))
                    continue;
                _logger.LogDebug("SaveGameMenu: box {0} pressed; on-screen keyboard {1}.", static_cast<int>(field),
                                 "not supported");
                return Enter(field);
            }
        }
    });
}

void SaveGameMenu::OnAfterShow()
{
    Enter(GameField);
    // Reset before the folders are loaded, so that no aim from an earlier showing is carried into
    // the new lists.
    _target = {};
    _saves->EnsureDefaultDirectory();
    if (_session->SavedAt())
        LoadFolders(_session->SavedAt()->Directory);
    else
        SaveLoadMenuBase::OnAfterShow();
}

void SaveGameMenu::OnFolderSelected(const SaveDirectoryInfo& folder)
{
    // From here on the list's selection counts again, not the text; see `MeantFolder`.
    _isFolderTyped = false;
    SetText(FolderField, folder.DisplayName);
}

void SaveGameMenu::OnGameSelected(const SaveSlotInfo& game)
{
    _target.Choose(game);
    SetText(GameField, _target.Name());
}

void SaveGameMenu::OnGamesListed()
{
    // The target takes in the new list first, and the field is then filled from the target, so
    // that the name shown is the one a save will use.
    _target.List(Folder() ? Folder()->Name : "", _games, *_session);
    SetText(GameField, _target.Name());
}

// ---- What it does

void SaveGameMenu::PrimaryAction(int action)
{
    switch (action) {
    case CancelSave:
        return Close();
    case Save:
        return Activate();
    case RemoveGame:
        return Run([this] { return RemoveGameAsync(); });
    case RemoveFolder:
        return Run([this] { return RemoveFolderAsync(); });
    }
}

Task<> SaveGameMenu::SecondaryAction(int action)
{
    static constexpr int help[] = {125, 124, 123, 122};
    // Keeps the index within 0 to 3. `Save` (193) gives index 1 and dialogue 124.
    if (action >= CancelSave && action <= RemoveFolder)
        co_await _dialogs->ShowById(help[action - CancelSave]);
}

void SaveGameMenu::Activate()
{
    Run([this] { return SaveAsync(); });
}

Task<> SaveGameMenu::SaveAsync()
{
    constexpr int noSuchFolderName = 146, noFolder = 147, needsGame = 151, needsFolder = 152, needsBoth = 153;
    const SaveDirectoryInfo* known = MeantFolder();
    // Read from disk anew, since `_folders` may be out of date by now.
    const auto folders = _saves->ListDirectories();
    if (known && std::ranges::find(folders, *known) == folders.end())
        known = nullptr; // the folder was renamed since it was listed: one of the old name is made
    const std::string folder = Trimmed(_fields[FolderField].Text());
    const bool hasFolder = known || !folder.empty(), hasGame = !Trimmed(_fields[GameField].Text()).empty();
    // The first match wins: an invalid name for a new folder is reported even if the game's name
    // is missing too. An empty folder field with a game's name gives 152, and 0 means that saving
    // can go on.
    const int refusal = hasFolder && !known && !_saves->IsValidDirectoryName(folder) ? noSuchFolderName
                        : !hasFolder && !hasGame                                     ? needsBoth
                        : !hasFolder                                                 ? needsFolder
                        : !hasGame                                                   ? needsGame
                                                                                     : 0;
    if (refusal) {
        co_await _dialogs->ShowById(refusal);
    } else if (known) {
        co_await SaveInto(known->Name, _target);
    } else if (const auto made = _saves->CreateDirectory(folder)) {
        // Copied first, since loading the folders may list other games and so change `_target`.
        const SaveTarget seen = _target;
        LoadFolders(*made); // the new folder stays, whether or not a game gets into it
        co_await SaveInto(*made, seen);
    } else {
        co_await _dialogs->ShowById(noFolder);
    }
}

// Finds the folder that the field stands for, or null if the name is new. An untouched field means
// the selected folder, and so does a typed name that matches it, even if another folder has the
// same display name. The result points into the present list, so don't use it after the folders
// are loaded again.
const SaveDirectoryInfo* SaveGameMenu::MeantFolder() const
{
    const auto isNamed = [name = Trimmed(_fields[FolderField].Text())](const SaveDirectoryInfo& folder) {
        return SameIgnoringCase(folder.DisplayName, name);
    };
    if (Folder() && (!_isFolderTyped || isNamed(*Folder())))
        return Folder();
    const auto named = std::ranges::find_if(_folders, isNamed);
    return named != _folders.end() ? &*named : nullptr;
}

// Takes both arguments by value, because it waits for dialogues and the disk, and because
// `LoadFolders` may renew the list that the folder's name came from.
Task<> SaveGameMenu::SaveInto(std::string folder, SaveTarget target)
{
    constexpr int asksToRemove = 113, isFull = 149, failed = 150;
    const auto games = _saves->ListSlots(folder);
    SaveTarget::Place at = target.In(games);
    // A negative slot means that the target has no place here yet, so the lowest free one is
    // taken. If that is negative as well, the folder is full.
    if (at.Slot < 0)
        at.Slot = _saves->LowestFreeSlotIndex(folder);
    if (at.Slot < 0) {
        co_await _dialogs->ShowById(isFull);
        co_return;
    }
    const auto given = std::ranges::find(games, at.Slot, &SaveSlotInfo::SlotIndex);
    // Asks just when the slot is taken by a game other than the running one. The running game is
    // saved over its own slot without a question.
    if (given != games.end() && RunningGame(folder, games, *_session) != *given &&
        !co_await GivesUp(folder, asksToRemove,
                          UiTemplates::Format(UiTemplates::SaveReplaces, {{"name", given->DisplayName}})))
        co_return;
    const CancelToken left = Left(); // the player may open the screen anew before a slow disk has written
    if (!co_await _writer->SaveAsync(folder, at.Slot, at.Name)) {
        _logger.LogError("Save failed for '{Name}' (dir '{Dir}', slot {Slot}).", at.Name, folder, at.Slot);
        co_await _dialogs->ShowById(failed);
        co_return;
    }
    _logger.LogInformation("Saved '{Name}' (dir '{Dir}', slot {Slot}).", at.Name, folder, at.Slot);
    // Done even if the screen was left meanwhile, for the save has succeeded. The lists and the
    // signal below belong to the showing that started it.
    RememberLast(folder, at.Slot);
    if (left.IsCancelled())
        co_return;
    _target = {}; // a second click saves the same game again
    LoadFolders(folder);
    Saved.Raise();
}

// Asks the question, then makes sure that the folder still holds the games it held before. Returns
// true if the player agreed and nothing changed. After a change it loads the lists anew and
// returns false, so the caller takes nothing away.
Task<bool> SaveGameMenu::GivesUp(std::string folder, int question, std::string ownWords)
{
    const bool isShown = Folder() && Folder()->Name == folder;
    // For the folder on screen, the comparison starts from the list that the player sees, so that
    // a change made before the question counts too.
    const auto listed = isShown ? _games : _saves->ListSlots(folder);
    if (!co_await _dialogs->ShowConfirmById(question, std::move(ownWords)))
        co_return false;
    if (_saves->ListSlots(folder) == listed)
        co_return true;
    // Read before `LoadFolders`, which may change the selection.
    const int folderRow = GetSelectedIndex(Folders), gameRow = GetSelectedIndex(Games);
    LoadFolders(folder);
    MarkGame(-1);
    LeaveGap(Folders, folderRow); // another press takes nothing that the player hasn't chosen from the new lists
    LeaveGap(Games, gameRow);
    co_return false;
}

Task<> SaveGameMenu::RemoveGameAsync()
{
    constexpr int chooseOne = 135, really = 113;
    // `MeantFolder` returns the very pointer of `Folder()` while the field still names that
    // folder, so comparing pointers is enough.
    if (!Game() || MeantFolder() != Folder()) { // the player has typed another folder
        co_await _dialogs->ShowById(chooseOne);
        co_return;
    }
    // Folder and game are copied, since the lists they point into may be renewed while the
    // question is open.
    const std::string folder = Folder()->Name;
    const SaveSlotInfo game = *Game();
    const int row = GetSelectedIndex(Games);
    if (!co_await GivesUp(folder, really))
        co_return;
    _saves->DeleteSlot(game.FullPath);
    _games = _saves->ListSlots(folder);
    OnGamesListed();
    // Another game may now stand in the same row. Without a mark, and with a gap in its place, a
    // second press doesn't remove that one.
    MarkGame(-1);
    LeaveGap(Games, row);
}

Task<> SaveGameMenu::RemoveFolderAsync()
{
    constexpr int chooseOne = 126, really = 112;
    const bool isOffered = GetGap(Folders) >= 0 && !_isFolderTyped; // since the player's own choice has gone
    if (!Folder() || isOffered || MeantFolder() != Folder()) {      // the player has chosen none, or typed another
        co_await _dialogs->ShowById(chooseOne);
        co_return;
    }
    const std::string folder = Folder()->Name;
    const int row = GetSelectedIndex(Folders);
    if (!co_await GivesUp(folder, really))
        co_return;
    const bool isGone = _saves->DeleteDirectory(folder);
    // The removed folder may have been the default one, so it is made again before the folders are
    // listed.
    _saves->EnsureDefaultDirectory();
    const auto& own = _session->SavedAt();
    LoadFolders(own ? own->Directory : "");
    LeaveGap(Folders, row);
    // Comes last, when the lists have been loaded again after the attempt. It passes the id of
    // dialogue 126 along with a text of its own.
    if (!isGone)
        co_await ShowOwnWords(_dialogs, chooseOne, UiTemplates::Format(UiTemplates::FolderStays));
}

} // namespace Quillmere
