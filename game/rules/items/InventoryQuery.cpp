/*
 * Looks through the packs of a party to count items, to find who holds them, and to change those
 * that qualify. Everything rests on walks over the packs that skip null ones: one adds up units,
 * one counts the items that pass a test, and one changes such items and then tells their pack. The
 * test for armour is shared, so the count of pieces to mend and the mending itself agree.
 */
#include "game/rules/items/InventoryQuery.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopRepair.hpp"

namespace Quillmere::InventoryQuery {

namespace {

/// Changes the items that qualify, and answers how many there were.
template <class Qualifies, class Change>
int ChangeAll(std::span<const RuntimeContainerPtr> packs, Qualifies qualifies, Change change)
{
    int count = 0;
    for (const RuntimeContainerPtr& pack : packs) {
        if (!pack)
            continue;
        // The count before this pack shows afterwards whether anything in it qualified, so Changed
        // is called at most once per pack, and not at all for an untouched one.
        const int before = count;
        for (const RuntimeItemPtr& item : pack->Items) {
            if (!qualifies(*item))
                continue;
            change(*item);
            count++;
        }
        if (count != before)
            pack->Changed();
    }
    return count;
}

template <class Counts>
int CountItems(std::span<const RuntimeContainerPtr> packs, Counts counts)
{
    std::ptrdiff_t count = 0;
    for (const RuntimeContainerPtr& pack : packs) {
        if (pack)
            count += std::ranges::count_if(pack->Items, [&](const RuntimeItemPtr& item) { return counts(*item); });
    }
    return static_cast<int>(count);
}

// The answer holds a reference to `objects`, so it must be used while that set lives. A piece at
// 99 qualifies, one at 100 doesn't.
auto IsWornOutArmour(const ObjectInfoSet& objects)
{
    return [&objects](const RuntimeItem& item) {
        return item.Variable < PristineCondition && objects.KindOf(item.ObjectId).ObjectType == ObjectType::Armor;
    };
}

} // namespace

int CountByKind(const RuntimeContainer* container, int objectId)
{
    int units = 0;
    if (!container)
        return units;
    for (const RuntimeItemPtr& item : container->Items) {
        // A stack stored with 0 still counts as one: stacks of 5, 0 and 3 give 9.
        if (item->ObjectId == objectId)
            units += std::max<int>(item->Variable, 1);
    }
    return units;
}

Holding CountAcrossParty(std::span<const RuntimeContainerPtr> packs, const RuntimeContainer* shared, int objectId)
{
    // Packs with 0, 4 and 2 units and 3 more in `shared` give 9 units and slot 2. What lies in
    // `shared` alone leaves the slot at 0.
    Holding holding{.Units = CountByKind(shared, objectId), .HolderSlot = packs.empty() ? -1 : 0};
    for (std::size_t i = 0; i < packs.size(); i++) {
        const int units = CountByKind(packs[i].get(), objectId);
        holding.Units += units;
        if (units > 0)
            holding.HolderSlot = static_cast<int>(i);
    }
    return holding;
}

bool AnyHolds(std::span<const RuntimeContainerPtr> packs, int objectId)
{
    return CountAcrossParty(packs, nullptr, objectId).Units > 0;
}

int CountAtConditionAtLeast(std::span<const RuntimeContainerPtr> packs, int objectId, int minCondition)
{
    return CountItems(
        packs, [&](const RuntimeItem& item) { return item.ObjectId == objectId && item.Variable >= minCondition; });
}

bool HoldsAny(const RuntimeContainer& container, ObjectFlags flags, const ObjectInfoSet& objects)
{
    return std::ranges::any_of(container.Items,
                               [&](const RuntimeItemPtr& item) { return objects.KindOf(item->ObjectId).Has(flags); });
}

bool HoldsStoryGoods(const RuntimeContainer& container, const ObjectInfoSet& objects)
{
    return HoldsAny(container, ObjectFlags::Protected | ObjectFlags::CannotBeDiscarded, objects);
}

int CountNeedingRepair(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects)
{
    return CountItems(packs, IsWornOutArmour(objects));
}

int RepairArmour(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects)
{
    return ChangeAll(packs, IsWornOutArmour(objects), ShopRepair::Apply);
}

int BlessEquippedSwords(std::span<const RuntimeContainerPtr> packs, const ObjectInfoSet& objects)
{
    const auto isWornSword = [&](const RuntimeItem& item) {
        return item.Has(ItemFlags::Equipped) && objects.KindOf(item.ObjectId).ObjectType == ObjectType::Sword;
    };
    // Swords in perfect condition are blessed and counted too. Old blessings are cleared first,
    // since the mask also covers the one that is set next.
    return ChangeAll(packs, isWornSword, [](RuntimeItem& item) {
        ShopRepair::Apply(item);
        item.Clear(AnyBlessing);
        item.Set(ItemFlags::Blessed3);
    });
}

} // namespace Quillmere::InventoryQuery
