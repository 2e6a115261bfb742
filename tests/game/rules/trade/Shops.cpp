/*
 * Checks the rules of a shop one by one, on small objects and containers built by hand. Prices
 * start from a list price, which is then lowered by wear, raised by blessings or cut by haggling.
 * ShopStock moves the goods, and the flag SoldByParty decides what may be pushed off a full shelf
 * and what runs out when it is bought. Dice are passed in as functions, so a test chooses each
 * roll. The last tests cover repairs and the labels and pages of the shop's screen.
 */
#include "engine/base/Errors.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopPricing.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "game/rules/trade/ShopStock.hpp"
#include "game/ui/inventory/look/ShopCellLabel.hpp"
#include "game/ui/inventory/look/ShopPaging.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

const ObjectInfo Sword{.Flags = ObjectFlags::Degradable, .Price = 300, .ObjectType = ObjectType::Sword};
const ObjectInfo Picks{.Flags = ObjectFlags::LimitedUses, .MaxCharges = 10};
const ObjectInfo Lute{.Price = 80};

TEST(ShopPricing, GoodsCostMoreThanTheirPrice)
{
    // The markup of 10 percent makes 108.9 of 99, and the fraction is dropped. A price of -1 means
    // not for sale and must pass through unchanged, without markup or rate.
    EXPECT_EQ(ShopPricing::ListPrice(99, 10, 100), 108);
    EXPECT_EQ(ShopPricing::ListPrice(100, 0, 600), 600);
    EXPECT_EQ(ShopPricing::ListPrice(-1, 0, 100), -1);
    // The 200 prices go in, but the table has 138 entries. Each is 10 plus half of it, 15.
    EXPECT_EQ(ShopPricing::BuildPriceTable(std::vector(200, 10), 50, 100), std::vector(138, 15));
    // The rate of 600 needs the right pair of numbers and the last flag unset. Changing the 2 to
    // 1, or setting that flag, brings back 100.
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 2, true, false), 600);
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 2, true, true), 100);
    EXPECT_EQ(ShopPricing::ExchangeRate(3, 1, true, false), 100);
}

TEST(ShopPricing, WearAndBlessingsCount)
{
    using enum ItemFlags;
    // Blessings raise the condition by a half, three quarters or the whole of it: 50 becomes 75,
    // and 90 becomes 157 with the fraction dropped. Broken wins over a blessing and gives 0, but
    // anything that is for sale is worth at least 1. Picks go by the uses left, 50 * 3 / 10 = 15.
    // The lute isn't degradable, so its 200 percent leaves the price at 80. The spell takes the
    // 777 that is handed in.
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
    // Armor brings half of what a sword does. From a price of 3 that would be less than 1, so the
    // lowest offer of 1 applies.
    EXPECT_EQ(ShopPricing::SellPrice(300, 50, ObjectType::Armor), 75);
    EXPECT_EQ(ShopPricing::SellPrice(3, 50, ObjectType::Armor), 1);
}

TEST(ShopPricing, Haggle)
{
    // A discount of 7 percent makes 186 of 200, and one of 10 makes 180, where the maximum stops
    // it. When haggling fails, the last roll is held against the refusal: with 5, a roll of 5 is
    // let pass and a 4 ends the trade. A price already below 200 or a maximum of 0 leaves that
    // roll as the only one.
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
        // The number of rolls is part of the rule. One left over would mean that a step was
        // skipped, even if the outcome is right.
        EXPECT_EQ(used, c.rolls.size()) << c.what;
    }
    EXPECT_THROW(ShopPricing::Haggle(200, 200, 1, 1, 0, 0, {}), Errors::ArgumentNull);
}

TEST(ShopPurchase, SomeGoodsAreNotWhatTheyWere)
{
    // Item 134 is handed over as a new 72 with a count of 1, and the flags of the old one are not
    // carried over. Other goods keep their number, condition and flags.
    EXPECT_EQ(ShopPurchase::Delivered({134, 9, ItemFlags::SoldByParty}), (RuntimeItem{72, 1}));
    EXPECT_EQ(ShopPurchase::Delivered({22, 9, ItemFlags::Blessed1}), (RuntimeItem{22, 9, ItemFlags::Blessed1}));
    EXPECT_FALSE(ShopPurchase::IsCounterDrink(134));
    EXPECT_TRUE(ShopPurchase::IsCounterDrink(137));
}

