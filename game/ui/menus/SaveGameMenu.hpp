#pragma once

#include "engine/base/Signal.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"
#include "game/ui/menus/SaveTarget.hpp"
#include "game/ui/menus/TextField.hpp"

namespace Quillmere {

class GameSession;
class SaveGameService;

/// Saves the game. The player chooses or types the names of the folder and of the game.
class SaveGameMenu final : public SaveLoadMenuBase {
public:
    struct Needs {
        std::shared_ptr<SaveGameDirectoryService> Saves;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<SaveGameService> Writer;
        std::shared_ptr<GameSession> Session;
    };
    void Construct(Needs needs)
    {
        ConstructLists(needs.Saves, needs.Navigator, needs.Dialogs);
        _writer = std::move(needs.Writer);
        _session = std::move(needs.Session);
    }

    /// Raised after a save, unless the player has left the screen meanwhile.
    Signal<> Saved;

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    bool WantsText() const override { return true; }
    bool IsKnownByHeart() const override { return true; } // asks before another game than the running one is lost
    bool OnDirection(NavDirection direction, bool ctrl) override;
    bool OnTab(bool shift) override;
    void OnText(char32_t letter) override;
    void OnEdit(EditKey key) override;

protected:
    void BuildWhileHidden() override;
    void OnAfterShow() override;
    void OnFolderSelected(const SaveDirectoryInfo& folder) override;
    void OnGameSelected(const SaveSlotInfo& game) override;
    void OnGamesListed() override;
    int SlotToMark(int) const override { return _target.Slot(); }
    void Activate() override;

private:
    enum Field { FolderField, GameField };

    void SetText(Field field, const std::string& text);
    void Enter(Field field);
    void Show(Field field);
    void Edit(const std::function<void(TextField&)>& edit);

    Task<> SaveAsync();
    /// The chosen folder, or the one whose name is typed. Null when there is none.
    const SaveDirectoryInfo* MeantFolder() const;
    /// `target` is a copy, since the player may choose another game while the disk is busy.
    Task<> SaveInto(std::string folder, SaveTarget target);
    /// Asks whether the player agrees to lose a save or the folder. `question` is a dialogue, `ownWords` replace its
    /// text. Also false when the folder's games have changed since they were listed: then the new list shows.
    Task<bool> GivesUp(std::string folder, int question, std::string ownWords = {});
    Task<> RemoveGameAsync();
    Task<> RemoveFolderAsync();

    std::shared_ptr<SaveGameService> _writer;
    std::shared_ptr<GameSession> _session;
    TextField _fields[2]{TextField(8), TextField(89)};
    Field _active = GameField;
    bool _isFolderTyped = false;
    SaveTarget _target;
    const Logger _logger = Logger::For<SaveGameMenu>();
};

} // namespace Quillmere
