/*
 * Handles what is special about food and drink bought in a shop: a day's food is swapped for a
 * ration, and a drink works on the buyer at once.
 */
#include "game/rules/trade/ShopPurchase.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/party/UpkeepEngine.hpp"

namespace Quillmere::ShopPurchase {

RuntimeItem Delivered(const RuntimeItem& bought)
{
    return bought.ObjectId == DaysRationsObjectId ? RuntimeItem{ItemIds::Rations, 1} : bought;
}

bool Drink(const ObjectInfo& drink, ActorConditions& conditions, ActorStat& health, ActorStat& stamina)
{
    using enum ActorCondition;
    // Must come before the changes below, so that a refused drink leaves the character as he was.
    if (conditions[Drunk] >= MaxDrunk)
        return false;
    ConditionEngine::Apply(conditions, Drunk, drink.EffectArgB, &health, &stamina);
    ConditionEngine::Apply(conditions, Starving, -100, &health, &stamina);
    // Restores up to 768 / 256 = 3 points. NearDeath is read after both conditions above have been
    // applied.
    StatEngine::ModifyHealthPool(health, stamina, DrinkRestores, DrinkRestoreCapPercent, conditions[NearDeath]);
    return true;
}

} // namespace Quillmere::ShopPurchase
