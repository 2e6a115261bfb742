#include "game/ui/inventory/PackErrand.hpp"

#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

PackErrand::PackErrand(const ContainerVisit& visit)
    : Shown(visit.Container), Container(visit.Container),
      Picture(ContainerImage::IndexForWorldEntityType(static_cast<int>(visit.Kind)))
{
}

GoodsLook PackErrand::LookOf(const RuntimeContainer& shown) const
{
    if (shown.IsPack())
        return {.Mode = InventoryLayoutMode::Member, .UseIcon = {}};
    return {.Mode = InventoryLayoutMode::Loot};
}

int PackErrand::ActiveMember(const PackView& pack) const
{
    return pack.OwnerOf(Shown);
}

} // namespace Quillmere
