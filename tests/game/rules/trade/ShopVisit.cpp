#include "game/core/session/GameSession.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/rules/trade/ShopPricing.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "game/rules/trade/ShopStock.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

enum : std::uint8_t { ShortSword = 18, PaddedCoat = 45 };

/// Tansy goes shopping in Fennel Cross, and writes down what she spends.
class ShopVisit : public testing::Test {
protected:
    ShopVisit()
    {
        BeginSampleGame(session);
        shop = session.Containers.GetRuntimeContainerAt(15, 2, 4);
        forge = session.Containers.GetRuntimeContainerAt(15, 2, 6);
        pack = session.Containers.GetActorInventory(0);
    }

    const ObjectInfoSet& Objects() { return *session.Containers.ObjectInfo(); }
    const ObjectInfo& KindOf(const RuntimeItem& item) { return *Objects().GetById(item.ObjectId); }

    static RuntimeItemPtr Find(const RuntimeContainer& container, int objectId)
    {
        return *std::ranges::find(container.Items, objectId, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    }

    int ListPrice(const RuntimeItem& item)
    {
        const auto haggled = haggledPrices.find(item.ObjectId);
        return haggled != haggledPrices.end()
                   ? haggled->second
                   : ShopPricing::ListPrice(KindOf(item).Price, shop->Shop->MarkupPercentage, 100);
    }
    std::int64_t PriceOf(const RuntimeItem& item)
    {
        return ShopPricing::ItemValue(item, KindOf(item), ListPrice(item), 0);
    }

    void Haggle(int objectId, std::vector<int> rolls)
    {
        const RuntimeItem& item = *Find(*shop, objectId);
        std::size_t used = 0;
        const auto outcome =
            ShopPricing::Haggle(ListPrice(item), ShopPricing::ListPrice(KindOf(item).Price, 20, 100),
                                session.Party.EffectiveStat(0, ActorAttribute::Haggling), shop->Shop->ShopkeeperSkill,
                                shop->Shop->MaxHagglingDiscount, 0, [&](int) { return rolls.at(used++); });
        haggledPrices[objectId] = static_cast<int>(outcome.Price);
        Note(outcome.Succeeded ? "haggled for" : "no discount for", item);
    }
    void Buy(const RuntimeItemPtr& item)
    {
        const RuntimeItem delivered = ShopPurchase::Delivered(*item);
        const bool bought =
            ShopStock::Buy(*shop, *pack, item, Objects(), PriceOf(*item), session.State.PartyGold, delivered, false);
        Note(bought ? "bought" : "could not buy", delivered);
    }
    void Sell(int objectId)
    {
        const RuntimeItemPtr item = Find(*pack, objectId);
        const std::int64_t price =
            ShopPricing::SellPrice(PriceOf(*item), shop->Shop->MarkDownPercentage, KindOf(*item).ObjectType);
        ShopStock::Sell(*shop, *pack, item, Objects(), shop->Shop->ShopCategories, price, session.State.PartyGold);
        Note("sold", *item);
    }
    void Mend(int objectId)
    {
        RuntimeItem& item = *Find(*pack, objectId);
        const auto& mender = *forge->Shop;
        EXPECT_EQ(ShopRepair::OutcomeFor(item, KindOf(item), mender.RepairCategories), ShopRepair::Outcome::Quote);
        session.State.PartyGold -= ShopRepair::PriceFor(item, KindOf(item), mender.RepairCostMarkup, Objects());
        ShopRepair::Apply(item);
        Note("mended", item);
    }
    void Note(const char* what, const RuntimeItem& item)
    {
        const std::string purse = MoneyFormatter::Format(session.State.PartyGold, CurrencyStyle::GoldAndSilver);
        notes += fmt::format("{} {} {}, {} left\n", what, KindOf(item).Name, item.Variable, purse);
    }

    GameSession session;
    RuntimeContainerPtr shop, forge, pack;
    std::map<int, int> haggledPrices;
    std::string notes;
};

} // namespace

TEST_F(ShopVisit, BuysHagglesSellsAndMends)
{
    const std::size_t shelf = shop->Items.size();
    Haggle(ShortSword, {20, 3, 0, 5, 5, 5, 12, 2, 7});
    Haggle(ShortSword, {50});
    Buy(Find(*shop, ShortSword));
    EXPECT_EQ(shop->Items.size(), shelf);

    Find(*pack, PaddedCoat)->Set(ItemFlags::Equipped);
    Sell(PaddedCoat);
    EXPECT_EQ(shop->Items.size(), shelf + 1);
    Buy(shop->Items.back()); // it was a present
    EXPECT_EQ(shop->Items.size(), shelf);
    EXPECT_FALSE(Find(*pack, PaddedCoat)->Has(ItemFlags::Equipped));
    Mend(PaddedCoat);
    EXPECT_EQ(notes, "haggled for short sword 100, 24 gold left\n"
                     "no discount for short sword 100, 24 gold left\n"
                     "bought short sword 100, 17 gold 6 silver left\n"
                     "sold padded coat 70, 19 gold 4 silver left\n"
                     "bought padded coat 70, 11 gold 9 silver left\n"
                     "mended padded coat 100, 11 gold 4 silver left\n");
}

} // namespace Quillmere
