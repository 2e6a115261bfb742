/*
 * Holds the usual answers of an errand, most of which rest on ShowsBoth: whether a container and a
 * member's pack stand side by side.
 */
#include "game/ui/inventory/PackErrand.hpp"

#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

PackErrand::PackErrand(const ContainerVisit& visit)
    : Shown(visit.Container), Container(visit.Container),
      Picture(ContainerImage::IndexForWorldEntityType(static_cast<int>(visit.Kind))), _fight(visit.Fight)
{
}

bool PackErrand::ShowsBoth() const
{
    return IsEnhanced && !_fight && Container && !Container->IsPack() &&
           Container->ContainerType != SaveGameContainerType::SharedKeys;
}

int PackErrand::TakerOf(const PackView&, const RuntimeItem&) const
{
    // With Beside at 2 and the container's goods shown, a double click gives the item to member 2.
    // When a pack is shown, the result is -1 and the item is used.
    return ShowsBoth() && Shown == Container ? Beside : -1;
}

GoodsLook PackErrand::LookOf(const RuntimeContainer& shown) const
{
    if (shown.IsPack())
        return {.Mode = InventoryLayoutMode::Member, .UseIcon = {}, .HasSquares = ShowsBoth()};
    return {.Mode = InventoryLayoutMode::Loot, .HasSquares = ShowsBoth()};
}

int PackErrand::ActiveMember(const PackView& pack) const
{
    return ShowsBoth() ? Beside : pack.OwnerOf(Shown);
}

} // namespace Quillmere
