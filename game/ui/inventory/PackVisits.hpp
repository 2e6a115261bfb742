#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

class InventoryMenu;
class PackServices;

class PackVisits final : public IPackVisits, public OwnsFlows {
public:
    PackVisits(PackTools tools, std::shared_ptr<InventoryMenu> screen, std::shared_ptr<PackServices> services)
        : _tools(std::move(tools)), _screen(std::move(screen)), _services(std::move(services))
    {
    }

    Task<> OpenMemberAsync(int portraitSlot) override;
    Task<> OpenContainerAsync(ContainerVisit visit) override;
    Task<bool> OpenLockAsync(LockVisit visit) override;
    Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) override;
    Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) override;

private:
    std::shared_ptr<RuntimeContainer> PackOf(int portraitSlot) const;

    const PackTools _tools;
    const std::shared_ptr<InventoryMenu> _screen;
    const std::shared_ptr<PackServices> _services;
};

} // namespace Quillmere
