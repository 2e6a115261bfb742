/*
 * Conducts purchases, haggling and sales against a ShopVisit, which supplies the prices and the
 * shop's interest in goods. BuyAsync alternates between offers and HaggleAsync until the player
 * accepts or the talk ends, and TakeAsync then serves a drink on the spot or sends the goods
 * through Deliver. SellAsync checks the shop's interest, asks the player and only then hands the
 * item over. An empty Deal means that no trade took place. Otherwise it holds a copy of the item
 * and the change in gold, negative for a purchase and positive for a sale.
 */
#include "game/ui/inventory/trade/ShopDeals.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopPurchase.hpp"
#include "game/ui/inventory/hand/QuantityPicker.hpp"
#include "game/ui/inventory/trade/PriceTalk.hpp"

namespace Quillmere::ShopDeals {

namespace {

using PriceTalk::Answer;
using PriceTalk::Subject;

// Dialogues
constexpr int NoRoom = 1800008, HaggleLost = 1800020, HaggleWon = 1800021, Buys = 1800022, Sells = 1800023,
              NoUse = 1800025, HadEnough = 1800028, ScrollsHaveOnePrice = 1800031;

bool HasRoom(GameSession& session, const Customer& customer, const RuntimeItem& delivered)
{
    // Room in either place is enough, and a missing key ring is simply passed over. The customer's
    // pack must be set, as it is used without a test.
    const ObjectInfoSet& objects = *session.Containers.ObjectInfo();
    const RuntimeContainerPtr ring = session.Containers.SharedKeysInventory();
    return (ring && InventoryTransfer::RingHasRoomFor(*ring, delivered, objects)) ||
           InventoryTransfer::HasRoomFor(*customer.Pack, delivered, objects);
}

/// Returns whether the shopkeeper makes another offer.
Task<bool> HaggleAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer)
{
    constexpr auto skill = ActorAttribute::Haggling;
    const Subject about{item->ObjectId, customer.Character};
    // Returning true without a haggling attempt sends BuyAsync back to its offer at the unchanged
    // price.
    if (item->ObjectId == ShopPricing::MagicalScrollObjectId) {
        co_await PriceTalk::SayAsync(tools, ScrollsHaveOnePrice, about);
        co_return true;
    }
    PartyMembers& party = tools.Session->Party;
    const HaggleOutcome outcome = shop->Haggle(*item, party.EffectiveStat(customer.Character, skill), tools.Dice);
    Logger("Trade").LogInformation("Haggled over object {Object}: {Outcome}.", item->ObjectId,
                                   outcome.Succeeded ? "a new price" : "no luck");
    // The two gains are independent of each other. The first is announced to the whole party, the
    // second goes to the haggler alone and takes his study bonus into account.
    if (outcome.PartyHagglingXp)
        party.BroadcastSkillUse(skill);
    if (outcome.HagglerHagglingXp)
        party.ModifyStatOf(customer.Character, skill, 1, StatChangeMode::SkillUse,
                           party.StudyBonusFor(customer.Character, skill));
    // Stored before the shopkeeper replies, so that the amount is already the new price when the
    // reply is shown.
    if (outcome.Succeeded)
        tools.Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, static_cast<int>(shop->PriceOf(*item)));
    co_await PriceTalk::SayAsync(tools, outcome.Succeeded ? HaggleWon : HaggleLost, about);
    // A lost round returns false, and that ends the purchase in BuyAsync.
    co_return outcome.Succeeded;
}

Task<Deal> DrinkAsync(DealTools tools, RuntimeItem drink, int character, int price)
{
    GameSession& session = *tools.Session;
    ActorStats* const stats = session.Party.StatsOf(character);
    // Both tests come before the drink can take effect, so a member never drinks what the party
    // can't pay for.
    if (!stats || session.Progress.PartyGold < price)
        co_return Deal();
    const ObjectInfo& kind = session.Containers.ObjectInfo()->KindOf(drink.ObjectId);
    if (!ShopPurchase::Drink(kind, *session.Party.ConditionsOf(character), (*stats)[ActorAttribute::Health],
                             (*stats)[ActorAttribute::Stamina])) {
        co_await PriceTalk::SayAsync(tools, HadEnough, {drink.ObjectId, character});
        co_return Deal();
    }
    // Gold is taken only after the drink has gone down, so a refused one costs nothing.
    session.Progress.PartyGold -= price;
    co_return Deal{drink, -price};
}