TEST(ShopPurchase, ADrinkWarmsUntilItIsTooMuch)
{
    const ObjectInfo ale{.EffectArgB = 60};
    // Two drinks add 60 each, which stops at 100 instead of 120, and the starving is gone by then.
    // Each gives 3 health. At 100 the next drink is refused and changes nothing, so health stays
    // at 56.
    ActorConditions conditions({.Starving = 30});
    ActorStat health{.Base = 50, .Max = 60};
    ActorStat stamina{.Max = 40};
    EXPECT_TRUE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(health.Base, 53);
    EXPECT_TRUE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(conditions.ToSaveData(), (SaveGameActorStatusEffectsData{.Drunk = 100}));
    EXPECT_FALSE(ShopPurchase::Drink(ale, conditions, health, stamina));
    EXPECT_EQ(health.Base, 56);

    // Health is 1 short of its maximum. The sum rises from 59 to 60, so what doesn't fit into
    // health isn't passed on to stamina.
    health.Base = 59;
    ActorConditions sober;
    ShopPurchase::Drink(ale, sober, health, stamina);
    EXPECT_EQ(health.Base + stamina.Base, 60);
}

RuntimeContainer With(std::vector<RuntimeItem> items, int capacity)
{
    RuntimeContainer container;
    container.Capacity = capacity;
    // HasChanged asks this listener later whether a rule has reported a change. The items are put
    // straight into the list, which doesn't count as one.
    container.ContentChanged = ChangeListener();
    for (const RuntimeItem& item : items)
        container.Items.push_back(std::make_shared<RuntimeItem>(item));
    return container;
}

// Copies the items themselves, so that two shelves are compared by what is on them and not by
// their pointers.
std::vector<RuntimeItem> Goods(const RuntimeContainer& container)
{
    std::vector<RuntimeItem> goods;
    for (const RuntimeItemPtr& item : container.Items)
        goods.push_back(*item);
    return goods;
}

class Counter : public testing::Test {
protected:
    enum : std::uint8_t { Cleaver = 20, Saber = 21, Ring = 30, Junk = 40 };
    static constexpr int Swords = 128, Jewelry = 4;
    static constexpr ItemFlags Resold = ItemFlags::SoldByParty;

    Counter()
    {
        // The shop types are bits. A shop that deals in Swords takes the first two, the ring has
        // another bit, and the junk has the right one but a price of 0.
        objects.Items = {{.Price = 100, .ShopType = Swords, .Number = Cleaver},
                         {.Price = 300, .ShopType = Swords, .Number = Saber},
                         {.Price = 500, .ShopType = Jewelry, .Number = Ring},
                         {.Price = 0, .ShopType = Swords, .Number = Junk}};
    }

    ObjectInfoSet objects;
    int gold = 1000;
};

TEST_F(Counter, AFullShelfGivesUpTheDearestThingThatThePartySold)
{
    // With four places taken, the first of the dearest resold items goes, here the saber with 1,
    // and the cleaver gets its place in the list. The saber without the mark costs as much but is
    // never given up. New stock is marked as resold and is no longer equipped. Junk is turned down
    // for its price unless the shelf has some of its kind.
    const struct {
        const char* what;
        std::vector<RuntimeItem> shelf;
        RuntimeItem offered;
        ShopStock::SellResult result;
        std::vector<RuntimeItem> after;
    } cases[] = {
        {"there is room",
         {{Cleaver}},
         {Saber, 50, ItemFlags::Equipped},
         ShopStock::SellResult::Sold,
         {{Cleaver}, {Saber, 50, Resold}}},
        {"the dearest goes",
         {{Saber}, {Cleaver, 1, Resold}, {Saber, 1, Resold}, {Saber, 2, Resold}},
         {Cleaver, 9},
         ShopStock::SellResult::Sold,
         {{Saber}, {Cleaver, 1, Resold}, {Cleaver, 9, Resold}, {Saber, 2, Resold}}},
        {"its own goods stay",
         {{Saber}, {Saber}, {Saber}, {Saber}},
         {Cleaver},
         ShopStock::SellResult::NoRoom,
         {{Saber}, {Saber}, {Saber}, {Saber}}},
        {"no jeweller", {{Cleaver}}, {Ring}, ShopStock::SellResult::NotInterested, {{Cleaver}}},
        {"worthless", {{Cleaver}}, {Junk}, ShopStock::SellResult::NotInterested, {{Cleaver}}},
        {"but it has some already", {{Junk}}, {Junk, 5}, ShopStock::SellResult::Sold, {{Junk}, {Junk, 5, Resold}}},
    };
    for (const auto& c : cases) {
        RuntimeContainer shop = With(c.shelf, 4);
        // The cleaver in front makes sure that the offered item is taken by what it is, not by
        // being first in the pack.
        RuntimeContainer pack = With({{Cleaver, 33}, c.offered}, 20);
        const bool sold = c.result == ShopStock::SellResult::Sold;
        gold = 1000;
        EXPECT_EQ(ShopStock::Sell(shop, pack, pack.Items[1], objects, Swords, 70, gold), c.result) << c.what;
        EXPECT_EQ(Goods(shop), c.after) << c.what;
        EXPECT_EQ(pack.Items.size(), sold ? 1u : 2u) << c.what;
        EXPECT_EQ(gold, sold ? 1070 : 1000) << c.what;
        // A refused sale must not report a change on both sides, and a sale that went through must
        // do so for shop and pack.
        EXPECT_EQ(HasChanged(shop) && HasChanged(pack), sold) << c.what;
    }
}

