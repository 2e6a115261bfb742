#pragma once

#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class IDialogManager;
class ScreenNavigator;

/// Lists folders and games on the save and restore screens, and marks the selected ones. The restore screen begins with
/// what was last selected on either.
class SaveLoadMenuBase : public ScreenBase, public IActionHandler, public IFilePickerSource, public IScreenInput {
public:
    /// Remembers the game by its slot, since two games may have one name.
    static void RememberLast(std::string folder, int slot);
    /// Forgets the game, but not its folder.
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
    static constexpr int Games = 196, Folders = 197; // action ids of the old templates

    void ConstructLists(std::shared_ptr<SaveGameDirectoryService> saves, std::shared_ptr<ScreenNavigator> navigator,
                        std::shared_ptr<IDialogManager> dialogs);

    /// Saves or restores the chosen game.
    virtual void Activate() = 0;
    virtual void OnFolderSelected(const SaveDirectoryInfo&) {}
    virtual void OnGameSelected(const SaveSlotInfo&) {} // only called for the player's own choice
    virtual void OnGamesListed() {}
    /// The slot of the game to mark in the new `_games`: `chosen` if it is listed, else the first one; -1 for none.
    virtual int SlotToMark(int chosen) const;

    void OnAfterShow() override;
    /// Lists the folders, and marks the one with the name `chosen`, or else the first.
    void LoadFolders(std::string_view chosen, int chosenSlot = -1);
    void LoadGames(int chosenSlot = -1);
    /// -1 marks no game.
    void MarkGame(int slot);
    /// Call this when the marked row has gone from a list. The next arrow key then marks a row next to its place.
    void LeaveGap(int list, int row) { MarkIn(list).Gap = std::max(row, 0); }
    // What is marked, or null
    const SaveDirectoryInfo* Folder() const;
    const SaveSlotInfo* Game() const;
    void RememberSelection() const;
    void Close();
    /// Does nothing while another flow runs.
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
        int Row = -1; // -1: nothing is marked
        int Gap = -1; // steps start here; -1: they start at Row
    };
    Mark& MarkIn(int list) { return list == Games ? _game : _folder; }

    Mark _folder, _game;
    std::string _listed; // the folder of _games
    bool _isBusy = false;
};

} // namespace Quillmere
