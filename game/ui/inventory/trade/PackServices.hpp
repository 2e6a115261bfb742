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

/// Opens the inventory screen for menders and temples.
class PackServices final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<InventoryMenu> Packs;
    };
    explicit PackServices(Needs needs) : _needs(std::move(needs)) {}

    /// Ends when the screen has closed. False, with a line in the log, when the place doesn't offer the service.
    Task<bool> OpenAsync(PackService service, RuntimeContainerPtr place);

private:
    std::shared_ptr<PackErrand> ErrandFor(PackService service, const RuntimeContainerPtr& place) const;

    const Needs _needs;
};

} // namespace Quillmere
