#include "game/combat/rules/blows/EquippedGear.hpp"

#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

auto EquippedGear::Find(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects)
    -> std::optional<Equipped>
{
    if (!pack)
        return {};
    for (const RuntimeItemPtr& item : pack->Items) {
        const ObjectInfo* info = objects.GetById(item->ObjectId);
        if (!info || !Serves(info->ObjectType, category) || !item->Has(ItemFlags::Equipped) ||
            item->Has(ItemFlags::Broken))
            continue;
        const int condition = info->Has(ObjectFlags::Degradable) ? item->Variable : 100;
        if (condition > 0)
            return Equipped{info, condition, item->ItemFlags};
    }
    return {};
}

} // namespace Quillmere
