#include "engine/base/Errors.hpp"
#include "game/rules/trade/ShopPaging.hpp"
#include "game/rules/trade/ShopPricing.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/rules/trade/ShopRepair.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

const ObjectInfo Sword{.Flags = ObjectFlags::Degradable, .Price = 300, .ObjectType = ObjectType::Sword};
const ObjectInfo Picks{.Flags = ObjectFlags::LimitedUses, .MaxCharges = 10};
const ObjectInfo Lute{.Price = 80};

TEST(ShopPricing, GoodsCostMoreThanTheirPrice)
{
    EXPECT_EQ(ShopPricing::ListPrice(99, 10, 100), 108);
    EXPECT_EQ(ShopPricing::ListPrice(100, 0, 600), 600);
    EXPECT_EQ(ShopPricing::ListPrice(-1, 0, 100), -1);
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 2, true, false), 600);
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 2, true, true), 100);
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 1, true, false), 100);
    const std::vector<int> prices(200, 10);
    EXPECT_EQ(ShopPricing::BuildPriceTable(prices, 50, 100), std::vector<int>(138, 15));
}

TEST(ShopPricing, WearAndBlessingsCount)
{
    using enum ItemFlags;
    const struct {
        const char* what;
        RuntimeItem item;
        const ObjectInfo& info;
        int percent;
        int listPrice;
        int value;
    } cases[] = {
        {"worn", {22, 50}, Sword, 50, 300, 150},
        {"worn, but blessed", {22, 50, Blessed1}, Sword, 75, 300, 225},
        {"blessed higher", {22, 90, Blessed2}, Sword, 157, 300, 471},
        {"broken", {22, 90, Broken | Blessed3}, Sword, 0, 300, 1},
        {"nearly worthless", {22, 10}, Sword, 10, 3, 1},
        {"not for sale", {22, 10}, Sword, 10, -1, -1},
        {"a few uses left", {80, 3}, Picks, 100, 50, 15},
        {"a lute is a lute", {81, 0}, Lute, 100, 80, 80},
        {"blessed for nothing", {81, 0, Blessed3}, Lute, 200, 80, 80},
        {"a spell", {133, 5}, Lute, 100, 80, 777},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ShopPricing::ConditionPercent(c.item, c.info), c.percent) << c.what;
        EXPECT_EQ(ShopPricing::ItemValue(c.item, c.info, c.listPrice, 777), c.value) << c.what;
    }
    EXPECT_EQ(ShopPricing::SellPrice(300, 50, ObjectType::Sword), 150);
    EXPECT_EQ(ShopPricing::SellPrice(300, 50, ObjectType::Armor), 75);
    EXPECT_EQ(ShopPricing::SellPrice(3, 50, ObjectType::Armor), 1);
}

TEST(ShopPricing, Haggle)
{
    const struct {
        const char* what;
        std::int64_t price; // 200 before any discount
        int skill, shopkeeper, maxDiscount, refusal;
        std::vector<int> rolls;
        HaggleOutcome outcome;
    } cases[] = {
        {"a small discount", 200, 90, 30, 20, 0, {5, 80, 9, 20, 3, 4, 0, 7, 5}, {true, 186, 7, true, true}},
        {"the limit", 200, 90, 30, 10, 0, {80, 0, 0, 20, 0, 0, 64, 3, 2}, {true, 180, 10, true, true}},
        {"equals", 200, 90, 30, 20, 5, {20, 0, 0, 20, 0, 0, 16, 5}, {false, 200}},
        {"a lesson", 200, 90, 30, 20, 5, {0, 0, 0, 20, 0, 0, 19, 5}, {false, 200, 0, true}},
        {"an insult", 200, 90, 30, 20, 5, {0, 0, 0, 20, 0, 0, 20, 4}, {.Price = 200, .ShopkeeperRefusedToSell = true}},
        {"somebody who can't", 200, 0, 30, 20, 5, {1, 2, 3, 50, 5}, {false, 200}},
        {"a second time", 186, 90, 30, 20, 5, {5}, {false, 186}},
        {"fixed prices", 200, 90, 30, 0, 5, {4}, {.Price = 200, .ShopkeeperRefusedToSell = true}},
    };
    for (const auto& c : cases) {
        std::size_t used = 0;
        const Dice rnd = [&](int) { return c.rolls.at(used++); };
        EXPECT_EQ(ShopPricing::Haggle(c.price, 200, c.skill, c.shopkeeper, c.maxDiscount, c.refusal, rnd), c.outcome)
            << c.what;
        EXPECT_EQ(used, c.rolls.size()) << c.what;
    }
    EXPECT_THROW(ShopPricing::Haggle(200, 200, 1, 1, 0, 0, {}), Errors::ArgumentNull);
}

