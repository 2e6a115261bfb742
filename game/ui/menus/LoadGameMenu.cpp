/*
 * Restores the selected game, once the player has accepted any difference in mods. The Restore
 * action and Activate both lead to RestoreAsync, which stops early without a selection or an
 * agreement. If loading fails while the screen is still active, it stays open and its list is read
 * again.
 */
#include "game/ui/menus/LoadGameMenu.hpp"

#include "game/content/mods/ModLayers.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/menus/mods/MissingModsScreen.hpp"

namespace Quillmere {

namespace {
enum LoadAction { CancelLoad = 192, Restore = 193 }; // action ids of the old template
}

void LoadGameMenu::PrimaryAction(int action)
{
    if (action == CancelLoad)
        Close();
    else if (action == Restore)
        Activate();
}

Task<> LoadGameMenu::SecondaryAction(int action)
{
    // Restore shows dialogue 136 and Cancel 137. Other actions show nothing.
    if (action == CancelLoad || action == Restore)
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
    // Copied, because the selection may change during the waits below.
    const SaveSlotInfo game = *Game();
    RememberSelection();
    if (!co_await AcceptsModsAsync(game.FullPath))
        co_return;
    // Looked up only after the player's answer. A null flow is handled like a failed load.
    IGameFlow* const flow = _flow();
    if (flow && co_await flow->LoadSave(game.FullPath.string()))
        _logger.LogInformation("Restored '{Name}' (chapter {Chapter}).", game.DisplayName, game.ChapterNumber);
    else if (IsActiveAndEnabled()) { // else the title shows, and the game has said why
        _logger.LogError("Restore failed for '{Name}' ({Path}). Staying on screen.", game.DisplayName, game.FullPath);
        co_await ShowOwnWords(_dialogs, chooseOne, UiTemplates::Format(UiTemplates::RestoreFailed));
        LoadGames(game.SlotIndex); // the game may be gone
    }
}

Task<bool> LoadGameMenu::AcceptsModsAsync(Path save)
{
    const ModLayers::Run& run = ModLayers::Current();
    auto issues = SaveModList::Compare(SaveModList::Read(save), run.Mods.Active, run.Mode);
    // With no differences the player isn't asked at all.
    co_return issues.empty() || co_await _missingMods()->AskAsync(std::move(issues));
}

} // namespace Quillmere
