/*
 * Quotes prices in one shop and passes them on to ShopStock when goods change hands. Unless the
 * party has haggled over a kind, its list price comes from the shop's markup and the exchange
 * rate; PriceOf values the single item from it, and OfferFor derives the shop's bid from PriceOf.
 * Haggle writes to _haggledPrices, which ListPriceOf looks up first, so a new price reaches later
 * quotes, offers and sales.
 */
#include "game/rules/trade/ShopVisit.hpp"

#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

constexpr int NotForSale = -1;

// _terms reads the member _shop because the parameter has been moved from by then, so _shop must
// stay declared before _terms. A container without shop data gets default terms.
ShopVisit::ShopVisit(RuntimeContainerPtr shop, std::shared_ptr<const ObjectInfoSet> objects, int exchangeRatePercent)
    : _shop(std::move(shop)), _objects(std::move(objects)),
      _terms(std::make_shared<SaveGameContainerShopData>(_shop->Shop ? *_shop->Shop : SaveGameContainerShopData())),
      _exchangeRate(exchangeRatePercent)
{
}

std::int64_t ShopVisit::ListPriceOf(const ObjectInfo& kind) const
{
    const auto haggled = _haggledPrices.find(kind.Number);
    return haggled != _haggledPrices.end()
               ? haggled->second
               : ShopPricing::ListPrice(kind.Price, _terms->MarkupPercentage, _exchangeRate);
}

std::int64_t ShopVisit::PriceOf(const RuntimeItem& item) const
{
    const ObjectInfo* const kind = _objects->GetById(item.ObjectId);
    return kind ? ShopPricing::ItemValue(item, *kind, ListPriceOf(*kind), _objects->SpellPriceFor(item.Variable))
                : NotForSale;
}

std::int64_t ShopVisit::OfferFor(const RuntimeItem& item) const
{
    const ObjectInfo* const kind = _objects->GetById(item.ObjectId);
    return kind ? ShopPricing::SellPrice(PriceOf(item), _terms->MarkDownPercentage, kind->ObjectType) : NotForSale;
}

HaggleOutcome ShopVisit::Haggle(const RuntimeItem& item, int haggleSkill, const Dice& rnd)
{
    const ObjectInfo* const kind = _objects->GetById(item.ObjectId);
    if (!kind)
        return {.Price = NotForSale};
    // The usual price leaves out the visit's exchange rate, whereas the price at stake includes it
    // or is the result of the last haggling.
    const std::int64_t usual =
        ShopPricing::ListPrice(kind->Price, _terms->MarkupPercentage, ShopPricing::NormalExchangeRate);
    const HaggleOutcome outcome = ShopPricing::Haggle(ListPriceOf(*kind), usual, haggleSkill, _terms->ShopkeeperSkill,
                                                      _terms->MaxHagglingDiscount, _terms->RefusalPercent(), rnd);
    // A refusal is stored as a price of -1, so it holds for the kind like any other result.
    _haggledPrices[kind->Number] = outcome.ShopkeeperRefusedToSell ? NotForSale : outcome.Price;
    return outcome;
}

bool ShopVisit::Buy(const RuntimeItemPtr& item, const RuntimeItem& delivered, RuntimeContainer& buyer, int& partyGold,
                    bool restoreBuybackBug) const
{
    return ShopStock::Buy(*_shop, buyer, item, *_objects, PriceOf(*item), partyGold, delivered, restoreBuybackBug);
}

ShopStock::SellResult ShopVisit::Consider(const RuntimeItem& item) const
{
    return PriceOf(item) < 0 ? ShopStock::SellResult::NotInterested
                             : ShopStock::Consider(*_shop, item, *_objects, _terms->ShopCategories);
}

ShopStock::SellResult ShopVisit::Sell(const RuntimeItemPtr& item, RuntimeContainer& seller, int& partyGold) const
{
    // Consider turns down an item with a negative price, so no offer is worked out for one.
    const ShopStock::SellResult interest = Consider(*item);
    if (interest != ShopStock::SellResult::Sold)
        return interest;
    return ShopStock::Sell(*_shop, seller, item, *_objects, _terms->ShopCategories, OfferFor(*item), partyGold);
}

} // namespace Quillmere
