#pragma once

#include "engine/base/Random.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// What goods cost, what shops pay for them, and how people haggle. In groats; -1 is not for sale.
namespace Quillmere {

struct HaggleOutcome {
    bool Succeeded = false;
    std::int64_t Price = 0; // the price from now on
    int DiscountPercent = 0;
    bool PartyHagglingXp = false;
    bool HagglerHagglingXp = false;
    bool ShopkeeperRefusedToSell = false;

    bool operator==(const HaggleOutcome&) const = default;
};
BOOST_DESCRIBE_STRUCT(HaggleOutcome, (),
                      (Succeeded, Price, DiscountPercent, PartyHagglingXp, HagglerHagglingXp, ShopkeeperRefusedToSell))

namespace ShopPricing {

inline constexpr int MagicalScrollObjectId = 133;
inline constexpr int NormalExchangeRate = 100;
inline constexpr int InflatedExchangeRate = 600;
// Flags of the story: inflation has begun, and is over
inline constexpr int InflationFlag = 56361;
inline constexpr int InflationEndedFlag = 56362;

std::int64_t ListPrice(int basePrice, int markupPercent, int exchangeRatePercent);
std::vector<int> BuildPriceTable(std::span<const int> basePrices, int markupPercent, int exchangeRatePercent); // unused
/// The rate in percent.
int ExchangeRate(int zoneId, int shopType, bool inflationFlagSet, bool inflationEndedFlagSet);

/// What an item is worth after wear and blessings, in percent of a new one.
int ConditionPercent(const RuntimeItem& item, const ObjectInfo& info);
/// The value of an item in a shop. For a scroll it is the price of its spell.
std::int64_t ItemValue(const RuntimeItem& item, const ObjectInfo& info, std::int64_t listPrice, int spellPrice);
/// What a shop pays for an item.
std::int64_t SellPrice(std::int64_t itemValue, int markDownPercent, ObjectType objectType);
bool WillBuy(int basePrice, int itemCategories, int shopCategories, bool alreadyInStock);

/// The largest of three rolls from 0 to `modulus` - 1. Returns 0 without a roll when `modulus` is 0.
int MaxOfThreeRolls(int modulus, const Dice& rnd);
/// One attempt to get goods cheaper. It fails when their price has been haggled down before.
HaggleOutcome Haggle(std::int64_t currentPrice, std::int64_t unhaggledPrice, int haggleSkill, int shopkeeperSkill,
                     int maxDiscountPercent, int refuseChancePercent, const Dice& rnd);

} // namespace ShopPricing

} // namespace Quillmere
