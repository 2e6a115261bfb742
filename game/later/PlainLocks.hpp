#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"

namespace Quillmere {

class IDialogManager;
class IMenuSoundService;
class InventoryMenu;
class PackServices;

/// Tries a lock once a click, until the screen of packs has locks. All else is that screen's.
class PlainLocks final : public IInventoryMenu, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<InventoryMenu> Packs;
        std::shared_ptr<PackServices> Trade;
    };
    explicit PlainLocks(Needs needs) : _needs(std::move(needs)) {}

    Task<> OpenMemberAsync(int portraitSlot) override;
    Task<> OpenContainerAsync(ContainerVisit visit) override;
    Task<bool> OpenLockAsync(LockVisit visit) override;
    Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) override;
    Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) override;

private:
    /// The key made for a lock, else a lockpick. None when the party has neither.
    struct Tool {
        int Object = 0;
        int Kind = 0; // the number of a key's lock
    };
    std::optional<Tool> ToolFor(int difficulty) const;

    const Needs _needs;
};

} // namespace Quillmere
