#pragma once

#include "game/rules/trade/ShopPricing.hpp"
#include "game/rules/trade/ShopStock.hpp"

#include <map>

namespace Quillmere {

struct SaveGameContainerShopData;

/// One visit to a shop: what goods cost there. Prices that the party has haggled for hold until it leaves.
class ShopVisit {
public:
    /// The rate is that of ShopPricing::ExchangeRate.
    ShopVisit(RuntimeContainerPtr shop, std::shared_ptr<const ObjectInfoSet> objects, int exchangeRatePercent);

    /// -1 when the shop doesn't sell the item, or has had enough of the haggling.
    std::int64_t PriceOf(const RuntimeItem& item) const;
    /// What the shop pays for an item of the party.
    std::int64_t OfferFor(const RuntimeItem& item) const;

    /// A new price counts for all goods of the kind.
    HaggleOutcome Haggle(const RuntimeItem& item, int haggleSkill, const Dice& rnd);

    // See ShopStock. The shop doesn't buy what it refuses to sell.
    bool Buy(const RuntimeItemPtr& item, const RuntimeItem& delivered, RuntimeContainer& buyer, int& partyGold,
             bool restoreBuybackBug) const;
    ShopStock::SellResult Consider(const RuntimeItem& item) const;
    ShopStock::SellResult Sell(const RuntimeItemPtr& item, RuntimeContainer& seller, int& partyGold) const;

private:
    std::int64_t ListPriceOf(const ObjectInfo& kind) const;

    RuntimeContainerPtr _shop;
    std::shared_ptr<const ObjectInfoSet> _objects;
    std::shared_ptr<const SaveGameContainerShopData> _terms; // as they were when the party came
    int _exchangeRate;
    std::map<int, std::int64_t> _haggledPrices; // by kind
};

} // namespace Quillmere
