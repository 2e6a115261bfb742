#include "game/rules/items/InventoryConsume.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

bool InventoryConsume::TryConsumeOne(RuntimeContainer& inventory, int objectId, const ObjectInfoSet& objects)
{
    if (objectId == ItemIds::Torch)
        return false;
    const ObjectInfo* kind = objects.GetById(objectId);
    const bool hasUses = kind && kind->Has(ObjectFlags::LimitedUses);
    const bool countsUnits = !kind || hasUses || kind->Has(ObjectFlags::Stackable) || kind->Has(ObjectFlags::B8000) ||
                             inventory.ContainerType == SaveGameContainerType::SharedKeys;
    const bool staysWhenEmpty = hasUses && !kind->Has(ObjectFlags::DiscardWhenEmpty);
    for (std::size_t i = 0; i < inventory.Items.size(); i++) {
        RuntimeItem& item = *inventory.Items[i];
        if (item.ObjectId != objectId || (staysWhenEmpty && item.Variable == 0))
            continue;
        if (countsUnits && (item.Variable > 1 || staysWhenEmpty)) {
            item.Variable--;
            inventory.Changed();
        } else {
            inventory.RemoveAt(i);
        }
        return true;
    }
    return false;
}

} // namespace Quillmere
