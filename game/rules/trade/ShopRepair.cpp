/*
 * Decides whether a shop can mend an item, and gives the price, the hours and the sound of the
 * work. CategoryOf ties these together: it maps the item's type to a bit of the shop's repair
 * mask, and a type without a bit can't be mended anywhere. Apply makes the repair itself and
 * checks nothing, so OutcomeFor has to be asked first.
 */
#include "game/rules/trade/ShopRepair.hpp"

namespace Quillmere::ShopRepair {

Categories CategoryOf(ObjectType objectType)
{
    switch (objectType) {
    case ObjectType::Sword:
        return Categories::Swords;
    case ObjectType::Crossbow:
        return Categories::Crossbows;
    case ObjectType::Armor:
        return Categories::Armour;
    default:
        return Categories::None;
    }
}

bool Mends(int repairCategories, ObjectType objectType)
{
    return (repairCategories & static_cast<int>(CategoryOf(objectType))) != 0;
}

Outcome OutcomeFor(const RuntimeItem& item, const ObjectInfo& record, int repairCategories)
{
    // Asked before the condition, so a shop turns away a foreign kind of item even if it is
    // undamaged.
    if (!Mends(repairCategories, record.ObjectType))
        return Outcome::CannotMend;
    return item.Variable < 100 ? Outcome::Quote : Outcome::NeedsNoRepair;
}

std::int64_t PriceFor(const RuntimeItem& item, const ObjectInfo& record, int repairCostMarkup,
                      const ObjectInfoSet& objects)
{
    if (record.ObjectType == ObjectType::Crossbow) {
        const ObjectInfo* bowstring =
            objects.GetById(item.ObjectId == MollyThumperId ? HeavyBowstringId : LightBowstringId);
        // If the string has no record, the repair costs nothing.
        return bowstring ? std::int64_t{2} * bowstring->Price : 0;
    }
    // Divides by 10000 because markup and wear are both percentages: a price of 500, a markup of
    // 40 and a condition of 70 give 500 * 40 * 30 / 10000 = 60.
    return std::int64_t{record.Price} * repairCostMarkup * (100 - item.Variable) / 10000;
}

int TimeBitFor(ObjectType objectType)
{
    // Each kind has a bit of its own, so a sword and a suit of armour together make 4 | 8 = 12
    // hours.
    switch (CategoryOf(objectType)) {
    case Categories::Swords:
        return 4;
    case Categories::Crossbows:
        return 2;
    case Categories::Armour:
        return 8;
    default:
        return 0;
    }
}

void Apply(RuntimeItem& item)
{
    item.Variable = 100;
    // The flags have to go too, since ConditionPercent gives 0 for a broken item whatever its
    // condition.
    item.Clear(ItemFlags::Repairable | ItemFlags::Broken);
}

Sound SoundFor(ObjectType objectType)
{
    switch (CategoryOf(objectType)) {
    case Categories::Swords:
        return {18, 2};
    case Categories::Crossbows:
        return {22, 0};
    case Categories::Armour:
        return {20, 1};
    default:
        return {};
    }
}

} // namespace Quillmere::ShopRepair
