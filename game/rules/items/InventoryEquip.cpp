/*
 * Keeps at most one item of a type equipped in a container, with the Equipped flags as the only
 * record. CanAutoEquip tells whether an item suits the member and would replace nothing. Equip
 * doesn't test who may use the item, and swaps it with the one worn.
 */
#include "game/rules/items/InventoryEquip.hpp"

#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere::InventoryEquip {

bool CanEquipCategory(ObjectType type, bool isCaster)
{
    switch (type) {
    case ObjectType::Armor:
        return true;
    case ObjectType::Staff:
        return isCaster;
    case ObjectType::Sword:
    case ObjectType::Crossbow:
        return !isCaster;
    default:
        return false;
    }
}

RuntimeItemPtr FindEquipped(const RuntimeContainer& container, ObjectType category, const ObjectInfoSet& objects)
{
    const auto found = std::ranges::find_if(container.Items, [&](const RuntimeItemPtr& item) {
        const ObjectInfo* kind = objects.GetById(item->ObjectId);
        // Items of an unknown kind are passed over, even when flagged as equipped.
        return item->Has(ItemFlags::Equipped) && kind && kind->ObjectType == category;
    });
    return found == container.Items.end() ? nullptr : *found;
}

bool CanAutoEquip(const RuntimeContainer& member, const RuntimeItem& item, bool isCaster, const ObjectInfoSet& objects)
{
    const ObjectInfo& kind = objects.KindOf(item.ObjectId);
    return member.IsPack() && kind.IsFor(isCaster) && CanEquipCategory(kind.ObjectType, isCaster) &&
           !FindEquipped(member, kind.ObjectType, objects);
}

void Equip(RuntimeContainer& container, RuntimeItem& item, const ObjectInfoSet& objects)
{
    const ObjectInfo* kind = objects.GetById(item.ObjectId);
    // Compares pointers, so an equal item elsewhere doesn't count; going on would take off this
    // container's item and put nothing on.
    if (!kind || std::ranges::find(container.Items, &item, &RuntimeItemPtr::get) == container.Items.end())
        return;
    while (const RuntimeItemPtr worn = FindEquipped(container, kind->ObjectType, objects))
        worn->Clear(ItemFlags::Equipped);
    // Must follow the loop, which also clears this item if it was already worn.
    item.Set(ItemFlags::Equipped);
    container.Changed();
}

} // namespace Quillmere::InventoryEquip
