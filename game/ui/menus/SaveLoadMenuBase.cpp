#include "game/ui/menus/SaveLoadMenuBase.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

namespace {
struct Place {
    std::string folder; // "Supper.G03"
    int slot = -1;
};
constinit ProcessWide<Place> _last;
} // namespace

void SaveLoadMenuBase::ConstructLists(std::shared_ptr<ISaveGameDirectoryService> saves,
                                      std::shared_ptr<IScreenNavigator> navigator,
                                      std::shared_ptr<IDialogManager> dialogs)
{
    _saves = std::move(saves);
    _navigator = std::move(navigator);
    _dialogs = std::move(dialogs);
}

// ---- The lists

const SaveDirectoryInfo* SaveLoadMenuBase::Folder() const
{
    return _folder.IsChosen ? &_folders[_folder.Row] : nullptr;
}

const SaveSlotInfo* SaveLoadMenuBase::Game() const
{
    return _game.IsChosen ? &_games[_game.Row] : nullptr;
}

void SaveLoadMenuBase::Refresh(int list)
{
    Places().RefreshFilePicker(list);
}

void SaveLoadMenuBase::OnUncovered()
{
    _uncovered.Begin();
    _isHeard = true;
}

/// Whoever clicks "No" two or three times means nothing that lay beneath the question. Nor does he who opens the screen
/// so. But who goes elsewhere to click means what is there.
Task<> SaveLoadMenuBase::BuildWhileHiddenAsync()
{
    OnUncovered();
    Root()->On<Ui::PointerDown>(
        [this](Ui::PointerDown& press) {
            const bool isAimed = !press.Stopped() && IsAimed(press);
            if (isAimed)
                FirstSight::Steer();
            _isHeard = isAimed || _uncovered.IsOverForHasty();
            if (!_isHeard)
                press.Stop();
        },
        Ui::Phase::Down);
    return {};
}

/// After a click that came too early, "Restore" would mean another game than that one. A row may be clicked again.
bool SaveLoadMenuBase::IsAimed(const Ui::PointerDown& press) const
{
    if (!FirstSight::IsElsewhere(press))
        return false;
    const Ui::Element* element = press.target;
    while (element && !element->Name().starts_with("filepicker_"))
        element = element->Parent();
    return element || (_isHeard && _uncovered.IsOver());
}

void SaveLoadMenuBase::OnAfterShow()
{
    LoadFolders(_last->folder);
}

void SaveLoadMenuBase::LoadFolders(std::string_view chosen)
{
    _folders = _saves->ListDirectories();
    const auto found = std::ranges::find(_folders, chosen, &SaveDirectoryInfo::Name);
    _folder = {found != _folders.end() ? static_cast<int>(found - _folders.begin()) : 0, !_folders.empty()};
    Refresh(Folders);
    if (Folder())
        OnFolderSelected(*Folder());
    LoadGames();
}

int SaveLoadMenuBase::SlotToMark()
{
    const bool isListed = std::ranges::find(_games, _last->slot, &SaveSlotInfo::SlotIndex) != _games.end();
    return isListed && Folder()->Name == _last->folder ? _last->slot : _games.empty() ? -1 : _games.front().SlotIndex;
}

void SaveLoadMenuBase::LoadGames()
{
    _listed.Begin();
    _games = Folder() ? _saves->ListSlots(Folder()->Name) : std::vector<SaveSlotInfo>();
    MarkGame(SlotToMark());
}

void SaveLoadMenuBase::MarkGame(int slot)
{
    const auto found = std::ranges::find(_games, slot, &SaveSlotInfo::SlotIndex);
    _game = found != _games.end() ? Mark{static_cast<int>(found - _games.begin()), true} : Mark{};
    Refresh(Games);
}

void SaveLoadMenuBase::MarkNone(int list)
{
    MarkIn(list).IsChosen = false;
    Refresh(list);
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
    if (index < 0 || index >= GetItemCount(actionId))
        return {};
    return actionId == Games ? _games[index].DisplayName : _folders[index].DisplayName;
}

int SaveLoadMenuBase::GetSelectedIndex(int actionId)
{
    return MarkIn(actionId).IsChosen ? MarkIn(actionId).Row : -1;
}

void SaveLoadMenuBase::OnItemSelected(int actionId, int index)
{
    if (actionId == Games) {
        _game = {index, true};
        OnGameSelected(*Game());
    } else if (actionId == Folders) {
        _folder = {index, true};
        OnFolderSelected(*Folder());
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
    if (direction != NavDirection::Up && direction != NavDirection::Down)
        return false;
    const int list = ctrl ? Folders : Games;
    const int count = GetItemCount(list);
    if (count == 0)
        return false;
    const Mark& mark = MarkIn(list);
    const int next = direction == NavDirection::Up ? mark.Row - 1 : mark.Row + mark.IsChosen;
    OnItemSelected(list, std::clamp(next, 0, count - 1));
    Refresh(list);
    return true;
}

/// Whoever opens the screen with two presses has not seen which game it marks. Nor does a second press that was to turn
/// a page mean it.
void SaveLoadMenuBase::OnSubmit()
{
    if (_listed.IsOverForHasty() && _uncovered.IsOverForHasty())
        Activate();
}

// ---- What was chosen last

void SaveLoadMenuBase::RememberLast(std::string folder, int slot)
{
    *_last = {std::move(folder), slot};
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
    if (!_isBusy)
        Forget(RunAsync(std::move(flow)), Logger(Object().name));
}

Task<> SaveLoadMenuBase::RunAsync(std::function<Task<>()> flow)
{
    co_await Meanwhile(_isBusy, std::move(flow));
}

} // namespace Quillmere