TEST(ShopPurchase, SomeGoodsAreNotWhatTheyWere)
{
    EXPECT_EQ(ShopPurchase::Delivered({134, 9, ItemFlags::Unknown2}), (RuntimeItem{72, 1}));
    EXPECT_EQ(ShopPurchase::Delivered({22, 9, ItemFlags::Blessed1}), (RuntimeItem{22, 9, ItemFlags::Blessed1}));
    EXPECT_FALSE(ShopPurchase::IsCounterDrink(134));
    EXPECT_TRUE(ShopPurchase::IsCounterDrink(137));
}

TEST(ShopPurchase, ADrinkWarmsUntilItIsTooMuch)
{
    const ObjectInfo ale{.EffectArgB = 60};
    ActorConditions conditions({.Starving = 30});
    ActorStat health{.Base = 50, .Max = 60};
    ActorStat stamina{.Max = 40};
    EXPECT_TRUE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(health.Base, 53);
    EXPECT_TRUE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(conditions.ToSaveData(), (SaveGameActorStatusEffectsData{.Drunk = 100}));
    EXPECT_FALSE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(health.Base, 56);

    health.Base = 59;
    ActorConditions sober;
    ShopPurchase::Drink(ale, sober, health, stamina);
    EXPECT_EQ(health.Base + stamina.Base, 60);
}

TEST(ShopRepair, MendsWhatItKnows)
{
    using enum ShopRepair::Outcome;
    constexpr int swords = 1;
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 50}, Sword, swords), Quote);
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 100}, Sword, swords), NeedsNoRepair);
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 50}, Sword, 2 | 4), CannotMend);
    EXPECT_FALSE(ShopRepair::Mends(7, ObjectType::Staff));

    RuntimeItem broken{22, 0, ItemFlags::Broken | ItemFlags::Repairable | ItemFlags::Blessed1};
    ShopRepair::Apply(broken);
    EXPECT_EQ(broken, (RuntimeItem{22, 100, ItemFlags::Blessed1}));
}

TEST(ShopRepair, CostsAsMuchAsIsMissing)
{
    const ObjectInfo crossbow{.ObjectType = ObjectType::Crossbow};
    ObjectInfoSet objects;
    objects.Items = {{.Price = 30, .Number = 76}, {.Price = 12, .Number = 77}};
    EXPECT_EQ(ShopRepair::PriceFor({22, 75}, Sword, 50, {}), 37);
    EXPECT_EQ(ShopRepair::PriceFor({32, 75}, crossbow, 50, objects), 60);
    EXPECT_EQ(ShopRepair::PriceFor({33, 100}, crossbow, 50, objects), 24);
    EXPECT_EQ(ShopRepair::PriceFor({33, 100}, crossbow, 50, {}), 0);

    using enum ObjectType;
    EXPECT_EQ(ShopRepair::HoursFor(ShopRepair::TimeBitFor(ObjectType::Sword) | ShopRepair::TimeBitFor(Armor)), 12);
}

TEST(ShopPaging, EndsWhereItBegan)
{
    using enum ShopPaging::Turn;
    EXPECT_FALSE(ShopPaging::Pages(6));
    EXPECT_TRUE(ShopPaging::Pages(7));
    EXPECT_EQ(ShopPaging::Turned(0, 13, Next), 1);
    EXPECT_EQ(ShopPaging::Turned(2, 13, Next), 0);
    EXPECT_EQ(ShopPaging::Turned(1, 12, Next), 0);
    EXPECT_EQ(ShopPaging::Turned(0, 13, Previous), 0);
    EXPECT_EQ(ShopPaging::Turned(2, 13, Previous), 1);
    EXPECT_EQ(ShopPaging::Turned(2, 13, First), 0);
}

} // namespace