/// Puts the bought item into the pack, or shares it out. Keys go onto the party's ring. A starving member eats at once.
bool Deliver(GameSession& session, const ShopVisit& shop, const RuntimeItemPtr& item, const RuntimeItem& delivered,
             const RuntimeContainerPtr& pack, bool isShared)
{
    const TransferContext context = RuleContexts::ForTransfer(session);
    // Both paths below buy through this call. They take no gold themselves, but hand the party's
    // gold to the shop visit.
    const auto buy = [&](RuntimeContainer& into) {
        return shop.Buy(item, delivered, into, context.PartyGold, GameOptions::RestoreShopBuybackBug());
    };
    const bool isKey = context.Objects.KindOf(item->ObjectId).ObjectType == ObjectType::Key;
    if (!isShared && !isKey) {
        if (!buy(*pack))
            return false;
        InventoryAcquire::FeedIfStarving(*pack, delivered, context);
        return true;
    }
    const auto counter = std::make_shared<RuntimeContainer>(); // holds the item until it is handed out
    counter->ContainerType = SaveGameContainerType::Inventory;
    counter->Capacity = 2;
    if (!buy(*counter))
        return false;
    // The counter was empty, so after a successful purchase its first item is the one just bought.
    const RuntimeItemPtr bought = counter->Items.front();
    const InventoryTransfer::TransferPlan plan{.Source = counter, .Item = bought};
    // Keys skip the sharing and go straight to Move. A stack whose distribution doesn't report
    // Moved is also passed to Move, with the buyer's pack as its target.
    if (isKey || InventoryTransfer::Distribute(plan, session.Containers.ActivePartyPacks(), context) !=
                     InventoryTransfer::Result::Moved)
        InventoryTransfer::Move(counter, bought, pack, context);
    return true;
}

Task<Deal> TakeAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer,
                     int price)
{
    GameSession& session = *tools.Session;
    // Drinks leave here, so they pass neither the room check nor Deliver.
    if (ShopPurchase::IsCounterDrink(item->ObjectId))
        co_return co_await DrinkAsync(tools, *item, customer.Character, price);
    // Both copies are taken before any waiting. The room check and the purchase use the delivered
    // form, while the returned deal shows the item as it was on the shelf.
    const RuntimeItem delivered = ShopPurchase::Delivered(*item), before = *item;
    const bool isStack =
        session.Containers.ObjectInfo()->KindOf(item->ObjectId).Has(ObjectFlags::B8000) && delivered.Variable >= 2;
    // The count itself is the preset and stands for the buyer. A stack of 5 starts with 5, and
    // this changes only if the question is asked, which takes at least two pieces, enough gold and
    // a customer with AskForWhom.
    int forWhom = delivered.Variable;
    if (isStack && session.Progress.PartyGold >= price && customer.AskForWhom) {
        forWhom = co_await customer.AskForWhom(delivered.Variable);
        // If the screen's life ended during the question, this throws before any gold or goods
        // change hands.
        tools.Life.ThrowIfCancelled();
        if (forWhom == QuantityPicker::None)
            co_return Deal();
    }
    // Room is tested again, because the pack may have changed since BuyAsync looked, while the
    // player was answering.
    if (!HasRoom(session, customer, delivered) ||
        !Deliver(session, *shop, item, delivered, customer.Pack, forWhom == QuantityPicker::Share))
        co_return Deal();
    co_return Deal{before, -price};
}

} // namespace

