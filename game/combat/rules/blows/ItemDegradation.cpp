/*
 * Works out how a fight wears an item. Wears tells whether an action uses a given item, and Apply
 * rolls the loss and returns the new values, which the caller must store.
 */
#include "game/combat/rules/blows/ItemDegradation.hpp"

#include "game/combat/rules/blows/EquippedGear.hpp"

namespace Quillmere {

bool ItemDegradation::Wears(ObjectType used, const ObjectInfo& info, ItemFlags flags)
{
    return (flags & ItemFlags::Equipped) != ItemFlags{} && info.Has(ObjectFlags::Degradable) &&
           EquippedGear::Serves(info.ObjectType, used);
}

auto ItemDegradation::Apply(const ObjectInfo& info, int condition, ItemFlags flags, int severity, const Dice& rnd)
    -> Result
{
    constexpr ItemFlags usedInAnger = ItemFlags::Unknown4;
    if (rnd(100) >= info.DegradeChancePercent)
        return {condition, flags | usedInAnger, false};

    const int steps = info.MaxWearPerDegrade < 2 ? 1 : 1 + rnd(info.MaxWearPerDegrade - 1);
    // Severity is in 256ths, and the division drops the rest: a thrust (128) with 3 steps costs
    // 384 / 256 = 1, and with 1 step nothing.
    condition -= severity * steps / 256;
    bool snapped = false;
    if (info.ObjectType == ObjectType::Crossbow && rnd(50) >= condition) {
        snapped = true;
        condition = 0;
    }
    condition = std::max(condition, info.MinimumQuality);
    flags = flags | usedInAnger | ItemFlags::Repairable;
    return {condition, condition < 1 ? flags | ItemFlags::Broken : flags, snapped};
}

} // namespace Quillmere
