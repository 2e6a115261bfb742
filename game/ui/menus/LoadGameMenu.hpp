/*
 * Declares the screen for loading, which shares its list handling with the base class but takes no
 * typed text. Construct hands the common services to the base and keeps the two lookup functions
 * for itself. It must run before a game is restored.
 */
#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"

namespace Quillmere {

class IGameFlow;
class MissingModsScreen;

class LoadGameMenu final : public SaveLoadMenuBase {
public:
    struct Needs {
        std::shared_ptr<SaveGameDirectoryService> Saves;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IDialogManager> Dialogs;
        // A function rather than a pointer, so the flow is looked up at the moment of loading. It
        // may return null.
        std::function<IGameFlow*()> Flow;
        std::function<std::shared_ptr<MissingModsScreen>()> MissingMods;
    };
    void Construct(Needs needs)
    {
        ConstructLists(needs.Saves, needs.Navigator, needs.Dialogs);
        _flow = std::move(needs.Flow);
        _missingMods = std::move(needs.MissingMods);
    }

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    // Nothing is typed when loading, so characters, editing keys and Tab are all ignored.
    bool WantsText() const override { return false; }
    bool OnTab(bool) override { return false; }
    void OnText(char32_t) override {}
    void OnEdit(EditKey) override {}

protected:
    void Activate() override;

private:
    Task<> RestoreAsync();
    /// False when the player doesn't want to load the game without the mods that it was saved with.
    Task<bool> AcceptsModsAsync(Path save);

    std::function<IGameFlow*()> _flow;
    std::function<std::shared_ptr<MissingModsScreen>()> _missingMods;
    const Logger _logger = Logger::For<LoadGameMenu>();
};

} // namespace Quillmere