TEST_F(Counter, OnlyWhatThePartySoldRunsOut)
{
    const std::vector<RuntimeItem> twoSabers{{Cleaver, 5}, {Saber, 50, Resold}, {Saber, 50, Resold}};
    // An item of the shop's own stays after the sale, a resold one goes. With oldFault the saber
    // that was bought stays and just loses its mark, while another one equal to it leaves. A saber
    // with 49 isn't equal to one with 50, so then nothing leaves the shelf.
    const struct {
        const char* what;
        std::vector<RuntimeItem> shelf;
        bool oldFault;
        std::vector<RuntimeItem> after;
    } cases[] = {
        {"its own", {{Cleaver, 5}, {Saber, 50}}, false, {{Cleaver, 5}, {Saber, 50}}},
        {"resold", twoSabers, false, {{Cleaver, 5}, {Saber, 50, Resold}}},
        {"the old fault takes another one", twoSabers, true, {{Cleaver, 5}, {Saber, 50}}},
        {"or none",
         {{Cleaver, 5}, {Saber, 50, Resold}, {Saber, 49, Resold}},
         true,
         {{Cleaver, 5}, {Saber, 50}, {Saber, 49, Resold}}},
    };
    for (const auto& c : cases) {
        RuntimeContainer shop = With(c.shelf, 4);
        RuntimeContainer pack = With({}, 20);
        // Copied before the purchase, since the item at this place may be gone or have lost its
        // mark afterwards.
        const RuntimeItem saber = *shop.Items[1];
        gold = 1000;
        EXPECT_TRUE(ShopStock::Buy(shop, pack, shop.Items[1], objects, 300, gold, saber, c.oldFault)) << c.what;
        EXPECT_EQ(Goods(shop), c.after) << c.what;
        EXPECT_EQ(Goods(pack), std::vector{saber}) << c.what;
        EXPECT_EQ(gold, 700) << c.what;
    }
}

TEST_F(Counter, NothingChangesHandsTwice)
{
    RuntimeContainer shop = With({}, 4);
    RuntimeContainer pack = With({{Saber, 50, ItemFlags::Lit}}, 20);
    // Keeps hold of the item itself, so that the second sale offers one that is no longer in the
    // pack. It must be turned down, or the party would be paid twice.
    const RuntimeItemPtr saber = pack.Items[0];
    const auto sell = [&] { return ShopStock::Sell(shop, pack, saber, objects, Swords, 70, gold); };
    EXPECT_EQ(sell(), ShopStock::SellResult::Sold);
    EXPECT_EQ(sell(), ShopStock::SellResult::NotInterested) << "two questions, two answers";
    EXPECT_EQ(Goods(shop), (std::vector<RuntimeItem>{{Saber, 50, Resold}}));

    const RuntimeItemPtr shown = shop.Items[0];
    const auto buy = [&] { return ShopStock::Buy(shop, pack, shown, objects, 70, gold, *shown, false); };
    EXPECT_TRUE(buy());
    EXPECT_FALSE(buy());
    EXPECT_EQ(pack.Items.size(), 1u);
    // 70 came in once and went out once, so the second try on either side cost nothing.
    EXPECT_EQ(gold, 1000);
}

/// Shelves of older saves have such things.
TEST_F(Counter, WhatTheSellerWoreIsntWornByTheBuyer)
{
    RuntimeContainer shop = With({{Saber, 50, Resold | ItemFlags::Equipped | ItemFlags::Lit}}, 4);
    RuntimeContainer pack = With({}, 20);
    EXPECT_TRUE(ShopStock::Buy(shop, pack, shop.Items[0], objects, 70, gold, *shop.Items[0], false));
    // Equipped and Lit are taken off on the way into the pack. The mark of a resold item stays on.
    EXPECT_EQ(Goods(pack), (std::vector<RuntimeItem>{{Saber, 50, Resold}}));
}

