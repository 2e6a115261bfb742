/*
 * Works out prices in whole numbers, where each division drops the fraction. A base price becomes
 * a list price, then the value of one particular item, and from that what the shop pays for it.
 * Haggling starts from a current price and returns a new one with what else came of the attempt;
 * the caller has to store it. Nothing is kept here between calls.
 */
#include "game/rules/trade/ShopPricing.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere::ShopPricing {

namespace {

bool IsPricedByCharges(const ObjectInfo& info)
{
    // The test for at least one charge also keeps ItemValue from dividing by 0.
    return info.Has(ObjectFlags::LimitedUses | ObjectFlags::B8000) && info.MaxCharges >= 1;
}

HaggleOutcome Won(std::int64_t price, int discountPercent)
{
    return {.Succeeded = true,
            .Price = price,
            .DiscountPercent = discountPercent,
            .PartyHagglingXp = true,
            .HagglerHagglingXp = true};
}

/// Without a roll of the party nobody learns from the attempt.
HaggleOutcome Failed(std::int64_t price, std::optional<int> partyRoll, int refuseChancePercent, const Dice& rnd)
{
    // The better the party rolled, the less it learns: a roll of 40 gives a chance of (100 - 40) /
    // 5 = 12 percent. Without a party roll these dice aren't thrown at all.
    const bool teaches = partyRoll && rnd(100) < (100 - *partyRoll) / 5;
    const bool refuses = rnd(100) < refuseChancePercent;
    return {.Price = price, .PartyHagglingXp = teaches, .ShopkeeperRefusedToSell = refuses};
}

} // namespace

std::int64_t ListPrice(int basePrice, int markupPercent, int exchangeRatePercent)
{
    // The order of the two divisions counts: a base of 55 with a markup of 25 gives 68, and 408 at
    // a rate of 600. A single division at the end would give 412.
    const std::int64_t markedUp = (std::int64_t{markupPercent} + 100) * basePrice / 100;
    return markedUp * exchangeRatePercent / 100;
}

std::vector<int> BuildPriceTable(std::span<const int> basePrices, int markupPercent, int exchangeRatePercent)
{
    constexpr std::size_t most = 138;
    std::vector<int> prices;
    // Base prices after the first 138 are left out, so the table can be shorter than its input.
    for (const int basePrice : basePrices.first(std::min(basePrices.size(), most)))
        prices.push_back(Wrap<int>(ListPrice(basePrice, markupPercent, exchangeRatePercent)));
    return prices;
}

int ExchangeRate(int zoneId, int shopType, bool inflationFlagSet, bool inflationEndedFlagSet)
{
    const bool isInflated = zoneId == 3 && shopType == 2 && inflationFlagSet && !inflationEndedFlagSet;
    return isInflated ? InflatedExchangeRate : NormalExchangeRate;
}

int ConditionPercent(const RuntimeItem& item, const ObjectInfo& info)
{
    if (item.Has(ItemFlags::Broken))
        return 0;
    int percent = info.Has(ObjectFlags::Degradable) ? item.Variable : 100;
    // Blessings build on each other, each step rounded down, and can lift the result above 100: a
    // condition of 75 with Blessed1 gives 112.
    if (item.Has(ItemFlags::Blessed1))
        percent = percent * 3 / 2;
    if (item.Has(ItemFlags::Blessed2))
        percent = percent * 7 / 4;
    if (item.Has(ItemFlags::Blessed3))
        percent *= 2;
    return percent;
}

std::int64_t ItemValue(const RuntimeItem& item, const ObjectInfo& info, std::int64_t listPrice, int spellPrice)
{
    if (item.ObjectId == MagicalScrollObjectId)
        return spellPrice;
    // Keeps the mark for goods not for sale, which the minimum of 1 below would turn into a price.
    if (listPrice < 0)
        return listPrice;
    std::int64_t value = listPrice;
    // Wear goes before charges: a degradable item is never priced by its charges. Even a broken
    // one is still worth 1 in the end.
    if (info.Has(ObjectFlags::Degradable))
        value = value * ConditionPercent(item, info) / 100;
    else if (IsPricedByCharges(info))
        value = value * item.Variable / info.MaxCharges;
    return std::max<std::int64_t>(value, 1);
}

std::int64_t SellPrice(std::int64_t itemValue, int markDownPercent, ObjectType objectType)
{
    // Armour brings half: at a value of 300 and 50 percent, a shop pays 150, but 75 for armour.
    const std::int64_t price = itemValue * markDownPercent / (objectType == ObjectType::Armor ? 200 : 100);
    return std::max<std::int64_t>(price, 1);
}

bool WillBuy(int basePrice, int itemCategories, int shopCategories, bool alreadyInStock)
{
    // A kind that is already on the shelf is bought even if its base price is 0 or its category is
    // wrong.
    return alreadyInStock || (basePrice != 0 && (itemCategories & shopCategories) != 0);
}

int MaxOfThreeRolls(int modulus, const Dice& rnd)
{
    if (!rnd)
        throw Errors::ArgumentNull("rnd");
    int best = 0;
    for (int i = 0; i < 3 && modulus != 0; i++)
        best = std::max(best, rnd(modulus));
    return best;
}

HaggleOutcome Haggle(std::int64_t currentPrice, std::int64_t unhaggledPrice, int haggleSkill, int shopkeeperSkill,
                     int maxDiscountPercent, int refuseChancePercent, const Dice& rnd)
{
    if (!rnd)
        throw Errors::ArgumentNull("rnd");
    // No contest takes place here, but the shopkeeper may still refuse to sell.
    if (currentPrice != unhaggledPrice || maxDiscountPercent == 0)
        return Failed(currentPrice, {}, refuseChancePercent, rnd);

    const int partyRoll = MaxOfThreeRolls(haggleSkill, rnd);
    const int shopkeeperRoll = MaxOfThreeRolls(shopkeeperSkill, rnd);
    // A tie goes to the shopkeeper.
    if (partyRoll <= shopkeeperRoll)
        return Failed(currentPrice, partyRoll, refuseChancePercent, rnd);

    // With rolls of 40 against 25 and a limit of 20, the dice run from 0 to 40 + 10 - 25 - 1 = 24,
    // and a best of 23 is cut to 20. The discount can also be 0; the price then stays the same,
    // and a later attempt is still open.
    const int luck = MaxOfThreeRolls(partyRoll + maxDiscountPercent / 2 - shopkeeperRoll, rnd);
    const int discount = std::min(luck, maxDiscountPercent);
    return Won(std::max<std::int64_t>(currentPrice - currentPrice * discount / 100, 1), discount);
}

} // namespace Quillmere::ShopPricing
