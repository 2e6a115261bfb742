#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

/// Goods change hands across a counter.
///
/// A shop never runs out of its own goods. A thing that the party sold lies there once, and makes room when the shelf
/// is full.
namespace Quillmere::ShopStock {

enum class SellResult { Sold, NotInterested, NoRoom };

constexpr bool IsOfferedInChapter(const ObjectInfo& info, int chapter)
{
    return chapter >= info.ChapterNumber;
}

bool RunsAnInn(const RuntimeContainer& shop);

/// A place on the shelf: behind all others, or that of the dearest thing that the party has sold.
struct Slot {
    int Index = -1; // -1: there is none
    bool IsNew = false;

    bool operator==(const Slot&) const = default;
};
Slot SelectSellSlot(const RuntimeContainer& shop, const ObjectInfoSet& objects);

/// What would come of selling an item.
SellResult Consider(const RuntimeContainer& shop, const RuntimeItem& item, const ObjectInfoSet& objects,
                    int shopCategories);
/// Nothing changes unless the item is sold. NotInterested also when the seller doesn't have it any more.
SellResult Sell(RuntimeContainer& shop, RuntimeContainer& seller, const RuntimeItemPtr& item,
                const ObjectInfoSet& objects, int shopCategories, std::int64_t price, int& partyGold);

/// Gives the buyer what is delivered for an item, see ShopPurchase. False, and nothing is bought, for goods that aren't
/// for sale, too little money or a full pack. With the old game's fault the shop keeps a thing that it bought from the
/// party as its own, and loses another one like it.
bool Buy(RuntimeContainer& shop, RuntimeContainer& buyer, const RuntimeItemPtr& item, const ObjectInfoSet& objects,
         std::int64_t price, int& partyGold, const RuntimeItem& delivered, bool restoreBuybackBug);

} // namespace Quillmere::ShopStock
