#pragma once

#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class IDialogManager;
class ScreenNavigator;

/// The two lists of the save and restore screens: folders, and the games in one of them. What was chosen last, on
/// either screen, is what the restore screen marks.
class SaveLoadMenuBase : public ScreenBase, public IActionHandler, public IFilePickerSource, public IScreenInput {
public:
    /// Goes by the slot, for two games may have one name.
    static void RememberLast(std::string folder, int slot);
    /// The folder stays the one that was chosen last.
    static void ForgetLastGame();

    Rect GetPickerRect(int actionId) override;
    int GetVisibleRows(int) override { return 5; }
    int GetItemCount(int actionId) override;
    std::string GetItemLabel(int actionId, int index) override;
    int GetSelectedIndex(int actionId) override;
    int GetGap(int actionId) override { return MarkIn(actionId).Gap; }
    void OnItemSelected(int actionId, int index) override;
    void OnItemActivated(int actionId, int index) override;

    bool OnDirection(NavDirection direction, bool ctrl) override;
    void OnSubmit() override { Activate(); }
    void OnCancel() override { Close(); }

protected:
    static constexpr int Games = 196, Folders = 197; // places of the old templates

    void ConstructLists(std::shared_ptr<SaveGameDirectoryService> saves, std::shared_ptr<ScreenNavigator> navigator,
                        std::shared_ptr<IDialogManager> dialogs);

    /// What the screen is for, with the chosen game.
    virtual void Activate() = 0;
    virtual void OnFolderSelected(const SaveDirectoryInfo&) {}
    virtual void OnGameSelected(const SaveSlotInfo&) {} // by the player
    /// Which game to mark after `_games` has been read anew: the chosen one, or the first; -1 for none.
    virtual int SlotToMark(int chosen);

    void OnAfterShow() override;
    /// Marks the folder of this name with its chosen game, or else the first.
    void LoadFolders(std::string_view chosen, int chosenSlot = -1);
    void LoadGames(int chosenSlot = -1);
    /// -1 for none.
    void MarkGame(int slot);
    /// Steps go on at this row, where the player's choice has gone: he may remove several.
    void LeaveGap(int list, int row) { MarkIn(list).Gap = std::max(row, 0); }
    // Null for none
    const SaveDirectoryInfo* Folder() const;
    const SaveSlotInfo* Game() const;
    void RememberSelection() const;
    void Close();
    /// Runs one flow at a time. Does nothing while another runs.
    void Run(std::function<Task<>()> flow);

    std::shared_ptr<SaveGameDirectoryService> _saves;
    std::shared_ptr<ScreenNavigator> _navigator;
    std::shared_ptr<IDialogManager> _dialogs;
    std::vector<SaveDirectoryInfo> _folders;
    std::vector<SaveSlotInfo> _games;

private:
    void Refresh(int list);
    Task<> RunAsync(std::function<Task<>()> flow);

    struct Mark {
        Mark() = default;
        explicit Mark(int row) : Row(row), Gap(-1) {}

        int Row = -1; // -1 for none
        int Gap = 0;  // steps begin before this row; -1: at the marked one
    };
    Mark& MarkIn(int list) { return list == Games ? _game : _folder; }

    Mark _folder, _game;
    bool _isBusy = false;
};

} // namespace Quillmere
