#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

namespace Quillmere::ShopPurchase {

inline constexpr int DaysRationsObjectId = 134;
inline constexpr int FirstCounterDrinkObjectId = 135;
inline constexpr int LastCounterDrinkObjectId = 137;
inline constexpr int MaxDrunk = 100;
inline constexpr int DrinkRestores = 768; // 256ths of a point of health and stamina
inline constexpr int DrinkRestoreCapPercent = 60;

/// The item that the buyer gets: for a day's food, one ration.
RuntimeItem Delivered(const RuntimeItem& bought);

constexpr bool IsCounterDrink(int objectId)
{
    return objectId >= FirstCounterDrinkObjectId && objectId <= LastCounterDrinkObjectId;
}
/// False, and nothing changes, for a character who can't get any drunker.
bool Drink(const ObjectInfo& drink, ActorConditions& conditions, ActorStat& health, ActorStat& stamina);

} // namespace Quillmere::ShopPurchase
