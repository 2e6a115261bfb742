#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"

namespace Quillmere {

class IGameFlow;
class MissingModsScreen;

class LoadGameMenu final : public SaveLoadMenuBase {
public:
    void Construct(std::shared_ptr<SaveGameDirectoryService> saves, std::shared_ptr<ScreenNavigator> navigator,
                   std::shared_ptr<IDialogManager> dialogs, std::function<IGameFlow*()> flow,
                   std::function<std::shared_ptr<MissingModsScreen>()> missingMods)
    {
        ConstructLists(std::move(saves), std::move(navigator), std::move(dialogs));
        _flow = std::move(flow);
        _missingMods = std::move(missingMods);
    }

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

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