TEST_F(Counter, NobodyBuysWithoutMoneyOrRoom)
{
    RuntimeContainer shop = With({{Saber, 50, Resold}}, 4);
    RuntimeContainer full = With({{Cleaver}}, 1);
    RuntimeContainer pack = With({}, 20);
    const auto buy = [&](RuntimeContainer& buyer, int price) {
        return ShopStock::Buy(shop, buyer, shop.Items[0], objects, price, gold, *shop.Items[0], false);
    };
    // The pack with one place is full, 1001 is one more than the purse holds, and -1 means not for
    // sale. All three tries use the same shelf, so a failed one has to leave it as it was.
    EXPECT_FALSE(buy(full, 10));
    EXPECT_FALSE(buy(pack, 1001));
    EXPECT_FALSE(buy(pack, -1));
    EXPECT_FALSE(HasChanged(shop));
    EXPECT_EQ(gold, 1000);
}

TEST(ShopRepair, MendsWhatItKnows)
{
    using enum ShopRepair::Outcome;
    constexpr int swords = 1;
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 50}, Sword, swords), Quote);
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 100}, Sword, swords), NeedsNoRepair);
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 120}, Sword, swords), NeedsNoRepair) << "mending would make it worse";
    // The categories are bits, and 2 | 4 lacks the one for swords. A staff isn't mended even with
    // all three bits set.
    EXPECT_EQ(ShopRepair::OutcomeFor({22, 50}, Sword, 2 | 4), CannotMend);
    EXPECT_FALSE(ShopRepair::Mends(7, ObjectType::Staff));

    RuntimeItem broken{22, 0, ItemFlags::Broken | ItemFlags::Repairable | ItemFlags::Blessed1};
    ShopRepair::Apply(broken);
    // Mending sets the condition to 100 and takes off Broken and Repairable together, but the
    // blessing stays.
    EXPECT_EQ(broken, (RuntimeItem{22, 100, ItemFlags::Blessed1}));
}

TEST(ShopRepair, CostsAsMuchAsIsMissing)
{
    const ObjectInfo crossbow{.ObjectType = ObjectType::Crossbow};
    ObjectInfoSet objects;
    objects.Items = {{.Price = 30, .Number = 76}, {.Price = 12, .Number = 77}};
    // A quarter is missing: 300 * 25 / 100 = 75, and 50 percent of that is 37 with the half
    // dropped.
    EXPECT_EQ(ShopRepair::PriceFor({22, 75}, Sword, 50, {}), 37);
    // A crossbow is charged twice the price of another object, 2 * 30 for number 76 and 2 * 12 for
    // 77, even at a condition of 100. If the table has no such object, the price is 0.
    EXPECT_EQ(ShopRepair::PriceFor({32, 75}, crossbow, 50, objects), 60);
    EXPECT_EQ(ShopRepair::PriceFor({33, 100}, crossbow, 50, objects), 24);
    EXPECT_EQ(ShopRepair::PriceFor({33, 100}, crossbow, 50, {}), 0);

    using enum ObjectType;
    EXPECT_EQ(ShopRepair::HoursFor(ShopRepair::TimeBitFor(ObjectType::Sword) | ShopRepair::TimeBitFor(Armor)), 12);
}

TEST(ShopCellLabel, TellsNumbersAndConditions)
{
    using Lines = std::vector<std::string>;
    const auto linesFor = [](const char* name, ObjectFlags flags) {
        // WordWrap is the place of the space in "short sword", so that name is split there. The
        // other names have no space at 5 and stay on one line.
        return ShopCellLabel::LinesFor({.Name = name, .Flags = flags, .WordWrap = 5}, {1, 80});
    };
    EXPECT_EQ(linesFor("short sword", ObjectFlags::Degradable), (Lines{"short", "sword (80%)"}));
    EXPECT_EQ(linesFor("quarrels", ObjectFlags::B8000), Lines{"quarrels (80)"});
    // Limited uses come before wear, so the number is a count and gets no percent sign.
    EXPECT_EQ(linesFor("picks", ObjectFlags::LimitedUses | ObjectFlags::Degradable), Lines{"picks (80)"});
    EXPECT_EQ(linesFor("lute", {}), Lines{"lute"});
}

TEST(ShopPaging, EndsWhereItBegan)
{
    using enum ShopPaging::Turn;
    EXPECT_FALSE(ShopPaging::Pages(6));
    EXPECT_TRUE(ShopPaging::Pages(7));
    // A page holds 6 items, so 13 need the pages 0 to 2 and 12 just 0 and 1. Next goes from the
    // last page to the first, but Previous stops at 0.
    EXPECT_EQ(ShopPaging::Turned(0, 13, Next), 1);
    EXPECT_EQ(ShopPaging::Turned(2, 13, Next), 0);
    EXPECT_EQ(ShopPaging::Turned(1, 12, Next), 0);
    EXPECT_EQ(ShopPaging::Turned(0, 13, Previous), 0);
    EXPECT_EQ(ShopPaging::Turned(2, 13, Previous), 1);
    EXPECT_EQ(ShopPaging::Turned(2, 13, First), 0);
}

} // namespace
