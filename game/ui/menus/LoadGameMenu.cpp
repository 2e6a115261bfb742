#include "game/ui/menus/LoadGameMenu.hpp"

#include "game/core/IGameFlow.hpp"
#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

namespace {
enum Action { Cancel = 192, Restore = 193 }; // places of the old template
}

void LoadGameMenu::PrimaryAction(int action)
{
    if (action == Cancel)
        Close();
    else if (action == Restore)
        Activate();
}

Task<> LoadGameMenu::SecondaryAction(int action)
{
    if (action == Cancel || action == Restore)
        co_await _dialogs->ShowById(action == Restore ? 136 : 137);
}

void LoadGameMenu::Activate()
{
    Run([this] { return RestoreAsync(); });
}

Task<> LoadGameMenu::RestoreAsync()
{
    constexpr int chooseOne = 139;
    if (!Game()) {
        co_await _dialogs->ShowById(chooseOne);
        co_return;
    }
    const SaveSlotInfo game = *Game();
    RememberSelection();
    IGameFlow* const flow = _flow();
    if (flow && co_await flow->LoadSave(game.FullPath.string()))
        _logger.LogInformation("Restored '{Name}' (chapter {Chapter}).", game.DisplayName, game.ChapterNumber);
    else if (IsActiveAndEnabled()) // else the game has said why the title shows
        _logger.LogError("Restore failed for '{Name}' ({Path}). Staying on screen.", game.DisplayName, game.FullPath);
}

} // namespace Quillmere
