/*
 * Plays whole visits to a shop and a forge on the sample game, with real containers and a real
 * purse. Each helper of the fixture carries out one deal and adds a line with the item, its
 * condition and the money left to the notes, and the tests compare those notes. Goods move between
 * shop and pack while the gold stays in the session, so each deal starts from what the one before
 * it left behind.
 */
#include "game/rules/trade/ShopVisit.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

enum : std::uint8_t { ShortSword = 18, PaddedCoat = 45 };

/// Tansy goes shopping in Fennel Cross, and writes down what she spends.
class Shopping : public testing::Test {
protected:
    Shopping()
    {
        // The sample game has to be begun first, since the containers and the object table are
        // then taken from its session.
        BeginSampleGame(session);
        shop = session.Containers.GetRuntimeContainerAt(15, 1, 7);
        forge = session.Containers.GetRuntimeContainerAt(15, 1, 6);
        pack = session.Containers.GetActorInventory(0);
        objects = session.Containers.ObjectInfo();
        visit.emplace(shop, objects, ShopPricing::NormalExchangeRate);
    }

    const ObjectInfo& KindOf(const RuntimeItem& item) { return *objects->GetById(item.ObjectId); }

    // The container must hold such an item, because the result is dereferenced at once. Of
    // several, the first one is taken.
    static RuntimeItemPtr Find(const RuntimeContainer& container, int objectId)
    {
        return *std::ranges::find(container.Items, objectId, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    }

    void Haggle(int objectId, std::vector<int> rolls)
    {
        const RuntimeItem& item = *Find(*shop, objectId);
        // The rolls are handed out in order, and at() throws if the rules ask for more of them
        // than the test has written down.
        std::size_t used = 0;
        const auto outcome = visit->Haggle(item, session.Party.EffectiveStat(0, ActorAttribute::Haggling),
                                           [&](int) { return rolls.at(used++); });
        Note(outcome.Succeeded ? "haggled for" : "no discount for", item);
    }
    void Buy(const RuntimeItemPtr& item)
    {
        // The note is written from this copy, because item may refer to a place in the shelf's own
        // list, which the purchase can change.
        const RuntimeItem delivered = ShopPurchase::Delivered(*item);
        const bool bought = visit->Buy(item, delivered, *pack, session.Progress.PartyGold, false);
        Note(bought ? "bought" : "could not buy", delivered);
    }
    void Sell(int objectId)
    {
        // This pointer keeps the item alive after it has left the pack, so that it can still be
        // noted.
        const RuntimeItemPtr item = Find(*pack, objectId);
        visit->Sell(item, *pack, session.Progress.PartyGold);
        Note("sold", *item);
    }
    void Mend(int objectId)
    {
        RuntimeItem& item = *Find(*pack, objectId);
        const auto& mender = *forge->Shop;
        EXPECT_EQ(ShopRepair::OutcomeFor(item, KindOf(item), mender.RepairCategories), ShopRepair::Outcome::Quote);
        // The price depends on what is missing from the condition, so it is taken before Apply
        // sets the condition to 100. ShopRepair doesn't touch the purse here, so the gold is taken
        // off by hand.
        session.Progress.PartyGold -= ShopRepair::PriceFor(item, KindOf(item), mender.RepairCostMarkup, *objects);
        ShopRepair::Apply(item);
        Note("mended", item);
    }
    void Note(const char* what, const RuntimeItem& item)
    {
        const std::string purse = MoneyFormatter::Format(session.Progress.PartyGold, CurrencyStyle::GoldAndSilver);
        notes += fmt::format("{} {} {}, {} left\n", what, KindOf(item).Name, item.Variable, purse);
    }

    GameSession session;
    RuntimeContainerPtr shop, forge, pack;
    std::shared_ptr<const ObjectInfoSet> objects;
    std::optional<ShopVisit> visit;
    std::string notes;
};

} // namespace

TEST_F(Shopping, HagglesBuysSellsAndMends)
{
    const std::size_t shelf = shop->Items.size();
    Haggle(ShortSword, {20, 3, 0, 5, 5, 5, 12, 2, 7});
    // One roll is enough now: the sword has its discount already, so there is no new contest, just
    // the question whether the shopkeeper loses patience.
    Haggle(ShortSword, {50});
    Buy(Find(*shop, ShortSword));
    // The shop's own goods don't run out, so the shelf is as long as before.
    EXPECT_EQ(shop->Items.size(), shelf);

    Find(*pack, PaddedCoat)->Set(ItemFlags::Equipped);
    Sell(PaddedCoat);
    EXPECT_EQ(shop->Items.size(), shelf + 1);
    // What was sold last stands at the end of the shelf. Because it came from the party, buying it
    // takes it away again.
    Buy(shop->Items.back()); // the coat was a present
    EXPECT_EQ(shop->Items.size(), shelf);
    EXPECT_FALSE(Find(*pack, PaddedCoat)->Has(ItemFlags::Equipped));
    Mend(PaddedCoat);
    // In silver the purse goes from 240 to 176 for the sword, up to 194 for the coat, down to 119
    // when it is bought back and to 114 after mending. The coat brings in 18 and costs 75.
    EXPECT_EQ(notes, "haggled for short sword 100, 24 gold left\n"
                     "no discount for short sword 100, 24 gold left\n"
                     "bought short sword 100, 17 gold 6 silver left\n"
                     "sold padded coat 70, 19 gold 4 silver left\n"
                     "bought padded coat 70, 11 gold 9 silver left\n"
                     "mended padded coat 100, 11 gold 4 silver left\n");
}

TEST_F(Shopping, AShopkeeperMayHaveHadEnough)
{
    shop->Shop->TeleportParam = 30; // in 100
    visit.emplace(shop, objects, ShopPricing::InflatedExchangeRate);
    // A roll of 30 is not below 30, so the shopkeeper stays. The 29 that follows is, and from then
    // on the price is -1 and neither selling nor buying works.
    Haggle(ShortSword, {30});
    EXPECT_GT(visit->PriceOf(*Find(*shop, ShortSword)), 0);
    Haggle(ShortSword, {29});
    EXPECT_EQ(visit->PriceOf(*Find(*shop, ShortSword)), -1);
    pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 100}));
    EXPECT_EQ(visit->Sell(pack->Items.back(), *pack, session.Progress.PartyGold), ShopStock::SellResult::NotInterested);
    Buy(Find(*shop, ShortSword));
    EXPECT_TRUE(notes.ends_with("could not buy short sword 100, 24 gold left\n")) << notes;
}

} // namespace Quillmere
