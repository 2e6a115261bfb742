#pragma once

#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/framework/input/FirstSight.hpp"

namespace Quillmere {

class IDialogManager;
class IScreenNavigator;

/// The two lists of the save and restore screens: folders, and the games in one of them. What was chosen last, on
/// either screen, is what the restore screen marks.
class SaveLoadMenuBase : public ScreenBase, public IActionHandler, public IFilePickerSource, public IScreenInput {
public:
    /// By its slot: two games may have one name.
    static void RememberLast(std::string folder, int slot);

    Rect GetPickerRect(int actionId) override;
    int GetVisibleRows(int) override { return 5; }
    int GetItemCount(int actionId) override;
    std::string GetItemLabel(int actionId, int index) override;
    int GetSelectedIndex(int actionId) override;
    void OnItemSelected(int actionId, int index) override;
    void OnItemActivated(int actionId, int index) override;

    bool OnDirection(NavDirection direction, bool ctrl) override;
    void OnSubmit() override;
    void OnCancel() override { Close(); }
    void OnUncovered() override;

protected:
    static constexpr int Games = 196, Folders = 197; // places of the old templates

    void ConstructLists(std::shared_ptr<ISaveGameDirectoryService> saves, std::shared_ptr<IScreenNavigator> navigator,
                        std::shared_ptr<IDialogManager> dialogs);

    /// What the screen is for, with the chosen game.
    virtual void Activate() = 0;
    virtual void OnFolderSelected(const SaveDirectoryInfo&) {}
    virtual void OnGameSelected(const SaveSlotInfo&) {} // by the player
    /// Asked when `_games` has been read anew. -1 for none.
    virtual int SlotToMark();

    Task<> BuildWhileHiddenAsync() override;
    void OnAfterShow() override;
    /// Marks the one of this name, or else the first.
    void LoadFolders(std::string_view chosen);
    void LoadGames();
    /// -1 for none.
    void MarkGame(int slot);
    /// Whoever removes a row goes on where it was. What was chosen last is remembered all the same.
    void MarkNone(int list);
    // Null for none
    const SaveDirectoryInfo* Folder() const;
    const SaveSlotInfo* Game() const;
    void RememberSelection() const;
    void Close();
    /// Only one flow at a time: what is asked for meanwhile is left out.
    void Run(std::function<Task<>()> flow);

    std::shared_ptr<ISaveGameDirectoryService> _saves;
    std::shared_ptr<IScreenNavigator> _navigator;
    std::shared_ptr<IDialogManager> _dialogs;
    std::vector<SaveDirectoryInfo> _folders;
    std::vector<SaveSlotInfo> _games;

private:
    void Refresh(int list);
    bool IsAimed(const Ui::PointerDown& press) const;
    Task<> RunAsync(std::function<Task<>()> flow);

    struct Mark {
        int Row = 0; // if it isn't chosen, the arrow keys go on there
        bool IsChosen = false;
    };
    Mark& MarkIn(int list) { return list == Games ? _game : _folder; }

    Mark _folder, _game;
    FirstSight _listed, _uncovered;
    bool _isHeard = true; // the latest click
    bool _isBusy = false;
};

} // namespace Quillmere
