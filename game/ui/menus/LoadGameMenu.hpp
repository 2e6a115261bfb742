#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"

namespace Quillmere {

class IGameFlow;

/// Restores a saved game.
class LoadGameMenu final : public SaveLoadMenuBase {
public:
    void Construct(std::shared_ptr<ISaveGameDirectoryService> saves, std::shared_ptr<IScreenNavigator> navigator,
                   std::shared_ptr<IDialogManager> dialogs, std::function<IGameFlow*()> flow)
    {
        ConstructLists(std::move(saves), std::move(navigator), std::move(dialogs));
        _flow = std::move(flow);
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

    std::function<IGameFlow*()> _flow;
    const Logger _logger = Logger::For<LoadGameMenu>();
};

} // namespace Quillmere
