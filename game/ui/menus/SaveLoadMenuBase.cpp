/*
 * Fills two pickers, one with the save folders and one with the games of the marked folder, and
 * keeps one marked row for each. Showing the screen runs LoadFolders, which marks a folder, tells
 * the derived screen, and goes on to LoadGames. The player's own choice arrives in OnItemSelected,
 * which ends by storing folder and slot in _last, a place that all instances share. Flows of
 * derived screens go through Run, and _isBusy keeps a second flow, or closing, from getting in
 * between.
 */
#include "game/ui/menus/SaveLoadMenuBase.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

namespace {
struct Place {
    std::string folder; // "Supper.G03"
    int slot = -1;
};
constinit ProcessWide<Place> _last;
} // namespace

void SaveLoadMenuBase::ConstructLists(std::shared_ptr<SaveGameDirectoryService> saves,
                                      std::shared_ptr<ScreenNavigator> navigator,
                                      std::shared_ptr<IDialogManager> dialogs)
{
    _saves = std::move(saves);
    _navigator = std::move(navigator);
    _dialogs = std::move(dialogs);
}

// ---- The lists

const SaveDirectoryInfo* SaveLoadMenuBase::Folder() const
{
    return _folder.Row >= 0 ? &_folders[_folder.Row] : nullptr;
}

const SaveSlotInfo* SaveLoadMenuBase::Game() const
{
    return _game.Row >= 0 ? &_games[_game.Row] : nullptr;
}

void SaveLoadMenuBase::Refresh(int list)
{
    OldTemplate().RefreshFilePicker(list);
}

void SaveLoadMenuBase::OnAfterShow()
{
    LoadFolders(_last->folder, _last->slot);
}

void SaveLoadMenuBase::LoadFolders(std::string_view chosen, int chosenSlot)
{
    _folders = _saves->ListDirectories();
    // `chosen` may point into _last, so it is looked up before OnFolderSelected could lead to a
    // new value there.
    const auto found = std::ranges::find(_folders, chosen, &SaveDirectoryInfo::Name);
    const bool isThere = found != _folders.end();
    // Of the folders A, B and C, "B" gets row 1 and an unknown name row 0; an empty list gives -1.
    // The new Mark also drops an old Gap.
    _folder = {_folders.empty() ? -1 : isThere ? static_cast<int>(found - _folders.begin()) : 0};
    Refresh(Folders);
    if (Folder())
        OnFolderSelected(*Folder());
    // A slot number belongs to its own folder, so it is dropped when row 0 stands in for a missing
    // one.
    LoadGames(isThere ? chosenSlot : -1);
}

void SaveLoadMenuBase::LoadGames(int chosenSlot)
{
    const std::string folder = Folder() ? Folder()->Name : "";
    if (std::exchange(_listed, folder) != folder) {
        _games.clear();
        Refresh(Games); // another folder's list begins at its top
    }
    if (Folder())
        _games = _saves->ListSlots(folder);
    // Must come before SlotToMark, so that what a derived screen works out from the new _games is
    // ready when it is asked for the slot.
    OnGamesListed();
    MarkGame(SlotToMark(chosenSlot));
}

int SaveLoadMenuBase::SlotToMark(int chosen) const
{
    const bool isListed = std::ranges::find(_games, chosen, &SaveSlotInfo::SlotIndex) != _games.end();
    return isListed ? chosen : _games.empty() ? -1 : _games.front().SlotIndex;
}

void SaveLoadMenuBase::MarkGame(int slot)
{
    const auto found = std::ranges::find(_games, slot, &SaveSlotInfo::SlotIndex);
    // This replaces the whole Mark, so its Gap is -1 again: LeaveGap has to be called after this,
    // not before.
    _game = {found != _games.end() ? static_cast<int>(found - _games.begin()) : -1};
    Refresh(Games);
}

Rect SaveLoadMenuBase::GetPickerRect(int actionId)
{
    return actionId == Games ? Rect{625, 294, 795, 462} : actionId == Folders ? Rect{165, 294, 425, 462} : Rect();
}

int SaveLoadMenuBase::GetItemCount(int actionId)
{
    return actionId == Games     ? static_cast<int>(_games.size())
           : actionId == Folders ? static_cast<int>(_folders.size())
                                 : 0;
}

std::string SaveLoadMenuBase::GetItemLabel(int actionId, int index)
{
    // An id that is neither list has no items, so it ends here and never reads _folders below.
    if (index < 0 || index >= GetItemCount(actionId))
        return {};
    return actionId == Games ? _games[index].DisplayName : _folders[index].DisplayName;
}

int SaveLoadMenuBase::GetSelectedIndex(int actionId)
{
    return MarkIn(actionId).Row;
}

void SaveLoadMenuBase::OnItemSelected(int actionId, int index)
{
    if (actionId == Games) {
        _game = {index};
        OnGameSelected(*Game());
    } else if (actionId == Folders) {
        _folder = {index};
        OnFolderSelected(*Folder());
        // Marks a game without calling OnGameSelected, as the player chose just the folder. It
        // runs before RememberSelection, which stores the game marked here.
        LoadGames();
    }
    RememberSelection();
}

void SaveLoadMenuBase::OnItemActivated(int actionId, int index)
{
    OnItemSelected(actionId, index);
    if (actionId == Games)
        Activate();
}

bool SaveLoadMenuBase::OnDirection(NavDirection direction, bool ctrl)
{
    const int list = ctrl ? Folders : Games;
    if (Mark& mark = MarkIn(list); mark.Row < 0 && mark.Gap < 0)
        mark.Gap = 0; // keys start at the top, where the wheel goes round to the last row
    return OldTemplate().TryMovePickerSelection(direction, list);
}

// ---- What was chosen last

void SaveLoadMenuBase::RememberLast(std::string folder, int slot)
{
    *_last = {std::move(folder), slot};
}

void SaveLoadMenuBase::ForgetLastGame()
{
    _last->slot = -1;
}

void SaveLoadMenuBase::RememberSelection() const
{
    RememberLast(Folder() ? Folder()->Name : "", Game() ? Game()->SlotIndex : -1);
}

// ---- Flows

void SaveLoadMenuBase::Close()
{
    if (!_isBusy) // a game that is being written or restored can't be called back
        Forget(_navigator->Close(*this));
}

void SaveLoadMenuBase::Run(std::function<Task<>()> flow)
{
    // A second flow is dropped, not queued.
    if (!_isBusy)
        Forget(RunAsync(std::move(flow)), Logger(Object().name));
}

Task<> SaveLoadMenuBase::RunAsync(std::function<Task<>()> flow)
{
    co_await Meanwhile(_isBusy, std::move(flow));
}

} // namespace Quillmere
