#include "game/ui/menus/SaveGameMenu.hpp"

#include "engine/base/Text.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

namespace {
enum Action { Cancel = 192, Save = 193, RemoveGame = 194, RemoveFolder = 195 }; // places of the old template

std::string Trimmed(std::string_view text)
{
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
    auto& places = Places();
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
    Show(FolderField);
    Show(GameField);
}

void SaveGameMenu::OnText(char32_t letter)
{
    _fields[_active].Type(letter);
    Show(_active);
}

void SaveGameMenu::OnEdit(EditKey key)
{
    _fields[_active].Edit(key);
    Show(_active);
}

bool SaveGameMenu::OnTab(bool)
{
    Enter(_active == GameField ? FolderField : GameField);
    return true;
}

bool SaveGameMenu::OnDirection(NavDirection direction, bool ctrl)
{
    if (direction == NavDirection::Left || direction == NavDirection::Right) {
        OnEdit(direction == NavDirection::Left ? EditKey::Left : EditKey::Right);
        return true;
    }
    return SaveLoadMenuBase::OnDirection(direction, ctrl);
}

Task<> SaveGameMenu::BuildWhileHiddenAsync()
{
    Root()->On<Ui::PointerDown>([this](Ui::PointerDown& press) {
        for (const Ui::Element* element = press.target; element; element = element->Parent()) {
            if (element->Name() == "in-field-0")
                return Enter(FolderField);
            if (element->Name() == "in-field-1")
                return Enter(GameField);
        }
    });
    return {};
}

void SaveGameMenu::OnAfterShow()
{
    Enter(GameField);
    _saves->EnsureDefaultDirectory();
    LoadFolders(true);
    // A pad and a finger can't type. What they saved in an earlier chapter stays, and what they save now, when the next
    // bookmark is set.
    constexpr std::string_view chapter = "Chapter ";
    const std::string latest = _fields[GameField].Text();
    const bool isBookmark = Game() && Game()->SlotIndex == BookmarkSave::Slot;
    if (latest.empty() || isBookmark ||
        (latest.starts_with(chapter) && latest.find_first_not_of("0123456789", chapter.size()) == latest.npos))
        SetText(GameField, fmt::format("{}{}", chapter, _session->Progress.Chapter));
}

// ---- What it does

void SaveGameMenu::PrimaryAction(int action)
{
    switch (action) {
    case Cancel:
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
    if (action >= Cancel && action <= RemoveFolder)
        co_await _dialogs->ShowById(help[action - Cancel]);
}

void SaveGameMenu::Activate()
{
    Run([this] { return SaveAsync(); });
}

Task<> SaveGameMenu::SaveAsync()
{
    constexpr int noSuchFolderName = 146, noFolder = 147, needsGame = 151, needsFolder = 152, needsBoth = 153;
    const std::string folder = Trimmed(_fields[FolderField].Text()), game = _fields[GameField].Text();
    const bool hasGame = !Trimmed(game).empty();
    const int refusal = !folder.empty() && !_saves->IsValidDirectoryName(folder) ? noSuchFolderName
                        : folder.empty() && !hasGame                             ? needsBoth
                        : folder.empty()                                         ? needsFolder
                        : !hasGame                                               ? needsGame
                                                                                 : 0;
    if (refusal) {
        co_await _dialogs->ShowById(refusal);
        co_return;
    }
    const auto isMeant = [&](const SaveDirectoryInfo& each) { return SameIgnoringCase(each.DisplayName, folder); };
    const auto known = std::ranges::find_if(_folders, isMeant);
    if (Folder() && isMeant(*Folder())) {
        co_await SaveInto(Folder()->Name, game);
    } else if (known != _folders.end()) {
        co_await SaveInto(known->Name, game);
    } else if (const auto made = _saves->CreateDirectory(folder)) {
        RememberLast(*made, -1);
        LoadFolders(true); // it stays, whether or not a game gets into it
        co_await SaveInto(*made, game);
    } else {
        co_await _dialogs->ShowById(noFolder);
    }
}

/// Another program may have put another game in its place since the list was read.
static bool IsStillIn(const std::vector<SaveSlotInfo>& games, const SaveSlotInfo& game)
{
    return std::ranges::find(games, game) != games.end();
}

int SaveGameMenu::SlotFor(const std::string& folder, const std::string& name) const
{
    const auto games = _saves->ListSlots(folder);
    if (Game() && Game()->DisplayName == name && IsStillIn(games, *Game()))
        return Game()->SlotIndex;
    const std::string shown = SaveGameWriter::NameInLists(name);
    const bool losesLetters = std::ranges::count(shown, '?') > std::ranges::count(name, '?'); // others read the same
    const auto same = std::ranges::find(games, shown, &SaveSlotInfo::DisplayName);
    return same != games.end() && !losesLetters ? same->SlotIndex : _saves->LowestFreeSlotIndex(folder);
}

Task<> SaveGameMenu::SaveInto(std::string folder, std::string name)
{
    constexpr int isFull = 149, failed = 150;
    const int slot = SlotFor(folder, name);
    if (slot < 0) {
        co_await _dialogs->ShowById(isFull);
        co_return;
    }
    if (!co_await _writer->SaveAsync(folder, slot, name)) {
        _logger.LogError("Save failed for '{Name}' (dir '{Dir}', slot {Slot}).", name, folder, slot);
        co_await _dialogs->ShowById(failed);
        co_return;
    }
    _logger.LogInformation("Saved '{Name}' (dir '{Dir}', slot {Slot}).", name, folder, slot);
    RememberLast(folder, slot);
    Saved.Raise();
}

Task<> SaveGameMenu::RemoveGameAsync()
{
    constexpr int chooseOne = 135, really = 113;
    if (!Game()) {
        co_await _dialogs->ShowById(chooseOne);
        co_return;
    }
    const std::string folder = Folder()->Name;
    const SaveSlotInfo game = *Game();
    if (!co_await _dialogs->ShowConfirmById(really))
        co_return;
    if (IsStillIn(_saves->ListSlots(folder), game))
        _saves->DeleteSlot(game.FullPath);
    LoadGames();
}

Task<> SaveGameMenu::RemoveFolderAsync()
{
    constexpr int chooseOne = 126, really = 112;
    if (!Folder()) {
        co_await _dialogs->ShowById(chooseOne);
        co_return;
    }
    const std::string folder = Folder()->Name;
    if (!co_await _dialogs->ShowConfirmById(really))
        co_return;
    _saves->DeleteDirectory(folder);
    _saves->EnsureDefaultDirectory();
    LoadFolders(false);
}

} // namespace Quillmere
