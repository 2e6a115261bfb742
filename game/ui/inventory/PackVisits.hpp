/*
 * Declares the entry points through which the game opens the inventory screen for a member, a
 * container, a lock, a fight or a service. They share one screen and differ in the errand they
 * give it.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

class InventoryMenu;
class PartyUpkeepService;

class PackVisits final : public IPackVisits, public OwnsFlows {
public:
    PackVisits(PackTools tools, std::shared_ptr<InventoryMenu> screen, std::shared_ptr<PartyUpkeepService> upkeep)
        : _tools(std::move(tools)), _screen(std::move(screen)), _upkeep(std::move(upkeep))
    {
    }

    Task<> OpenMemberAsync(int portraitSlot) override;
    Task<> OpenContainerAsync(ContainerVisit visit) override;
    Task<bool> OpenLockAsync(LockVisit visit) override;
    // Gives the errand's Picked once the screen has run, or 0 when the slot has no pack.
    Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) override;
    Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) override;

private:
    std::shared_ptr<RuntimeContainer> PackOf(int portraitSlot) const;

    const PackTools _tools;
    const std::shared_ptr<InventoryMenu> _screen;
    const std::shared_ptr<PartyUpkeepService> _upkeep;
};

} // namespace Quillmere
