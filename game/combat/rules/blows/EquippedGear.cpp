/*
 * Finds the gear of a category that a fighter wears, with its condition. FindWorn also reports
 * broken gear, while Find builds on it and accepts only gear that still serves.
 */
#include "game/combat/rules/blows/EquippedGear.hpp"

#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

auto EquippedGear::FindWorn(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects)
    -> std::optional<Equipped>
{
    std::optional<Equipped> broken;
    if (!pack)
        return broken;
    for (const RuntimeItemPtr& item : pack->Items) {
        const ObjectInfo* info = objects.GetById(item->ObjectId);
        if (!info || !Serves(info->ObjectType, category) || !item->Has(ItemFlags::Equipped))
            continue;
        // Broken overrides the stored condition. Variable is read as a condition only for
        // degradable objects; others count as whole.
        const int condition = item->Has(ItemFlags::Broken)         ? 0
                              : info->Has(ObjectFlags::Degradable) ? item->Variable
                                                                   : 100;
        const Equipped worn{info, condition, item->ItemFlags};
        // The first usable item wins even when a broken one precedes it. The first broken one is
        // kept in case no usable one follows.
        if (condition > 0)
            return worn;
        if (!broken)
            broken = worn;
    }
    return broken;
}

auto EquippedGear::Find(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects)
    -> std::optional<Equipped>
{
    const auto worn = FindWorn(pack, category, objects);
    return worn && worn->Condition > 0 ? worn : std::nullopt;
}

} // namespace Quillmere
