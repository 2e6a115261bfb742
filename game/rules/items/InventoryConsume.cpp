/*
 * Takes one unit of an object out of a container, by lowering RuntimeItem::Variable or by removing
 * the item. HasUnits decides whether that number can be counted down. The overload for several
 * packs tries them in order and stops at the first success.
 */
#include "game/rules/items/InventoryConsume.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

/// Whether RuntimeItem::Variable is a number of units or uses, and not a condition, a spell or a map.
static bool HasUnits(const ObjectInfo& kind)
{
    using enum ObjectType;
    const ObjectType type = kind.ObjectType;
    // Relies on the order of ObjectType: each value from Sword to Armor counts as gear.
    const bool isGear = type >= Sword && type <= Armor; // some never wear
    return kind.Has(ObjectFlags::LimitedUses | ObjectFlags::Stackable | ObjectFlags::B8000) ||
           !(isGear || type == MagicalScroll || type == Note || kind.Has(ObjectFlags::Degradable));
}

bool InventoryConsume::TryConsumeOne(RuntimeContainer& inventory, int objectId, const ObjectInfoSet& objects)
{
    if (objectId == ItemIds::Torch)
        return false;
    const ObjectInfo* kind = objects.GetById(objectId);
    const bool hasUnits = !kind || HasUnits(*kind) || inventory.ContainerType == SaveGameContainerType::SharedKeys;
    const bool staysWhenEmpty =
        kind && kind->Has(ObjectFlags::LimitedUses) && !kind->Has(ObjectFlags::DiscardWhenEmpty);
    for (std::size_t i = 0; i < inventory.Items.size(); i++) {
        RuntimeItem& item = *inventory.Items[i];
        // An item that stays at 0 has nothing left to use, so the search goes on to the next one.
        if (item.ObjectId != objectId || (staysWhenEmpty && item.Variable == 0))
            continue;
        // 3 units become 2, and the last unit takes the item with it, unless the item stays when
        // empty: then 1 becomes 0. Items without units go whole, whatever their number.
        if (hasUnits && (item.Variable > 1 || staysWhenEmpty)) {
            item.Variable--;
            inventory.Changed();
        } else {
            inventory.RemoveAt(i);
        }
        return true;
    }
    return false;
}

bool InventoryConsume::TryConsumeOne(std::span<const RuntimeContainerPtr> packs, int objectId,
                                     const ObjectInfoSet& objects)
{
    return std::ranges::any_of(packs, [&](const auto& pack) { return TryConsumeOne(*pack, objectId, objects); });
}

} // namespace Quillmere