std::shared_ptr<ShopVisit> Enter(GameSession& session, RuntimeContainerPtr shop)
{
    // A flag without a stored value counts as set, because the fallback is 1.
    const auto isSet = [&](int flag) { return session.Story.GetGlobalValue(flag).value_or(1) != 0; };
    const int type = shop->Shop ? shop->Shop->ShopType : 0;
    const int zone = session.Story.GetGlobalValue(GlobalKeys::Zone).value_or(0);
    // The rate is worked out once, on entering, and stays with the visit. The shop's type has to
    // be read before the container is moved into the visit below.
    const int rate = ShopPricing::ExchangeRate(zone, type, isSet(ShopPricing::InflationFlag),
                                               isSet(ShopPricing::InflationEndedFlag));
    return std::make_shared<ShopVisit>(std::move(shop), session.Containers.ObjectInfo(), rate);
}

Task<Deal> BuyAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer)
{
    const Subject about{item->ObjectId, customer.Character};
    if (shop->PriceOf(*item) < 0)
        co_return Deal(); // the shopkeeper has had enough of the haggling
    // Told before the first offer, so that nobody haggles over goods that he can't carry.
    if (!ShopPurchase::IsCounterDrink(item->ObjectId) &&
        !HasRoom(*tools.Session, customer, ShopPurchase::Delivered(*item))) {
        co_await PriceTalk::SayAsync(tools, NoRoom, about, 0);
        co_return Deal();
    }
    while (true) {
        // Read anew in each round, because a won haggle changes the price. If it falls from 100 to
        // 90, the next offer says 90.
        const std::optional<int> price = PriceTalk::Payable(shop->PriceOf(*item), about);
        if (!price)
            co_return Deal();
        const Answer answer = co_await PriceTalk::OfferAsync(tools, Sells, about, *price);
        if (answer == Answer::Yes)
            co_return co_await TakeAsync(tools, shop, item, customer, *price);
        // An answer that is neither Yes nor No means haggling. The loop goes on only if that
        // returns true.
        if (answer == Answer::No || !co_await HaggleAsync(tools, shop, item, customer))
            co_return Deal();
    }
}

Task<Deal> SellAsync(DealTools tools, std::shared_ptr<ShopVisit> shop, RuntimeItemPtr item, Customer customer)
{
    using enum ShopStock::SellResult;
    const Subject about{item->ObjectId, customer.Character};
    // Sold only means here that the shop would take the item. Nothing has moved yet.
    const ShopStock::SellResult interest = shop->Consider(*item);
    if (interest != Sold) {
        constexpr int ofTheShop = 10;
        // Inside this function NoRoom is the sell result, which hides the dialogue of the same
        // name. The dialogue therefore needs its full name below.
        if (interest == NoRoom)
            co_await PriceTalk::SayAsync(tools, Quillmere::ShopDeals::NoRoom, about, ofTheShop);
        else
            co_await PriceTalk::SayAsync(tools, NoUse, about);
        co_return Deal();
    }
    const std::int64_t worth = shop->OfferFor(*item);
    int& purse = tools.Session->Progress.PartyGold;
    // Tests the purse as it would be after the sale, in 64 bits so that the sum doesn't wrap at
    // the int limit. A negative purse counts as empty: with -5 gold and an offer of 30, the tested
    // sum is 30.
    if (!PriceTalk::Payable(std::max<std::int64_t>(purse, 0) + worth, about))
        co_return Deal();
    // The cast relies on the test above, whose sum is never smaller than the offer.
    const int price = static_cast<int>(worth);
    const RuntimeItem before = *item;
    // The shop is asked to take the item only after a yes, and it can still decline then. The
    // purse is a reference, so the sale works on the party's gold as it stands at that moment.
    if (!co_await PriceTalk::AskAsync(tools, Buys, about, price) || shop->Sell(item, *customer.Pack, purse) != Sold)
        co_return Deal();
    co_return Deal{before, price};
}

} // namespace Quillmere::ShopDeals
