/*
 * Puts the selected item of the shown pack on its owner. CanWear decides, then Wear equips the
 * item, cues its sound and redraws.
 */
#include "game/ui/inventory/ItemUse.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

void ItemUse::UseSelected(PackView& pack)
{
    const RuntimeItemPtr item = pack.Selected();
    if (item && CanWear(pack, item))
        Wear(pack, item);
    // The selection ends whether or not the item could be worn.
    pack.Deselect();
}

bool ItemUse::CanWear(const PackView& pack, const RuntimeItemPtr& item)
{
    // Only goods in a member's pack can be worn, and whether the owner is a caster counts as well
    // as the category.
    return pack.Shown()->IsPack() &&
           InventoryEquip::CanEquipCategory(pack.KindOf(*item).ObjectType, pack.IsCaster(pack.Shown()));
}

void ItemUse::Wear(PackView& pack, const RuntimeItemPtr& item)
{
    const ObjectInfo& kind = pack.KindOf(*item);
    InventoryEquip::Equip(*pack.Shown(), *item, *pack.Session().Containers.ObjectInfo());
    if (kind.SoundId != 0)
        pack.Tools().Old.Sound->Cue(kind.SoundId, kind.SoundRepeat);
    pack.Redraw();
}

} // namespace Quillmere
