/*
 * Carries out paid work on a single item, either a repair or a blessing. Both coroutines turn away
 * items that the service can't treat, work out a payable price and ask the player, then end in
 * Carry, which takes the gold and changes the item. An empty Deal means that nothing was paid and
 * nothing was changed. A full one holds the item as it was before the work, with the price as a
 * negative sum.
 */
#include "game/ui/inventory/trade/ServiceDeals.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "game/rules/trade/TempleBlessing.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/inventory/hand/ItemWords.hpp"
#include "game/ui/inventory/trade/PriceTalk.hpp"

namespace Quillmere::ServiceDeals {

using PriceTalk::Answer;
using PriceTalk::Subject;

/// Does the work if the party can pay, and the item is still there.
static Deal Carry(GameSession& session, const RuntimeItemPtr& item, RuntimeContainer& pack, int price,
                  const std::function<void(RuntimeItem&)>& work)
{
    // Tested after the player has answered, because gold and pack may have changed while the
    // question stood. Gold equal to the price is enough.
    if (session.Progress.PartyGold < price || std::ranges::find(pack.Items, item) == pack.Items.end())
        return {};
    // The item is copied before the work changes it. A price of 50 is recorded as -50.
    const Deal deal{*item, -price};
    session.Progress.PartyGold -= price;
    work(*item);
    pack.Changed();
    return deal;
}

Task<Deal> MendAsync(DealTools tools, SaveGameContainerShopData mender, RuntimeItemPtr item, RuntimeContainerPtr pack)
{
    // Kept in a local, because the reference to the kind is still used after the player has been
    // asked.
    const auto kinds = tools.Session->Containers.ObjectInfo();
    const ObjectInfo& kind = kinds->KindOf(item->ObjectId);
    const Subject about{item->ObjectId};
    switch (ShopRepair::OutcomeFor(*item, kind, mender.RepairCategories)) {
    case ShopRepair::Outcome::CannotMend:
        co_await PriceTalk::SayAsync(tools, ShopRepair::CannotMendDialogId, about);
        co_return Deal();
    case ShopRepair::Outcome::NeedsNoRepair:
        co_await PriceTalk::SayAsync(tools, ShopRepair::NeedsNoRepairDialogId, about);
        co_return Deal();
    case ShopRepair::Outcome::Quote:
        break;
    }
    const auto price = PriceTalk::Payable(ShopRepair::PriceFor(*item, kind, mender.RepairCostMarkup, *kinds), about);
    // The order matters: without a payable price the player isn't asked, and the empty price isn't
    // read.
    if (!price || co_await PriceTalk::OfferAsync(tools, ShopRepair::QuoteDialogId, about, *price) != Answer::Yes)
        co_return Deal();
    co_return Carry(*tools.Session, item, *pack, *price, ShopRepair::Apply);
}

/// Names both blessings where the new one isn't stronger.
static std::string Warning(const RuntimeItem& item, const SaveGameContainerShopData& temple)
{
    using namespace TempleBlessing;
    // The blessing is tried on a copy, so the real item stays as it is until the player has paid.
    RuntimeItem blessed = item;
    blessed.ItemFlags = Bless(item.ItemFlags, temple.BlessingTier());
    // The masked bits are compared as numbers, so an equal blessing also gets the warning. An
    // empty text means that there is nothing to warn about.
    if ((blessed.ItemFlags & AnyBlessing) > (item.ItemFlags & AnyBlessing))
        return "";
    return UiTemplates::Format(UiTemplates::BlessingNotStronger,
                               {{"old", ItemWords::BlessingLine(item)}, {"new", ItemWords::BlessingLine(blessed)}});
}

Task<Deal> BlessAsync(DealTools tools, SaveGameContainerShopData temple, RuntimeItemPtr item, RuntimeContainerPtr pack)
{
    using namespace TempleBlessing;
    const ObjectInfo kind = tools.Session->Containers.ObjectInfo()->KindOf(item->ObjectId);
    const Subject about{item->ObjectId};
    if (!CanBless(kind.ObjectType)) {
        co_await PriceTalk::SayAsync(tools, CannotBlessDialogId, about);
        co_return Deal();
    }
    const auto price =
        PriceTalk::Payable(Price(kind.Price, temple.BlessingPercent(), temple.BlessingSurcharge()), about);
    if (!price)
        co_return Deal();
    // A blessed item takes two agreements: this question, with the warning if there is one, and
    // then the usual offer.
    if (IsBlessed(item->ItemFlags) &&
        !co_await PriceTalk::AskAsync(tools, AlreadyBlessedDialogId, about, *price, Warning(*item, temple)))
        co_return Deal();
    const Answer answer =
        co_await PriceTalk::OfferAsync(tools, PriceOfferDialogId, about, *price, OfferWordingFor(kind.ObjectType));
    if (answer != Answer::Yes)
        co_return Deal();
    // Capturing by reference works here because Carry calls the function before it returns.
    co_return Carry(*tools.Session, item, *pack, *price,
                    [&](RuntimeItem& blessed) { blessed.ItemFlags = Bless(blessed.ItemFlags, temple.BlessingTier()); });
}

} // namespace Quillmere::ServiceDeals
