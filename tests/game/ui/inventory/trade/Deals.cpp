/*
 * Drives buying, selling, mending, blessing and curing through the real session, and checks that
 * purse and goods change together or not at all. Trader sets up a sample game, and its Buy and
 * Sell run one deal to its end on a test loop. The player's answers reach the deals as story
 * flags, which a test sets beforehand or while a page is shown, so a script in OnShown steers the
 * haggling. Afternoon plays thousands of random rounds on top of this and works out the expected
 * goods and purse by itself. The last test starts such deals under a cancel token and compares
 * purse and goods after leaving.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "game/rules/trade/TempleBlessing.hpp"
#include "game/ui/inventory/hand/QuantityPicker.hpp"
#include "game/ui/inventory/trade/ServiceDeals.hpp"
#include "game/ui/inventory/trade/ShopDeals.hpp"
#include "game/ui/party/TempleVisit.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Object ids as the sample game numbers them. Tests use them to find goods on the shelf or in the
// pack, and to make items of their own.
enum : std::uint8_t { ShortSword = 18, PaddedCoat = 45, Ration = 72, Scroll = 133, DaysFood = 134, Cider = 136 };

/// Reads each page for a moment, then gives the answers that were set.
class SlowDialogs final : public IDialogManager, public OwnsFlows {
public:
    Task<int> ShowById(int id, CancelToken token) override
    {
        // This wait is the reason for the class: it gives a deal a point inside the page at which
        // the player can leave. The answers are set after it, so during the wait the flags still
        // hold what they held before.
        co_await Delay(0.1, Clock::Frame, token);
        if (Answers)
            Answers(id);
        co_return 0;
    }

    // May be left empty. The page then returns 0 and leaves the flags as they are.
    std::function<void(int id)> Answers;
};

/// Borage goes from place to place with a purse.
class Trader {
public:
    // The sample game has to begin first, because shop, pack and visit are looked up in the
    // session it fills.
    Trader()
    {
        BeginSampleGame(*session);
        shop = At(1, 7);
        pack = session->Containers.GetActorInventory(1);
        visit = ShopDeals::Enter(*session, shop);
        // The dice callback keeps a pointer to this object, so a Trader mustn't be copied or moved
        // once it is built. The last field, the cancel token, stays at its default here; the test
        // about leaving sets a real one.
        tools = {session, dialogs, [this](int below) { return dice.Next(below); }, {}};
    }

    RuntimeContainerPtr At(int x, int y) const { return session->Containers.GetRuntimeContainerAt(15, x, y); }
    // Gives the first item of that kind, or null if there is none, so it also serves as a
    // yes-or-no check.
    static RuntimeItemPtr Find(const RuntimeContainer& goods, int object)
    {
        const auto found = std::ranges::find(goods.Items, object, [](const auto& item) { return item->ObjectId; });
        return found == goods.Items.end() ? nullptr : *found;
    }
    // A reference into the session: writing to it changes the party's gold itself, and a value
    // read earlier has to be copied to be compared later.
    int& Purse() const { return session->Progress.PartyGold; }
    // Accepting and haggling are two separate flags. Answer(false, true) turns an offer down and
    // asks for a better one, while Answer(false) simply turns it down.
    void Answer(bool accepts, bool haggles = false) const
    {
        session->Story.SetGlobalFlag(260, accepts);
        session->Story.SetGlobalFlag(262, haggles);
    }

    Deal Buy(int object, int forWhom = 1)
    {
        // Buying asks whom the thing is for through a callback that returns a task, so the fixed
        // answer is wrapped in one that has nothing to wait for.
        const auto ask = [forWhom](int) { return Start([forWhom] { return forWhom; }); };
        return loop.Finish(ShopDeals::BuyAsync(tools, visit, Find(*shop, object), {1, pack, ask}));
    }
    Deal Sell(const RuntimeItemPtr& item)
    {
        // A sale gets an empty callback, as there is nobody to choose.
        return loop.Finish(ShopDeals::SellAsync(tools, visit, item, {1, pack, {}}));
    }

    // Members are destroyed in reverse order, so the loop outlives the session, the dialogs and
    // the visit declared below it.
    TestLoop loop;
    // A fixed seed gives the same rolls in each run, so a failing round of the long test can be
    // played again.
    Random dice{11};
    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    RuntimeContainerPtr shop, pack;
    // Holds what the shopkeeper remembers, such as a refusal after haggling. Entering again gives
    // a new visit without it.
    std::shared_ptr<ShopVisit> visit;
    DealTools tools;
};

class Deals : public testing::Test, protected Trader {};

} // namespace

// The first offer is answered with haggling, the rolls let it succeed, and the second offer is
// accepted. This gives the pages 1800023, 1800021 and 1800023.
TEST_F(Deals, AnOfferIsHaggledForUntilItIsTaken)
{
    Purse() = 1000;
    int offers = 0;
    std::vector<int> prices, spoken;
    dialogs->OnShown = [&](int id) {
        // Value 30014 carries the price that a page speaks of. It is noted for each page, but only
        // the offers go into prices, so spoken[1] belongs to the page between the two offers.
        spoken.push_back(session->Story.GetGlobalValue(30014).value_or(-1));
        if (id != 1800023)
            return;
        prices.push_back(spoken.back());
        // With offers at 0 this is Answer(false, true), and with offers at 1 it is Answer(true,
        // false). The counter must rise after the answer, or the first offer would be taken at
        // once.
        Answer(offers > 0, offers == 0);
        offers++;
    };
    std::size_t used = 0;
    const std::vector rolls{20, 20, 20, 0, 0, 0, 12, 12, 12};
    // The bounds check of at() makes a tenth roll throw, so a deal that rolls more often than
    // planned can't pass unnoticed.
    tools.Dice = [&](int) { return rolls.at(used++); };
    const Deal deal = Buy(ShortSword);
    EXPECT_EQ(dialogs->Shown, (std::vector{1800023, 1800021, 1800023}));
    ASSERT_EQ(prices.size(), 2u);
    EXPECT_LT(prices[1], prices[0]);
    EXPECT_EQ(spoken[1], prices[1]) << "the new price, as soon as they agree on it";
    // Groats is signed from the party's side: what is paid is negative.
    EXPECT_EQ(deal.Groats, -prices[1]);
    EXPECT_EQ(Purse(), 1000 - prices[1]);
    EXPECT_TRUE(Find(*pack, ShortSword));
}

// Rolls of 0 make the haggling fail, which ends in page 1800020 instead of 1800021. After that the
// same visit offers no sword and takes none either.
TEST_F(Deals, WhoHagglesInVainMayGetNothingMore)
{
    Purse() = 1000;
    dialogs->OnShown = [&](int) { Answer(false, true); };
    tools.Dice = [](int) { return 0; };
    EXPECT_FALSE(Buy(ShortSword));
    EXPECT_EQ(dialogs->Shown, (std::vector{1800023, 1800020}));
    dialogs->Shown.clear();
    EXPECT_FALSE(Buy(ShortSword));
    EXPECT_TRUE(dialogs->Shown.empty()) << "she has had enough";
    // The sword for sale has to be of the kind that was haggled for, since the refusal is tested
    // for that kind.
    pack->Items = {std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 100})};
    EXPECT_FALSE(Sell(pack->Items.front()));
    EXPECT_EQ(dialogs->Shown, std::vector{1800025}) << "of swords, anyway";
    EXPECT_EQ(Purse(), 1000);
}

// The rich purchase comes first to show that haggling would fail with these rolls and bring a
// second page. With an empty purse the offer must then be the single page.
TEST_F(Deals, WhoCantPayHagglesOnlyWhenAsked)
{
    constexpr int offer = 1800023, canPay = 30003;
    dialogs->OnShown = [&](int id) {
        // The poor buyer's page sets no answer, yet the first purchase has set the haggling flag.
        // The second one therefore also shows that an old answer isn't taken for a new one.
        if (id == offer && session->Story.GetGlobalValue(canPay) != 0) // who can't gets a page without answers
            Answer(false, true);
    };
    Purse() = 10000;
    tools.Dice = [](int) { return 0; };
    EXPECT_FALSE(Buy(ShortSword));
    dialogs->Shown.clear();
    // The refusal belongs to the visit and not to the shop. Without a new visit the second
    // purchase would show no page, as in the test above.
    visit = ShopDeals::Enter(*session, shop); // she forgives
    Purse() = 0;
    EXPECT_FALSE(Buy(ShortSword));
    EXPECT_EQ(dialogs->Shown, std::vector{offer});
}

// Haggling over a scroll leads to page 1800031 and back to the offer, rather than to the pages of
// a haggle won or lost.
TEST_F(Deals, ScrollsHaveOnePrice)
{
    Purse() = 100000;
    // Shown already counts the page being answered. The first offer sees a size of 1 and is
    // refused with haggling, and the offer on the third page sees 3 and is accepted.
    dialogs->OnShown = [&](int id) { Answer(id != 1800023 || dialogs->Shown.size() > 2, true); };
    EXPECT_TRUE(Buy(Scroll));
    EXPECT_EQ(dialogs->Shown, (std::vector{1800023, 1800031, 1800023}));
}

// A drink counts as a deal and costs its price, but it goes into the drinker's condition instead
// of the pack. The purchase that is refused at the end costs nothing.
TEST_F(Deals, CiderIsDrunkUntilItIsTooMuch)
{
    Purse() = 1000;
    Answer(true);
    // Leaves one item and plenty of room, so a full pack can't be what ends the loop.
    pack->Items.resize(1);
    int glasses = 0;
    // A refused deal is false and ends the loop. The limit of 50 fails the test if drinking never
    // becomes too much.
    while (Buy(Cider))
        ASSERT_LT(++glasses, 50);
    EXPECT_GT(glasses, 0);
    EXPECT_EQ(dialogs->Shown.back(), 1800028);
    EXPECT_EQ(session->Party.RankOf(1, ActorCondition::Drunk), 100);
    EXPECT_EQ(pack->Items.size(), 1u) << "none is carried away";
    EXPECT_EQ(Purse(), 1000 - glasses * visit->PriceOf(*Find(*shop, Cider)));
}

// Three refusals in a row: a shop that doesn't want the thing, a shop without room, and a pack
// without room. The last two share page 1800008 and differ in story value 30000.
TEST_F(Deals, RefusalsHaveTheirWords)
{
    const auto lute = std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 50});
    pack->Items = {lute};
    // Clearing the categories isn't all: the shop's own sword goes too, so that nothing about the
    // shop speaks for buying another.
    shop->Shop->ShopCategories = 0;
    std::erase(shop->Items, Find(*shop, ShortSword));
    // The visit is made anew after the shop has changed, so that the deal is judged by the changed
    // shop.
    visit = ShopDeals::Enter(*session, shop);
    EXPECT_FALSE(Sell(lute));
    EXPECT_EQ(dialogs->Shown.back(), 1800025) << "no use for it";

    // Sets all sixteen low bits, so that no category stands in the way and the lack of room
    // decides.
    shop->Shop->ShopCategories = 65535;
    // A capacity equal to the present number of items leaves no free place.
    shop->Capacity = static_cast<int>(shop->Items.size());
    visit = ShopDeals::Enter(*session, shop);
    EXPECT_FALSE(Sell(lute));
    EXPECT_EQ(dialogs->Shown.back(), 1800008) << "full shelves";
    EXPECT_EQ(session->Story.GetGlobalValue(30000), 10);

    // Twenty pointers to one and the same item. That is enough to fill the pack, as its places are
    // what counts here.
    pack->Items.assign(20, lute);
    EXPECT_FALSE(Buy(PaddedCoat));
    EXPECT_EQ(dialogs->Shown.back(), 1800008) << "a full pack";
    EXPECT_EQ(session->Story.GetGlobalValue(30000), 0);
}

/// Even if the shop has one, too: both came with a mod that is missing.
TEST_F(Deals, AThingThatNobodyKnowsIsNotSold)
{
    // The same item lies in the pack and on the shelf, so the refusal can't come from the shop not
    // having that kind.
    const auto unknown = std::make_shared<RuntimeItem>(RuntimeItem{200, 1});
    pack->Items = {unknown};
    shop->Items.push_back(unknown);
    // The player would accept, so that it isn't his answer that stops the sale.
    Answer(true);
    EXPECT_FALSE(Sell(unknown));
    EXPECT_EQ(pack->Items.size(), 1u);
}

// A price that would carry the gold past the largest int is refused before any page is shown, and
// one line in the log says why.
TEST_F(Deals, WhatNoPurseCanHoldIsNotSold)
{
    // Has to exist before the sale, so that it catches what the sale logs.
    const LogLines log;
    const auto lines = [&] {
        return std::ranges::count_if(
            log.All(), [](const std::string& line) { return line.find("no purse") != std::string::npos; });
    };
    const auto sword = std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 100});
    pack->Items = {sword};
    // There is room for three more groats, and the sword brings more than that.
    Purse() = std::numeric_limits<int>::max() - 3;
    Answer(true);
    EXPECT_FALSE(Sell(sword));
    EXPECT_EQ(pack->Items.size(), 1u);
    EXPECT_EQ(lines(), 1);
    EXPECT_TRUE(dialogs->Shown.empty());
}

// ---- Ten thousand deals

namespace {

// A Trader who answers at random and checks the books after each deal. The expected result is
// worked out from the state before and the returned Deal, never from the prices inside the shop.
class Afternoon : public Trader {
public:
    Afternoon()
    {
        session->Progress.Chapter = 2;
        dialogs->OnShown = [this](int) {
            // Accepts two times in three and haggles every other time. These rolls come from the
            // same dice as the deals' own, so the order of all calls decides how a run goes.
            Answer(dice.Next(3) > 0, dice.Next(2) > 0);
            dialogs->OtherAnswer = dice.Next(2);
        };
    }

    /// All that the party carries, by kind: how many, or how many things.
    std::map<int, int> Carried() const
    {
        // Adds up all the active packs, since a purchase may go to another member's pack. Two
        // stacks of 5 and 7 of one kind make a single entry of 12.
        std::map<int, int> goods;
        for (const RuntimeContainerPtr& any : session->Containers.ActivePartyPacks())
            for (const RuntimeItemPtr& item : any->Items)
                goods[item->ObjectId] += AmountOf(*item);
        return goods;
    }
    // For kinds with this flag, Variable is the amount. Other things count as 1 whatever their
    // Variable is, or mending one from 50 to 100 would look like new goods.
    int AmountOf(const RuntimeItem& item) const
    {
        return session->Containers.ObjectInfo()->KindOf(item.ObjectId).Has(ObjectFlags::B8000) ? item.Variable : 1;
    }

    void DealAtTheShop()
    {
        std::map<int, int> goods = Carried();
        const int purse = Purse();
        // An empty pack forces a purchase, because AnyOf can't choose from an empty list.
        const bool buys = dice.Next(2) == 0 || pack->Items.empty();
        Deal deal;
        if (buys) {
            constexpr int answers[] = {QuantityPicker::Share, QuantityPicker::None, 1};
            deal = Buy(AnyOf(*shop)->ObjectId, answers[dice.Next(3)]);
        } else {
            deal = Sell(AnyOf(*pack));
        }
        // Drinks taken at the counter reach no pack, so they add nothing. For the rest, Delivered
        // tells what arrives, which needn't be the item as it lies on the shelf.
        if (deal && buys && !ShopPurchase::IsCounterDrink(deal.Item->ObjectId)) {
            const RuntimeItem delivered = ShopPurchase::Delivered(*deal.Item);
            // The order of the tests in the next condition matters: without a deal, or after a
            // purchase, nothing may be subtracted, and Item is read for a done deal alone.
            goods[delivered.ObjectId] += AmountOf(delivered);
        } else if (deal && !buys && (goods[deal.Item->ObjectId] -= AmountOf(*deal.Item)) == 0) {
            // Carried has no entry for a kind that is gone. Selling the last 6 of a stack would
            // leave an entry of 0 here, and the maps would differ.
            goods.erase(deal.Item->ObjectId);
        }
        EXPECT_EQ(Carried(), goods);
        EXPECT_EQ(Purse(), purse + deal.Groats);
        // A purchase has to cost something, a sale may bring nothing but must not cost, and a deal
        // that fell through moves no money.
        EXPECT_EQ(deal ? (deal.Groats < 0) == buys : deal.Groats == 0, true);
        EXPECT_LE(std::ssize(shop->Items), shop->Capacity);
    }

    // Mends or blesses a random thing of the pack. The count of goods must stay the same either
    // way, and the thing must be either finished or untouched.
    void HaveSomethingDone(const RuntimeContainerPtr& place, bool isBlessed)
    {
        if (pack->Items.empty())
            return;
        const auto goods = Carried();
        const int purse = Purse();
        const RuntimeItemPtr item = AnyOf(*pack);
        // A copy by value, because the service works on the very item that the pointer leads to.
        const RuntimeItem before = *item;
        const Deal deal = loop.Finish(isBlessed ? ServiceDeals::BlessAsync(tools, *place->Shop, item, pack)
                                                : ServiceDeals::MendAsync(tools, *place->Shop, item, pack));
        EXPECT_EQ(Carried(), goods);
        EXPECT_EQ(Purse(), purse + deal.Groats);
        // Reads as: if done, blessed or at 100, depending on the service; if not done, equal to
        // the copy in all that the comparison covers.
        EXPECT_EQ(deal ? isBlessed ? TempleBlessing::IsBlessed(item->ItemFlags) : item->Variable == 100
                       : *item == before,
                  true);
    }

    // A cure depends on the purse alone: the random answers have no say, and a purse that equals
    // the bill is enough.
    void BeCured(const RuntimeContainerPtr& temple)
    {
        const int member = dice.Next(3);
        const auto help =
            std::make_shared<TempleVisit>(session, temple->Shop->CurePercent(), temple->Shop->TempleNumber());
        // The bill and the cure go by place in the party, but conditions are kept by character, so
        // the place is translated first.
        ActorConditions& conditions = *session->Party.ConditionsOf(help->CharacterOf(member));
        conditions.Set(ActorCondition::Sick, dice.Next(100));
        const int purse = Purse(), sick = conditions[ActorCondition::Sick];
        // Asked before the cure, which brings the sickness down to 0.
        const std::int64_t bill = help->BillFor(member);
        const bool isCured = loop.Finish(help->CureAsync(member, dialogs));
        EXPECT_EQ(isCured, purse >= bill);
        EXPECT_EQ(Purse(), isCured ? purse - bill : purse);
        EXPECT_EQ(conditions[ActorCondition::Sick], isCured ? 0 : sick);
    }

private:
    // The list must not be empty. The pointer is returned as a copy, so the item lives on even
    // when a deal takes it out of the list.
    RuntimeItemPtr AnyOf(const RuntimeContainer& goods)
    {
        return goods.Items[dice.Next(static_cast<int>(goods.Items.size()))];
    }
};

} // namespace

// Stops at the first round that fails, because later rounds would build on a wrong state. The
// trace names that round.
TEST(ManyDeals, AddUp)
{
    Afternoon afternoon;
    const RuntimeContainerPtr forge = afternoon.At(1, 6);
    const std::vector temples{afternoon.At(1, 5), afternoon.At(3, 1), afternoon.At(5, 1)};
    for (int i = 0; i < 10'000 && !testing::Test::HasFailure(); i++) {
        SCOPED_TRACE(i);
        if (i % 50 == 0) { // another day, with another purse and another member
            afternoon.Purse() = afternoon.dice.Next(5000);
            // Each day lasts 50 rounds, and the members take turns: rounds 0, 50 and 100 begin
            // with packs 0, 1 and 2, and round 150 is back at pack 0.
            afternoon.pack = afternoon.session->Containers.ActivePartyPacks()[i / 50 % 3];
            afternoon.visit = ShopDeals::Enter(*afternoon.session, afternoon.shop);
            for (const RuntimeItemPtr& item : afternoon.pack->Items)
                if (afternoon.session->Containers.ObjectInfo()->KindOf(item->ObjectId).Has(ObjectFlags::Degradable))
                    item->Variable = static_cast<std::uint8_t>(20 + afternoon.dice.Next(81));
        }
        const RuntimeContainerPtr& temple = temples[i % 3];
        // Forge, blessing and cure get one round in six each, and the shop gets the other three.
        switch (afternoon.dice.Next(6)) {
        case 0:
            afternoon.HaveSomethingDone(forge, false);
            break;
        case 1:
            afternoon.HaveSomethingDone(temple, true);
            break;
        case 2:
            afternoon.BeCured(temple);
            break;
        default:
            afternoon.DealAtTheShop();
        }
        EXPECT_GE(afternoon.Purse(), 0);
    }
}

// ---- Left in the middle

TEST(DealsLeftInTheMiddle, ChangeBothOrNeither)
{
    // One kind of deal: how to start it with a fresh trader, and how to see from the goods that it
    // has happened.
    struct Case {
        const char* what;
        std::function<Task<>(Trader&)> deal;
        std::function<bool(const Trader&)> isDone;
    };
    // Turns tasks with different results into one type for the table. The task is taken by value,
    // so it lives as long as the coroutine that awaits it.
    const auto forget = [](auto deal) -> Task<> { co_await deal; };
    const Case cases[] = {
        {"buying",
         [&](Trader& t) {
             // The question of whom it is for waits as well, which gives purchases one more point
             // to leave at.
             const auto ask = [life = t.tools.Life](int) -> Task<int> {
                 co_await Delay(0.1, Clock::Frame, life);
                 co_return 1;
             };
             return forget(ShopDeals::BuyAsync(t.tools, t.visit, Trader::Find(*t.shop, 36), {1, t.pack, ask}));
         },
         [](const Trader& t) { return t.pack->Items.size() > 1; }},
        {"selling",
         [&](Trader& t) {
             return forget(ShopDeals::SellAsync(t.tools, t.visit, t.pack->Items.front(), {1, t.pack, {}}));
         },
         [](const Trader& t) { return t.pack->Items.empty(); }},
        {"mending",
         [&](Trader& t) {
             return forget(ServiceDeals::MendAsync(t.tools, *t.At(1, 6)->Shop, t.pack->Items.front(), t.pack));
         },
         [](const Trader& t) { return t.pack->Items.front()->Variable == 100; }},
        {"a blessing",
         [&](Trader& t) {
             return forget(ServiceDeals::BlessAsync(t.tools, *t.At(1, 5)->Shop, t.pack->Items.front(), t.pack));
         },
         [](const Trader& t) { return TempleBlessing::IsBlessed(t.pack->Items.front()->ItemFlags); }},
        {"a cure",
         [&](Trader& t) {
             // The cure needs a sickness to work on. Place 0 in the visit and the first active
             // index are the same member.
             t.session->Party.ConditionsOf(t.session->Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 50);
             const auto visit = std::make_shared<TempleVisit>(t.session, 100, 1);
             return forget(visit->CureAsync(0, t.tools.Dialogs, t.tools.Life));
         },
         [](const Trader& t) {
             return t.session->Party.RankOf(t.session->Marching.ActivePartyIndices[0], ActorCondition::Sick) == 0;
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // Declared outside the callbacks, so that the check can look at the trader of the run that
        // was just left.
        std::shared_ptr<Trader> trader;
        CancelSource life;
        int times = 0;
        // Each run needs a new trader, a new cancel source and the same purse, or the traces of
        // the run before would blur the comparison.
        LeaveAtEachWait(
            [&] {
                trader = std::make_shared<Trader>();
                life = CancelSource();
                const auto slow = std::make_shared<SlowDialogs>();
                slow->Answers = [&](int) { trader->Answer(true); };
                trader->tools.Dialogs = slow;
                // Dialogs, token, purse and pack have to be in place before the deal is started
                // below, since the cases read them from the trader at once.
                trader->tools.Life = life.Token();
                trader->Purse() = 1000;
                trader->pack->Items = {std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 50})};
                return Scenario{c.deal(*trader), [&] { life.Cancel(); }};
            },
            [&] {
                // The purse may have changed exactly when the goods have. Paying without getting
                // fails this, and so does getting without paying.
                EXPECT_EQ(trader->Purse() != 1000, c.isDone(*trader));
                times++;
            });
        // Without this, a case whose check was never run would pass.
        EXPECT_GT(times, 0);
    }
}
