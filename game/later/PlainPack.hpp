#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"

namespace Quillmere {

class IDialogManager;
class IDialogPages;
class IMenuSoundService;

/// Lists what lies somewhere, to take or to leave, and tries a lock once a click: until there is a screen for packs.
class PlainPack final : public IInventoryMenu, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IDialogPages> Pages;
        std::shared_ptr<IMenuSoundService> Sounds;
    };
    explicit PlainPack(Needs needs) : _needs(std::move(needs)) {}

    Task<> OpenMemberAsync(int portraitSlot) override;
    Task<> OpenContainerAsync(ContainerVisit visit) override;
    Task<bool> OpenLockAsync(LockVisit visit) override;
    Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) override;
    Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) override;

private:
    Task<int> Show(std::string heading, RuntimeContainerPtr goods, std::vector<std::string> answers);
    /// The key made for a lock, else a lockpick. None when the party has neither.
    struct Tool {
        int Object = 0;
        int Kind = 0; // the number of a key's lock
    };
    std::optional<Tool> ToolFor(int difficulty) const;

    const Needs _needs;
};

} // namespace Quillmere
