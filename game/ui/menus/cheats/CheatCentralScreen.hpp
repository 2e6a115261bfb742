#pragma once

#include "game/log/Logger.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/cheats/CheatCentral.hpp"

namespace Quillmere {

class GameFontText;
class GameSession;
class IDialogManager;
class IPackVisits;
class IResourceProviderService;
class ScreenNavigator;

/// A menu of cheats. Derived classes say which button does what, and which chest opens.
class CheatCentralScreen : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IPackVisits> Packs;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameFontText> Letters;
    };

    /// Does nothing while an earlier cheat still runs.
    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int) override { return {}; }

protected:
    void Construct(Needs needs) { _needs = std::move(needs); }
    const Needs& Needed() const { return _needs; }

    virtual CheatCentral::Effect EffectFor(int actionId) const = 0;
    virtual RuntimeContainerPtr ItemChest() const = 0;
    /// The chapter in which the game is while the chest is open. None: the chapter stays as it is.
    virtual std::optional<int> ChestChapter() const { return {}; }
    virtual Task<bool> ConfirmSkipAsync() = 0;

    void BuildWhileHidden() override;

    const Logger _logger = Logger::For<CheatCentralScreen>();

private:
    Task<> RunAsync(CheatCentral::Effect effect);
    Task<> ApplyAsync(CheatCentral::Effect effect);
    Task<> OpenItemChestAsync();
    Task<> SkipChapterAsync();
    void LearnAllSpells();

    Needs _needs;
    bool _isBusy = false;
};

} // namespace Quillmere
