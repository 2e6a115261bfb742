#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/ui/inventory/IPackVisits.hpp"

namespace Quillmere {

class GameSession;
class InventoryMenu;
class PackErrand;
class PartyUpkeepService;

/// What places do for money with the pack open: they trade, mend and bless.
class PackServices final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<InventoryMenu> Packs;
    };
    explicit PackServices(Needs needs) : _needs(std::move(needs)) {}

    /// Ends when the screen has gone again. False, without a screen and with a line in the log, when the place has no
    /// such service.
    Task<bool> OpenAsync(PackService service, RuntimeContainerPtr place);

private:
    /// Null when the place has no such service.
    std::shared_ptr<PackErrand> ErrandFor(PackService service, const RuntimeContainerPtr& place) const;

    const Needs _needs;
};

} // namespace Quillmere
